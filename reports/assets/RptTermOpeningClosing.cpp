// Opening and closing terms of a legal book. Prints on its own for all establishments of the chosen companies,
// and inside the books for the one that they are printing.
#include "platform/taxrules/bookcontrol.h"
#include "reports/shared/crossedpage.h"

namespace RptTermOpeningClosing {

// Entry n is the title of book type n, counted from 1, so the third belongs to Servicos and the
// sixth to ICMS. Inserting a title anywhere but at the end would give the later books a wrong one.
constexpr const char* kTitulos[] = {
    "R E G I S T R O   D E   E N T R A D A S",
    "R E G I S T R O   D E   S A Í D A S",
    "R E G I S T R O   D O S   S E R V I Ç O S   P R E S T A D O S",
    "R E G I S T R O   D E   P R O D U Ç Ã O   E   E S T O Q U E",
    "A P U R A Ç Ã O   D O   I P I",
    "A P U R A Ç Ã O   D O   I C M  S",
    "R E S U M O   D E   C U P O N S   F I S C A I S",
    "R E G I S T R O   D O   I C M S   S I M P L I F I C A D O   D A   E P P  -  R S",
    "R E G I S T R O   S E R V I Ç O S   S I M P L I F I C A D O",
    "R E G I S T R O   E N T R A D A S   E   S A Í D A S",
    "D O   I N V E N T Á R I O",
    "R A Z Ã O",
    "D I Á R I O",
    "A P U R A Ç Ã O   D O   L A L U R",
    "R A Z Ã O   D U P L I C A T A S   A   R E C E B E R",
    "R A Z Ã O   D U P L I C A T A S   A   P A G A R",
    "R E G I S T R O   D U P L I C A T A S   A   R E C E B E R",
    "R E G I S T R O   D U P L I C A T A S   A   P A G A R",
    "L A L U R  I R P J",
    "L A L U R  C S L L",
    "R E G I S T R O  D E  S E R V I Ç O S  I S S  F L O R I A N Ó P O L I S",
    "R E G I S T R O  D E  S E R V I Ç O S  T O M A D O S",
};

constexpr int kCabeca = 8, kLegenda = 9, kLocalData = 10, kAssinaturas = 11, kDadosAssinaturas = 12;
constexpr int kEnchimento = 13, kFim = 14, kMedida = 15;  // the rest of a page in the graphic layout
constexpr const char* kSeparador = "/-#%*&-/";            // between the identification's legends and values
// Legends stand at even indexes and their values at the odd ones after them, so 7 is the value of
// the fourth pair and 13 that of the seventh.
constexpr std::size_t kMunicipio = 7, kEstado = 13;       // among them

// The numbers are those of pTipoLivro and, up to 22, the positions in kTitulos. 23 has no title of
// its own.
enum TTipoLivro { Entradas = 1, Saidas = 2, Servicos = 3, ICMS = 6, ServicosSimplificado = 9, ISSDaCidade = 21, SaidasSimplificado = 23 };
enum class TTermo { Abertura = 1, Encerramento = 2 };
constexpr int kAmbos = 3;

// Mapped once in ImprimirInterno, before its loop; the fields then follow the row on which the
// dataset stands.
struct TMapEstab {
  MAP_FIELDS(CODIGOEMPRESA, NOMEEMPRESA, CODIGOESTAB, DATAINICIOATIV, INSCRMUNIC, INSCRFEDERAL, TIPOINSCR, INSCRESTAD, CODIGOATIVMUNIC)
};

class TRptTermOpeningClosing : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.23.0]"; }
  void ImprimirInterno() override;

 private:
  void LerParametros();
  TnClientDataSet ListarEstabelecimentos() const;
  std::string Modelo() const;
  void ImprimirEstab();
  void ImprimirTermo(TTermo termo);
  void PreencherCabeca(TTermo termo, int folha, bool numerada) const;
  void PreencherIdentificacao(TTermo termo) const;
  std::string InscricaoDoLivro() const;
  // The later of the period's beginning and the start of activity: for a period from 01/01/2024
  // and an establishment active since 15/03/2024, the book opens on 15/03/2024.
  TDateTime DataDaAbertura() const { return std::max(StrToDate(RepParam("pDataInicial")), FEstab.DATAINICIOATIV.AsDateTime()); }
  std::string NomeNaAbertura() const;
  void ImprimirIdentificacao(const TStrings& itens, TTermo termo) const;
  void Assinar();
  void CompletarPagina() const;
  void ImprimirVerso() const;

  int FTipoLivro = Entradas;
  int FAssinSocio = 0;
  bool FImpSocio = false, FImpContador = false;
  bool FFlag = false;  // the present company has had its warning
  std::string FDescPaginas;
  TMapEstab FEstab;
};

void TRptTermOpeningClosing::ImprimirInterno() {
  LerParametros();
  TnClientDataSet curEmpresas = ListarEstabelecimentos();
  FEstab = MapearFields<TMapEstab>(curEmpresas);
  int passo = 1;
  // The variable empresa starts empty, which differs from any code, so the first row sets up its
  // company too. The query orders by company, so the set-up runs once for each.
  for (std::optional<int> empresa; !curEmpresas.Eof(); curEmpresas.Next()) {
    if (empresa != FEstab.CODIGOEMPRESA.AsInteger()) {
      empresa = FEstab.CODIGOEMPRESA.AsInteger();
      FDescPaginas = PalavraFolha(*empresa);
      FFlag = false;
    }
    ImprimirEstab();
    if (Relatorio().CSLShowProgress(++passo, curEmpresas.RecordCount())) return;
    RepEndOfPage(true);
  }
}

void TRptTermOpeningClosing::LerParametros() {
  FTipoLivro = RepParamInteger("pTipoLivro", Entradas);
  FAssinSocio = Relatorio().GetParams().Param("pAssinSocio").GetAsInteger();
  FImpSocio = FAssinSocio == 1 || FAssinSocio == 2;
  FImpContador = Relatorio().GetParams().Param("pAssinCont").GetAsInteger() == 1;
  // PreencherIdentificacao sets this one for service books alone, so it is emptied here for the
  // others.
  RepParam("pAtivMuncipal", "");
  // The simplified register of exits carries the title of the full one.
  const int titulo = FTipoLivro == SaidasSimplificado ? Saidas : FTipoLivro;
  // Type 23 lies beyond the 22 titles and is looked up as 2; FTipoLivro itself keeps 23 for the
  // later choices.
  RepParam("pTituloDoLivro", TextoPorNumero(kTitulos, titulo));
}

TnClientDataSet TRptTermOpeningClosing::ListarEstabelecimentos() const {
  // The condition 0 = 0 gives the appended filters something to follow. The order by company and
  // then establishment is what lets ImprimirInterno detect a new company by comparing neighbouring
  // rows.
  return ExecutarSQL(
      "select E.CODIGOEMPRESA, E.NOMEEMPRESA, F.CODIGOESTAB, F.DATAINICIOATIV, F.INSCRMUNIC, F.INSCRFEDERAL, F.TIPOINSCR, F.INSCRESTAD,"
      " F.CODIGOATIVMUNIC from EMPRESA E left outer join VESTABHISTORICOATUAL F on E.CODIGOEMPRESA = F.CODIGOEMPRESA where 0 = 0" +
      FilterInterval("E.CODIGOEMPRESA", RepParam("pCodigoEmpresa"), TInclusion::Codes) +
      FilterInterval("F.CODIGOESTAB", RepParam("pCodigoEstab"), TInclusion::Codes) + " order by 1, 3");
}

void TRptTermOpeningClosing::ImprimirEstab() {
  RepParam("pControleCustoEmpresa", FEstab.CODIGOEMPRESA.AsString());
  RepParam("pModelo", Modelo());
  const int termo = RepParamInteger("pTermo", kAmbos);
  if (termo == 1 || termo == kAmbos) ImprimirTermo(TTermo::Abertura);
  // Separates the two terms; the page of the last one is closed by ImprimirInterno.
  if (termo == kAmbos) RepEndOfPage(true);
  if (termo == 2 || termo == kAmbos) ImprimirTermo(TTermo::Encerramento);
}

std::string TRptTermOpeningClosing::Modelo() const {
  switch (RepParamInteger("pTipoLivro")) {
    case Entradas: return RepParamBoolean("pModeloP1A") ? "M O D E L O    P 1" : "M O D E L O    P 1 - A";
    case Saidas:
    // Both registers of exits take their model from the establishment's fiscal option as of the
    // initial date: P 2 where IPI is assessed, P 2 - A otherwise.
    case SaidasSimplificado: {
      TnOpcaoFiscal ipi("ControleIPI");
      ipi.SetChave(FEstab.CODIGOEMPRESA.AsInteger(), FEstab.CODIGOESTAB.AsInteger(), RepParamDate("pDataInicial"));
      return ipi.AsBoolean("GetApuraIPI") ? "M O D E L O    P 2" : "M O D E L O    P 2 - A";
    }
    case ICMS: return "M O D E L O    P 9";
    default: return "";
  }
}

// The two texts are evaluated first; then head, identification and signatures are printed in page
// order. In graphic mode the rest of the page is filled before ImprimirVerso starts the back of
// the sheet.
void TRptTermOpeningClosing::ImprimirTermo(TTermo termo) {
  const bool abertura = termo == TTermo::Abertura;
  const std::string empresa = FEstab.CODIGOEMPRESA.AsString(), inicio = RepParam("pDataInicial"), fim = RepParam("pDataFinal");
  const std::string exercicio = Trim(RepParam("pDataEncExercSocial")).empty() ? fim : RepParam("pDataEncExercSocial");
  const std::string corpo = Relatorio().AvaliarTexto(
      "gemVTextoTermo", {Trim(RepParam("pNumeroLivro")), Trim(RepParam("pNumeroFolha")), empresa, Trim(inicio), Trim(fim), abertura ? "1" : "2"});
  // The result is one string in which legends and values alternate, split below at kSeparador.
  const std::string dados = Relatorio().AvaliarTexto("gemVDadosTermo", {empresa, FEstab.CODIGOESTAB.AsString(), abertura ? inicio : fim, exercicio});

  RepParam("pTextoTermo", PorEspacosEntrePalavras(corpo));
  PreencherCabeca(termo, abertura ? 1 : StrToInt(RepParam("pNumeroFolha")), true);
  // ImprimirVerso hides this label, so it has to be shown again for the next term.
  Relatorio().LabelByName("EtiquetaTipoTermo").SetVisible(true);
  RepPrintSection(kCabeca);
  ImprimirIdentificacao(StrToStrArray(dados, kSeparador), termo);
  if (FImpSocio || FImpContador) Assinar();
  if (ModoGrafico()) CompletarPagina();
  if (abertura) ImprimirVerso();
}

// --- Head ---

void TRptTermOpeningClosing::PreencherCabeca(TTermo termo, int folha, bool numerada) const {
  RepParam("pTipoTermo", termo == TTermo::Abertura ? "A B E R T U R A" : "E N C E R R A M E N T O");
  // Numbers are padded to four digits: book 3 and page 1 give 0003 and 0001. Without numbering the
  // text is emptied, or the front's number would stay on the back.
  RepParam("pLivro", numerada ? Format(" Livro: %.4d  %s: %.4d", {StrToInt(RepParam("pNumeroLivro")), FDescPaginas, folha}) : "");
  if (!RepParam("pexiste").empty()) PreencherIdentificacao(termo);
}

void TRptTermOpeningClosing::PreencherIdentificacao(TTermo termo) const {
  // The opening term bears the name valid on the opening date, the closing one the name held in
  // EMPRESA.
  RepParam("pCabecalho", termo == TTermo::Abertura ? NomeNaAbertura() : FEstab.NOMEEMPRESA.AsString());
  RepParam("pInscrFed", FormatarInscrEstab(FEstab.TIPOINSCR, FEstab.INSCRFEDERAL));
  RepParam("pInscrEstadMunicipal", InscricaoDoLivro());
  if (FTipoLivro == Servicos || FTipoLivro == ServicosSimplificado) {
    const std::string atividade = FEstab.CODIGOATIVMUNIC.AsString();
    RepParam("pAtivMuncipal", atividade.empty() ? "" : "Atividade Municipal: " + atividade);
  }
}

// Service books name the municipal registration.
std::string TRptTermOpeningClosing::InscricaoDoLivro() const {
  const std::string estadual = FEstab.INSCRESTAD.AsString();
  // The city's ISS book falls back on the municipal registration where the establishment has no
  // state one.
  const bool municipal = FTipoLivro == Servicos || FTipoLivro == ServicosSimplificado || (FTipoLivro == ISSDaCidade && Trim(estadual).empty());
  return municipal ? "Inscrição Municipal: " + FEstab.INSCRMUNIC.AsString() : "Inscrição Estadual: " + FormatarInscricaoEstadual(estadual);
}

std::string TRptTermOpeningClosing::NomeNaAbertura() const {
  // Picks the latest history row dated no later than the opening. With rows of 01/02/2020 and
  // 10/06/2024, an opening on 01/01/2024 takes the name of 2020. If all rows are later, the
  // maximum is null and no row matches.
  return PegarValorCampo("VESTABHISTORICO EH", "EH.NOMEESTABCOMPLETO",
                         CondicaoSQL(FEstab.CODIGOEMPRESA) + " and " + CondicaoSQL(FEstab.CODIGOESTAB) +
                             " and EH.DATAHISTORICO = (select max(EH2.DATAHISTORICO) from ESTABHISTORICO EH2"
                             " where EH2.CODIGOEMPRESA = EH.CODIGOEMPRESA and EH2.CODIGOESTAB = EH.CODIGOESTAB and EH2.DATAHISTORICO <= " +
                             ValorParaSQL(DataDaAbertura()) + ")")
      .AsString();
}

// --- Body ---

std::string Legenda(const std::string& texto) {
  // The Portuguese article follows the gender of the registry: "na" for OAB and Junta Comercial,
  // "no" for Cartório. Other legends get no prefix.
  const std::string registro = texto == "OAB" || texto == "Junta Comercial" ? "Registrado na " : texto == "Cartório" ? "Registrado no " : "";
  return registro + texto + " " + StringOfChar(". ", 101);
}

// The last legends and values stand in other places of the term.
void TRptTermOpeningClosing::ImprimirIdentificacao(const TStrings& itens, TTermo termo) const {
  const bool abertura = termo == TTermo::Abertura;
  const std::size_t fora = abertura ? 1 : 2;
  // Prints pairs and stops short of the end. Of 15 items the opening term prints seven pairs and
  // the closing one six; of 16 items both print seven. Adding to i, rather than subtracting from
  // the unsigned size, keeps an empty list from wrapping around to a huge bound.
  for (std::size_t i = 0; i + 1 + fora < itens.size(); i += 2) {
    RepParam("pLegenda", Legenda(itens[i]));
    RepParam("pTexto", itens[i + 1]);
    RepPrintSection(kLegenda);
  }
  const TDateTime data = abertura ? DataDaAbertura() : StrToDate(RepParam("pDataFinal"));
  // Testing the higher index covers both reads. The place comes out as "Curitiba (PR), " and is
  // left out when the list is too short, so that the date stands alone.
  const std::string lugar = itens.size() > kEstado ? itens[kMunicipio] + " (" + itens[kEstado] + "), " : "";
  RepParam("pTexto", lugar + FormatDateTime(" d \"de\" mmmm \"de\" yyyy", data));
  RepPrintSection(kLocalData);
}

void TRptTermOpeningClosing::Assinar() {
  const std::string falta = ImprimeAssinaturas(Relatorio(), {.SecaoLinha = kAssinaturas,
                                                             .SecaoDados = kDadosAssinaturas,
                                                             .SecaoFim = kFim,
                                                             .CodigoEmpresa = FEstab.CODIGOEMPRESA.AsInteger(),
                                                             .AssinSocio = FAssinSocio,
                                                             .Data = RepParamDate("pDataFinal"),
                                                             .AssinaContador = FImpContador,
                                                             .CodigoContador = RepParamInteger("pCodigoCont"),
                                                             .Redimensionar = RepParamInteger("rRedimensionar") == 0});
  // One warning per company is enough for both terms and all its establishments; ImprimirInterno
  // clears FFlag when the company changes. A pass that is not a normal draw leaves the flag alone,
  // so it does not use up the warning.
  if (falta.empty() || FFlag || !IsDrawNormal()) return;
  FFlag = true;
  Relatorio().MsgMensagem(TnTipoMensagem::Advertencia,
                          Format("Empresa: %.4d %s - %s", {FEstab.CODIGOEMPRESA.AsInteger(), FEstab.NOMEEMPRESA.AsString(), falta}));
}

// Filler is printed for as long as kMedida would still fit, then the end section if there is room.
// The loop relies on kEnchimento taking up height: without it kMedida would go on fitting and the
// loop would not end.
void TRptTermOpeningClosing::CompletarPagina() const {
  while (Relatorio().CanPrintSection(kMedida)) RepPrintSection(kEnchimento);
  ImprimirSeCouber(kFim);
}

// The back of the opening term's sheet, in books printed on both sides.
void TRptTermOpeningClosing::ImprimirVerso() const {
  const auto livro = PegarValoresCampos(
      "CONTROLELIVRO", "FRENTEVERSO, TIPOIMPNUMERACAO",
      CondicaoSQL(FEstab.CODIGOEMPRESA) + " and " + CondicaoSQL(FEstab.CODIGOESTAB) + " and TIPOLIVRO = " + ValorParaSQL(FTipoLivro));
  // No control row, or one not marked as front and back, means no back page.
  if (livro.empty() || livro[0].AsInteger() != 1) return;
  RepEndOfPage(true);
  // The back is page 2 of the book, and its number is shown when TIPOIMPNUMERACAO is 0.
  PreencherCabeca(TTermo::Abertura, 2, livro[1].AsInteger() == 0);
  Relatorio().LabelByName("EtiquetaTipoTermo").SetVisible(false);
  if (!RepParamBoolean("pImpMov")) return;
  const int secao = ModoGrafico() ? kMedida : kEnchimento;
  const bool paisagem = Relatorio().Paisagem();
  ImprimirPaginaRiscada(*this,
                        {.Secao = secao,
                         .Rotulo = "EtiSemMovimento",
                         .Valor = "pDescricao",
                         .Linhas = paisagem ? 15 : 24,
                         .Passo = paisagem ? 5 : 3,
                         .Deslocamento = paisagem ? 10 : 15,
                         .SegundoPasso = paisagem ? 4 : 3},
                        kEmBranco);
  if (ModoGrafico()) CompletarPagina();
}

ReportClass<TRptTermOpeningClosing> FClassDll;

}  // namespace RptTermOpeningClosing

// Monthly ICMS statement of Pernambuco, for the establishments under the state's regime.
#include "reports/icmsstatements/icmscolumns.h"
#include "reports/icmsstatements/icmsstatement.h"

namespace RptStatementIcmsPE {

// Prints an establishment only if its fiscal options put it under the state's regime, and picks
// the data provider by its kind of assessment. ImprimirEmpresa() stores that kind in FTipoApuracao
// before it calls the base class, because Provedor() answers from it. ImprimirBlocos() then prints
// entries and exits as ordinary blocks and the four remaining lists in pairs, side by side.
constexpr int kAberturaEntradas = 10, kOperacao = 11, kTitulosLados = 13, kLados = 14, kTitulo = 16, kEspaco = 17;
enum { SEFI = 1, SEFII = 2 };  // kinds of assessment

constexpr TBloco kEntradas{"cdsEntradas",         "Registro de Apuração Do ICMS - Das Entradas e Aquisições", 0, kOperacao, kColunasEntradaSemRetido,
                           {.OmiteZerados = true}};
constexpr TBloco kSaidas{"cdsSaidas",           "Registro de Apuração Do ICMS - Das Saídas e Prestações", 0, kOperacao, kColunasSaidaSemRetido,
                         {.OmiteZerados = true}};

// A list, printed beside another one.
struct TLado {
  const char* Dados;
  const char* Titulo;
};

class TRptStatementIcmsPE : public TDemonstrativoICMS {
 public:
  // No provider name is given here, since it changes with the establishment; see Provedor().
  explicit TRptStatementIcmsPE(TnrwReport& report)
      : TDemonstrativoICMS(report, {.Secoes = {.Titulo = kTitulo, .AcimaTitulo = kEspaco, .Fecho = kEspaco}}) {}
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void LerParametros() override;
  void ImprimirEmpresa() override;
  // Whatever is not SEFI gets the second provider, also the initial 0, so ImprimirEmpresa() has to
  // turn other kinds away first.
  std::string Provedor() const override { return FTipoApuracao == SEFI ? "TkTaxDPGerarICMSPE" : "TkTaxDPGerarICMSPESEFII"; }
  void ImprimirBlocos() override;
  bool ImprimirLadoALado(const TLado& esquerdo, const TLado& direito);
  void MostrarLado(const TnClientDataSet& linha, const char* texto, const char* valor) const;

  int FTipoApuracao = 0;  // of the current establishment
};

void TRptStatementIcmsPE::LerParametros() {
  TDemonstrativoICMS::LerParametros();
  Relatorio().MsgConfigurar({"Mensagem"});
  RepParams({"pCFOP",
             "pNatureza",
             "pVlrContabil",
             "pVlrBsCalculo",
             "pICMSCreditado",
             "pFonte",
             "pEntradas",
             "pIsentas",
             "pOutras",
             "pDescrTotal",
             "pTotalVlrContabil",
             "pTotalVlrBsCalculo",
             "pTotalICMSCreditado",
             "pTotalFonte",
             "pTotalEntradas",
             "pTotalIsentas",
             "pTotalOutras",
             "pDescr1",
             "pDescr2",
             "pTexto1",
             "pTexto2",
             "pValor1",
             "pValor2",
             "pDestino",
             "pTexto"});
}

void TRptStatementIcmsPE::ImprimirEmpresa() {
  const TnOpcaoFiscal opcao("ControleICMSPE", FCodigoEmpresa, FCodigoEstab, FDataInicial);
  // An establishment outside the regime is passed over without a message, and FTipoApuracao keeps
  // the kind of the one before. A kind other than 1 or 2 gives a warning and no statement.
  if (!opcao.AsBoolean("EhOptanteICMSPE")) return;
  FTipoApuracao = opcao.AsInteger("GetTipoApuracao");
  if (FTipoApuracao == SEFI || FTipoApuracao == SEFII) return TDemonstrativoICMS::ImprimirEmpresa();
  Relatorio().MsgMensagem(TnTipoMensagem::Advertencia,
                          CriarTextoItemEmpresa(DataSetSelecao()) + " - O tipo de apuração do ICMS não é SEF I nem SEF II.");
}

void TRptStatementIcmsPE::ImprimirBlocos() {
  TnClientDataSet& entradas = Dados(kEntradas.Dados);
  // The block names no section of column titles, so the opening section is printed by hand, and
  // only above existing entries.
  if (!entradas.IsEmpty()) ImprimirComSeguinte(kAberturaEntradas);
  Blocos.Imprimir(entradas, kEntradas);
  Blocos.Imprimir(Dados(kSaidas.Dados), kSaidas);
  // The space parts the two pairs, so it is asked for only if the first pair had lines.
  if (ImprimirLadoALado({"cdsDebitos", "Débito do Imposto"}, {"cdsCreditos", "Crédito do Imposto"})) ImprimirSeCouber(kEspaco);
  ImprimirLadoALado({"cdsApuracao", "Apuração dos Saldos"}, {"cdsObrigacoes", "Obrigações a Recolher"});
}

// The lists stand beside each other by position alone. Returns whether they have any line.
bool TRptStatementIcmsPE::ImprimirLadoALado(const TLado& esquerdo, const TLado& direito) {
  TnClientDataSet &esquerda = Dados(esquerdo.Dados), &direita = Dados(direito.Dados);
  if (esquerda.IsEmpty() && direita.IsEmpty()) return false;
  RepParam("pDescr1", esquerdo.Titulo);
  RepParam("pDescr2", direito.Titulo);
  ImprimirComSeguinte(kTitulosLados);
  // Runs to the end of the longer list: five debits and three credits give five lines, the last
  // two with an empty right side. Both datasets are read from where they stand.
  for (; !esquerda.Eof() || !direita.Eof(); esquerda.Next(), direita.Next()) {
    MostrarLado(esquerda, "pTexto1", "pValor1");
    MostrarLado(direita, "pTexto2", "pValor2");
    RepPrintSection(kLados);
  }
  return true;
}

// A list that has ended, and a line without a text, leave their side empty.
void TRptStatementIcmsPE::MostrarLado(const TnClientDataSet& linha, const char* texto, const char* valor) const {
  // Eof() is tested before the field is read. Both parameters are set on each call, so a side that
  // has ended shows nothing of the line above. A line without Descr loses its value even if that
  // is not zero.
  const std::string descricao = linha.Eof() ? "" : linha["Descr"].AsString();
  RepParam(texto, descricao);
  RepParam(valor, descricao.empty() ? "" : Dinheiro(linha["Valor"].AsCurrency()));
}

ReportClass<TRptStatementIcmsPE> FClassDll;

}  // namespace RptStatementIcmsPE

// ICMS assessment book of Rio Grande do Norte: the credits stand under the entries, the debits under the exits. A block whose
// amounts are all zero is left out.
#include "reports/icmsbooks/continuousbook.h"

namespace RptBookAssessmentIcmsRN {

constexpr int kTituloAviso = 18;

class TRptBookAssessmentIcmsRN : public TLivroICMSContinuo {
 public:
  explicit TRptBookAssessmentIcmsRN(TnrwReport& report)
      : TLivroICMSContinuo(report, {.Estado = "RN", .Provedor = "TkTaxDPGerarICMSRN", .Destaques = false}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  struct TLado;
  static const TLado kLadoEntradas, kLadoSaidas;

  TTitulosRepetidos::TLista TitulosNoAlto() const override { return {{kTituloGrade}}; }
  TMovimentoCFOP LerMovimento() override { return {LerLado(kLadoEntradas), LerLado(kLadoSaidas)}; }
  void ImprimirMovimento() override;
  void AbrirGrade(const TDirecaoGrade& direcao, const TGradeCFOP& grade, const TLinhasCFOP& linhas) override;
  TLinhasCFOP LerLado(const TLado& lado);
  void ImprimirLado(const TLado& lado, const TLinhasCFOP& linhas, const TLado& outro, bool outro_vazio);
  void ImprimirSemMovimento(const TLado& lado);
  void ImprimirApuracao() override;
  void ImprimirTributos() override {}
  bool TemValor(const char* resultado) { return TemQuantia(FDM.FindComponent(resultado)); }
  void ImprimirResumo(const char* resultado, std::string_view titulo, bool com_negrito = false);
};

// Entries or exits, with the summary below them.
struct TRptBookAssessmentIcmsRN::TLado {
  const char* Movimento;
  const char* Imposto;
  const TDirecaoGrade& Direcao;
  const char* TituloSemMovimento;
  const char* Aviso;
  const char* Resumo;
  const char* TituloResumo;
  const char* Saldos;  // these too tell that there is something to assess; null for none
};
const TRptBookAssessmentIcmsRN::TLado TRptBookAssessmentIcmsRN::kLadoEntradas{
    "cdsEntradas", "ICMSCreditado", kEntradasCorridas, "E N T R A D A S", "Entradas Sem Movimento", "cdsCreditos", "Crédito do Imposto", nullptr};
const TRptBookAssessmentIcmsRN::TLado TRptBookAssessmentIcmsRN::kLadoSaidas{
    "cdsSaidas", "ICMSDebitado", kSaidasCorridas, "S A Í D A S", "Saídas Sem Movimento", "cdsDebitos", "Débito do Imposto", "cdsApuracao"};

// --- Entries and exits ---

void TRptBookAssessmentIcmsRN::ImprimirMovimento() {
  const auto [entradas, saidas] = LerMovimento();
  if (!Separados() && entradas.empty() && saidas.empty()) ImprimirPaginaSemMovimento(kTituloConjunto);
  ImprimirLado(kLadoEntradas, entradas, kLadoSaidas, saidas.empty());
  ImprimirLado(kLadoSaidas, saidas, kLadoEntradas, entradas.empty());
}

// Exits in one grid with the entries have a column heading, also where nothing stands above them.
void TRptBookAssessmentIcmsRN::AbrirGrade(const TDirecaoGrade& direcao, const TGradeCFOP& grade, const TLinhasCFOP& linhas) {
  const bool no_alto = Relatorio().FimPaginaPendente();
  TLivroICMSContinuo::AbrirGrade(direcao, grade, linhas);
  if (no_alto && !Separados() && &direcao == &kSaidasCorridas) RepPrintSection(kColunasGrade);
}

TLinhasCFOP TRptBookAssessmentIcmsRN::LerLado(const TLado& lado) {
  return LerLinhasDescritas(lado.Movimento, {.Codigo = "CFOP",
                                             .Valores = {"ValorContabil", "BaseCalculo", lado.Imposto, "Isentas", "Outras"},
                                             .Tipo = "TipoReg",
                                             .Omitidos = {1, 4},
                                             .CodigoObrigatorio = true});
}

void TRptBookAssessmentIcmsRN::ImprimirLado(const TLado& lado, const TLinhasCFOP& linhas, const TLado& outro, bool outro_vazio) {
  if (!linhas.empty()) {
    ImprimirDirecao(lado.Direcao, linhas);
    if (outro_vazio && !Separados()) {
      RepParam("pTexto", outro.Aviso);
      ImprimirComSeguinte(kTituloAviso);
      RepPrintSection(kTexto);
    }
  } else if (Separados()) {
    ImprimirSemMovimento(lado);
  }
  ImprimirResumo(lado.Resumo, lado.TituloResumo, true);
}

// A page of its own, which is crossed out unless something is left to assess on it.
void TRptBookAssessmentIcmsRN::ImprimirSemMovimento(const TLado& lado) {
  if (!TemValor(lado.Resumo) && !(lado.Saldos && TemValor(lado.Saldos))) return ImprimirPaginaSemMovimento(lado.TituloSemMovimento);
  RepEndOfPage(true);
  RepParam("pTipoMovimento", lado.TituloSemMovimento);
  RepParam("pTexto", lado.Aviso);
  FTitulos.Repetir({{kTituloGrade}});
  RepPrintSection(kTexto);
}

// --- Assessment ---

void TRptBookAssessmentIcmsRN::ImprimirApuracao() {
  ImprimirResumo("cdsApuracao", "Apuração dos Saldos");
  ImprimirResumo("cdsICMS", "ICMS do Período");
  ImprimirDebitosEstaduais("cdsDebitosEst");
}

// The rows of type 1 stand out among the credits and debits.
void TRptBookAssessmentIcmsRN::ImprimirResumo(const char* resultado, std::string_view titulo, bool com_negrito) {
  if (!TemValor(resultado)) return;
  TnClientDataSet& linhas = FDM.FindComponent(resultado);
  const auto destacar = [this](bool negrito) { EtiquetasEmNegrito({"pTexto", "pValor"}, negrito); };
  AbrirResumo(titulo);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    destacar(com_negrito && linhas["TipoReg"].AsInteger() == 1);
    ImprimirLinhaBloco(linhas["Descr"].AsString(), Dinheiro(linhas["Valor"].AsFloat()));
  }
  destacar(false);
}

ReportClass<TRptBookAssessmentIcmsRN> FClassDll;

}  // namespace RptBookAssessmentIcmsRN

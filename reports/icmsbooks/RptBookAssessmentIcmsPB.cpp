// ICMS assessment book of Paraíba.
#include "reports/icmsbooks/stateicmsbook.h"

namespace RptBookAssessmentIcmsPB {

struct TQuadro {
  const char* Resultado;
  const char* Titulo;
};
constexpr TQuadro kQuadros[] = {{"cdsDebitos", "Débito do Imposto"}, {"cdsCreditos", "Crédito do Imposto"}, {"cdsICMS", "ICMS no Período"}};

// Two lines have the notes of operations of their own.
const TConfigNotas kNotas{
    .Linhas = {
        {{22610, 22610}, {22550, 22575}}, {{22610, 22610}, {22580, 22605}}, {{22547, 22547}, {22530, 22545}}, {{22500, 22640}}, {{22650, 22670}}}};

class TRptBookAssessmentIcmsPB : public TLivroICMSEstado {
 public:
  explicit TRptBookAssessmentIcmsPB(TnrwReport& report)
      : TLivroICMSEstado(report,
                         {.Estado = "PB", .Provedor = "TkTaxDPGerarICMSPB", .FecharSemSaidas = false, .Notas = kNotas, .PaginasRecolher = 1}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  TMovimentoCFOP LerMovimento() override { return {LerDirecao("cdsEntradas", "ICMSCREDITADO"), LerDirecao("cdsSaidas", "ICMSDEBITADO")}; }
  TLinhasCFOP LerDirecao(const char* resultado, const char* imposto);
  void ImprimirApuracao() override;
  void ImprimirQuadro(const TQuadro& quadro);
  void ImprimirTributos() override {}
};

TLinhasCFOP TRptBookAssessmentIcmsPB::LerDirecao(const char* resultado, const char* imposto) {
  return LerLinhasDescritas(resultado, {.Codigo = "CFOP",
                                        .Valores = {"VALORCONTABIL", "BASECALCULO", imposto, "ISENTAS", "OUTRAS"},
                                        .Tipo = "TIPOREG",
                                        .Omitidos = {2},
                                        .CodigoObrigatorio = true});
}

void TRptBookAssessmentIcmsPB::ImprimirApuracao() {
  for (const TQuadro& quadro : kQuadros) ImprimirQuadro(quadro);
  ListarImpostoRecolher("cdsDebitosEst");
}

void TRptBookAssessmentIcmsPB::ImprimirQuadro(const TQuadro& quadro) {
  TnClientDataSet& linhas = FDM.FindComponent(quadro.Resultado);
  if (linhas.IsEmpty()) return;
  ImprimirCabecalhoResumo(quadro.Titulo);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    ImprimirLinhaBloco(Format("%.3d - %s", {linhas["SEQ"].AsInteger(), linhas["Descr"].AsString()}), Dinheiro(linhas["VALOR"].AsFloat()));
    ImprimirNotas(linhas["CodOperFis"].AsInteger());
  }
  ImprimirSeCouber(kFimBloco);
}

ReportClass<TRptBookAssessmentIcmsPB> FClassDll;

}  // namespace RptBookAssessmentIcmsPB

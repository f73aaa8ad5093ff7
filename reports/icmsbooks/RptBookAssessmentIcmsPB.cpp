// ICMS assessment book of Paraíba.
#include "reports/shared/books/fitting.h"
#include "reports/shared/books/stateicmsbook.h"

namespace RptBookAssessmentIcmsPB {

struct TResumo {
  const char* Dados;
  const char* Titulo;
};
constexpr TResumo kResumos[] = {{"cdsDebitos", "Débito do Imposto"}, {"cdsCreditos", "Crédito do Imposto"}, {"cdsICMS", "ICMS no Período"}};

// Two lines have the notes of operations of their own.
const TConfigNotas kNotas{.Linhas = {{{22610, 22610}, {22550, 22575}},
                                     {{22610, 22610}, {22580, 22605}},
                                     {{22547, 22547}, {22530, 22545}},
                                     {{22500, 22640}},
                                     {{22650, 22670}}}};

class TRptBookAssessmentIcmsPB : public TLivroICMSEstado {
 public:
  explicit TRptBookAssessmentIcmsPB(TnrwReport& report)
      : TLivroICMSEstado(report, {.Estado = "PB",
                                  .Provedor = "TkTaxDPGerarICMSPB",
                                  .PaginasRecolher = 1,
                                  .FecharSemSaidas = false,
                                  .Notas = kNotas}) {}
  std::string Versao() const override { return "[versao: 1.1.88.0]"; }

 private:
  void IniciarEstab() override {
    TLivroICMSEstado::IniciarEstab();
    FCFOPs.Carregar(FCodigoEmpresa, FCodigoEstab);
  }
  void ImprimirMovimento() override { ImprimirGrades({LerMovimento("cdsEntradas", "ICMSCREDITADO"), LerMovimento("cdsSaidas", "ICMSDEBITADO")}); }
  TLinhasCFOP LerMovimento(const char* resultado, const char* imposto);
  void ImprimirApuracao() override;
  void ImprimirResumo(const TResumo& resumo);
  void ImprimirTributos() override {}

  TTabelaCFOP FCFOPs;
};

TLinhasCFOP TRptBookAssessmentIcmsPB::LerMovimento(const char* resultado, const char* imposto) {
  TLinhasCFOP linhas = LerLinhas(FDM.FindComponent(resultado), {.Codigo = "CFOP",
                                                                .Valores = {"VALORCONTABIL", "BASECALCULO", imposto, "ISENTAS", "OUTRAS"},
                                                                .Tipo = "TIPOREG",
                                                                .Omitidos = {2},
                                                                .CodigoObrigatorio = true});
  FCFOPs.Descrever(linhas);
  return linhas;
}

void TRptBookAssessmentIcmsPB::ImprimirApuracao() {
  for (const TResumo& resumo : kResumos) ImprimirResumo(resumo);
  ListarImpostoRecolher("cdsDebitosEst");
}

void TRptBookAssessmentIcmsPB::ImprimirResumo(const TResumo& resumo) {
  TnClientDataSet& linhas = FDM.FindComponent(resumo.Dados);
  if (linhas.IsEmpty()) return;
  ImprimirCabecalhoResumo(resumo.Titulo);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    ImprimirLinhaBloco(Format("%.3d - %s", {linhas["SEQ"].AsInteger(), linhas["Descr"].AsString()}), Dinheiro(linhas["VALOR"].AsFloat()));
    ImprimirNotas(linhas["CodOperFis"].AsInteger());
  }
  ImprimirSeCouber(Relatorio(), kFimBloco);
}

ReportClass<TRptBookAssessmentIcmsPB> FClassDll;

}  // namespace RptBookAssessmentIcmsPB

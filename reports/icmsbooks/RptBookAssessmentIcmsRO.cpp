// ICMS assessment book of Rondônia.
#include "reports/shared/books/stateicmsbook.h"

namespace RptBookAssessmentIcmsRO {

constexpr const char* kEntradas[] = {"cdsEntEstado", "cdsEntOutEstado", "cdsEntExterior"};
constexpr const char* kSaidas[] = {"cdsSaiEstado", "cdsSaiOutEstado", "cdsSaiExterior"};

constexpr TFaixa kDebitos{27030, 27045}, kCreditos{27000, 27025};
constexpr TBlocoApuracao kBlocos[] = {
    {kDebitos, "Débito do Imposto"}, {kCreditos, "Crédito do Imposto"}, {{27050, 27070}, "Saldos Apurados"}};

// The lines of other credits and other debits have the notes of operations of their own.
const TConfigNotas kNotas{.Linhas = {{{27005, 27005}, {27095, 27105}}, {{27035, 27035}, {27110, 27120}}, {kCreditos}, {kDebitos}}};

class TRptBookAssessmentIcmsRO : public TLivroICMSEstado {
 public:
  explicit TRptBookAssessmentIcmsRO(TnrwReport& report)
      : TLivroICMSEstado(report, {.Estado = "RO", .Provedor = "TkTaxDPGerarICMSRO", .LinhaLivre = 105, .Notas = kNotas}) {}
  std::string Versao() const override { return "[versao: 1.1.99.0]"; }

 private:
  void IniciarEstab() override {
    TLivroICMSEstado::IniciarEstab();
    curCFOP.Executar({FCodigoEmpresa, FCodigoEstab});
  }
  void ImprimirMovimento() override { ImprimirGrades({LerLinhas(kEntradas), LerLinhas(kSaidas)}); }
  TLinhasCFOP LerLinhas(std::span<const char* const> origens);
  void ImprimirApuracao() override {
    ListarBlocosNumerados(FDM.FindComponent("cdsApuracao"), "SEQ", kBlocos);
    ListarImpostoRecolher("cdsDebitosEst");
  }

  TConsulta curCFOP{"select CODIGOCFOP, DESCRCFOP, CONTACTBLIVRO from CFOP where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab",
                    "CODIGOCFOP"};
};

// Rows that follow each other with one code, as "1.102", make one line.
TLinhasCFOP TRptBookAssessmentIcmsRO::LerLinhas(std::span<const char* const> origens) {
  constexpr const char* kColunas[] = {"VALORCONTABIL", "BASECALCULO", "VALORIMPOSTO", "ISENTAS", "OUTRAS"};
  TLinhasCFOP linhas;
  for (const char* origem : origens) {
    TnClientDataSet& movimento = FDM.FindComponent(origem);
    for (movimento.First(); !movimento.Eof(); movimento.Next()) {
      const std::string cfop = movimento["CFOP"].AsString(), codigo = Copy(cfop, 1, 5);
      if (linhas.empty() || linhas.back().Codigo != codigo) {
        const bool existe = curCFOP.FindKey({QuatroDigitos(LimparStrToInteger(cfop))});
        linhas.push_back({.Codigo = codigo,
                          .Descricao = existe ? curCFOP["DESCRCFOP"].AsString() : "",
                          .ContaCtb = existe ? curCFOP["CONTACTBLIVRO"].AsString() : "",
                          .Total = {}});
      }
      for (std::size_t i = 0; i < std::size(kColunas); ++i) linhas.back().Total.*kValoresCFOP[i].Campo += movimento[kColunas[i]].AsCurrency();
    }
  }
  return linhas;
}

ReportClass<TRptBookAssessmentIcmsRO> FClassDll;

}  // namespace RptBookAssessmentIcmsRO

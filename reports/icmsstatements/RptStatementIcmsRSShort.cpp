// Simplified ICMS statement of Rio Grande do Sul by months, with the amounts due and the overdue debits below.
#include "reports/icmsstatements/monthmatrix.h"
#include "reports/shared/columns.h"

namespace RptStatementIcmsRSShort {

constexpr int kLinha = 14, kMedida = 15;  // the latter never prints: a block begins only where it still fits

// The inherited matrix prints first, then up to two blocks below it: the amounts due and the
// overdue debits. A block without rows is left out with its title. FTemLinhas links the steps: it
// tells AbrirBloco whether something stands above that needs a blank line.
class TRptStatementIcmsRSShort : public TMatrizMensal {
 public:
  using TMatrizMensal::TMatrizMensal;
  std::string Versao() const override { return "[versao: 1.1.17.0]"; }

 private:
  std::string Provedor() const override { return "TkTaxDPGerarICMSRSSimples"; }
  void ImprimirEstab() override;

  void ImprimirICMSARecolher();
  void ImprimirDebitosVencidos();
  void AbrirBloco(std::string_view titulo) const;
  void ImprimirTitulos(std::string_view texto, std::string_view valor1, std::string_view valor2) const;
  void ImprimirLinha(std::string_view texto, std::string_view valor1, std::string_view valor2) const;
  void MostrarLinha(std::string_view texto, std::string_view valor1, std::string_view valor2) const;

  bool FTemLinhas = false;  // the establishment has items or amounts due
};

void TRptStatementIcmsRSShort::ImprimirEstab() {
  TMatrizMensal::ImprimirEstab();
  // Set anew for each establishment, before the blocks read it, so that nothing carries over from
  // the one before.
  FTemLinhas = !Dados("cdsDados").IsEmpty();
  ImprimirICMSARecolher();
  ImprimirDebitosVencidos();
}

void TRptStatementIcmsRSShort::ImprimirICMSARecolher() {
  TnClientDataSet& cdsICMS = Dados("cdsICMS");
  if (cdsICMS.IsEmpty()) return;
  AbrirBloco("ICMS A RECOLHER");
  // Comes after AbrirBloco, which must still see whether there were items. From here on the block
  // of overdue debits gets its blank line even if there were none.
  FTemLinhas = true;
  const TField proprio = cdsICMS["ValorProprio"], st = cdsICMS["ValorST"];
  ImprimirTitulos("Data", proprio.DisplayLabel(), st.DisplayLabel());
  // Ordem 1 due on 20/03/2024 prints as "1º:  20/03/2024".
  for (; !cdsICMS.Eof(); cdsICMS.Next())
    ImprimirLinha(cdsICMS["Ordem"].AsString() + "º:  " + TextoDaColuna(cdsICMS["DataVencimento"], TForma::Data), Dinheiro(proprio.AsFloat()),
                  Dinheiro(st.AsFloat()));
}

void TRptStatementIcmsRSShort::ImprimirDebitosVencidos() {
  TnClientDataSet& cdsFator = Dados("cdsFator");
  if (cdsFator.IsEmpty()) return;
  AbrirBloco("DÉBITOS PRÓPRIOS VENCIDOS NA OCORRÊNCIA DO FATO GERADOR E NÃO PAGOS");
  const TField dia = cdsFator["DiaVencimento"], proprio = cdsFator["ValorProprio"];
  ImprimirTitulos(dia.DisplayLabel(), proprio.DisplayLabel(), "");
  // The day always has two digits, so 5 prints as "05". There is no second amount, and the empty
  // text clears its column.
  for (; !cdsFator.Eof(); cdsFator.Next()) ImprimirLinha(FormatFloat("00", dia.AsFloat()), Dinheiro(proprio.AsFloat()), "");
}

// The blank line comes before the test for room, so the space it takes is already used up when the
// test is made.
void TRptStatementIcmsRSShort::AbrirBloco(std::string_view titulo) const {
  if (FTemLinhas) ImprimirLinhaEmBranco();
  QuebrarSeNaoCouber({{kMedida}});
  ImprimirTexto(titulo, true);
}

void TRptStatementIcmsRSShort::ImprimirTitulos(std::string_view texto, std::string_view valor1, std::string_view valor2) const {
  MostrarLinha(texto, valor1, valor2);
  // Printed together with what follows, so that the titles don't end a page without a row.
  ImprimirComSeguinte(kLinha);
}

void TRptStatementIcmsRSShort::ImprimirLinha(std::string_view texto, std::string_view valor1, std::string_view valor2) const {
  MostrarLinha(texto, valor1, valor2);
  RepPrintSection(kLinha);
}

// Sets all three parameters on each call, so no value of an earlier line remains.
void TRptStatementIcmsRSShort::MostrarLinha(std::string_view texto, std::string_view valor1, std::string_view valor2) const {
  RepParam("RTexto", texto);
  RepParam("RValor1", valor1);
  RepParam("RValor2", valor2);
}

ReportClass<TRptStatementIcmsRSShort> FClassDll;

}  // namespace RptStatementIcmsRSShort

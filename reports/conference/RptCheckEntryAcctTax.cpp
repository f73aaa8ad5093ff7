// Check of the accounting postings that the taxes of a period would generate, month by month.
#include "reports/conference/accountingcheck.h"
#include "reports/conference/taxpostings.h"

namespace RptCheckEntryAcctTax {

// Prints the accounting postings that each tax of a period generates, working through the period
// one month and one tax at a time. LerParametros passes the period to FGravados, then
// ImprimirEmpresa picks a tax, has FDM generate its postings for the month and prints them before
// the next run begins. ImprimirLctosGerados adds to each posting either its table or whether the
// same posting is stored already, which ExisteLctoCtb looks up in FGravados.
constexpr TOpcaoImposto kContabilizar[] = {
    {"1", "pContabilizarICMS"},
    {"2", "pContabilizarISS"},
    {"3", "pContabilizarIPI"},
    {"4", "pContabilizarFunRural"},
    {"5", "pContabilizarSIMPLES"},
    {"6", "pContabilizarLucroPresumidoPISCOFINS"},
    {"7", "pContabilizarLucroPresumidoIRPJCSLL"},
    {"8", "pContabilizarLucroRealIRPJCSLL"},
    {"9", "pContabilizarSSimples"},
    {"10", "pContabilizarLucroRealPISCOFINS"},
};

class TRptCheckEntryAcctTax : public TConferenciaLctoCtb {
 public:
  using TConferenciaLctoCtb::TConferenciaLctoCtb;
  std::string Versao() const override { return "[versao: 1.1.19.0]"; }

 private:
  void LerParametros() override;
  void ImprimirEmpresa() override;
  void ImprimirLctosGerados();
  bool ExisteLctoCtb(const TMapLctoFisCtb& lcto);

  TnDMPowerParam FDM{"TkTaxDPContabilizacaoImposto"};
  // The coalesce gives a missing account the number 0, so a posting with only a debit or only a
  // credit can still be compared. The key fields stand in the order in which ExisteLctoCtb passes
  // its values.
  TLctosGravados FGravados{
      "select DATALCTOCTB, coalesce(CONTACTBDEB, 0) CONTACTBDEB, coalesce(CONTACTBCRED, 0) CONTACTBCRED, VALORLCTOCTB"
      " from LCTOCTB where CODIGOEMPRESA = :pCodigoEmpresa and DATALCTOCTB between :pDataInicial and :pDataFinal and CHAVEORIGEM = :pChaveOrigem",
      "DATALCTOCTB;CONTACTBDEB;CONTACTBCRED;VALORLCTOCTB"};
};

std::string GetDescrImposto(int imposto) { return imposto == kSubTribut ? "Subst Tribut" : imposto == kLALUR ? "LALUR" : DescricaoImposto(imposto); }

void TRptCheckEntryAcctTax::LerParametros() {
  TConferenciaLctoCtb::LerParametros();
  // Comes after the base call, since FDataInicial and FDataFinal are passed on here.
  FGravados.IniciarPeriodo(FDataInicial, FDataFinal);
}

void TRptCheckEntryAcctTax::ImprimirEmpresa() {
  const TStrings impostos = StrToStrArray(Trim(RepParam("pContabilizar")));
  TnClientDataSet meses = GerarDataPeriodo(FDataInicial, FDataFinal, TPeriodicidade::Mes);
  for (meses.First(); !meses.Eof(); meses.Next()) {
    for (const std::string& imposto : impostos) {
      // The tax has to be chosen before GerarLctos, as both work on the same FDM. Three months
      // with two taxes make six runs.
      EscolherImposto(FDM, kContabilizar, imposto);
      GerarLctos(FDM, meses["DataInicial"].AsDateTime(), meses["DataFinal"].AsDateTime());
      ImprimirLctosGerados();
    }
  }
}

void TRptCheckEntryAcctTax::ImprimirLctosGerados() {
  TnClientDataSet& lctos = LctosGerados();
  const auto lcto = MapearFields<TMapLctoFisCtb>(lctos);
  for (lctos.First(); !lctos.Eof(); lctos.Next()) {
    const std::string chave = lcto.CHAVEORIGEM.AsString();
    // In conference mode the table comes from the key alone and no stored posting is looked up.
    ImprimirLcto(lcto,
                 {.Origem = GetDescrImposto(ImpostoDaChave(chave)), .Situacao = FConferencia ? TabelaDaChave(chave) : SimNao(ExisteLctoCtb(lcto))});
  }
}

bool TRptCheckEntryAcctTax::ExisteLctoCtb(const TMapLctoFisCtb& lcto) {
  return FGravados.Existe(FCodigoEmpresa, lcto.CHAVEORIGEM.AsString(),
                          {lcto.DATALCTOCTB.Value(), lcto.CONTACTBDEB.AsLargeInt(), lcto.CONTACTBCRED.AsLargeInt(), lcto.VALORLCTOCTB.Value()});
}

ReportClass<TRptCheckEntryAcctTax> FClassDll;

}  // namespace RptCheckEntryAcctTax

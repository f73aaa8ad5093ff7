// Check of the postings to cost centres that the taxes of a period would generate.
#include "reports/conference/costcentercheck.h"
#include "reports/conference/taxpostings.h"

namespace RptCheckEntryMgmtTax {

// This form numbers the taxes in its own way.
constexpr TOpcaoImposto kContabilizar[] = {
    {"1", "pContabilizarICMS"},
    {"2", "pContabilizarISS"},
    {"3", "pContabilizarIPI"},
    {"4", "pContabilizarFunRural"},
    {"5", "pContabilizarLucroPresumidoPISCOFINS"},
    {"6", "pContabilizarSIMPLES"},
    {"7", "pContabilizarLucroPresumidoIRPJCSLL"},
    {"8", "pContabilizarLucroRealPISCOFINS"},
    {"9", "pContabilizarSSIMPLES"},
    {"11", "pContabilizarLucroRealIRPJCSLL"},
};

// Generates and prints the cost centre postings of one chosen tax after another. Textos supplies
// the two descriptive columns of a line. Outside FConferencia it also asks FGravados, through
// ExisteLctoCtb, whether the posting is stored already.
class TRptCheckEntryMgmtTax : public TConferenciaLctoGer {
 public:
  using TConferenciaLctoGer::TConferenciaLctoGer;
  std::string Versao() const override { return "[versao: 1.1.18.0]"; }

 private:
  void LerParametros() override;
  void ImprimirEmpresa() override;
  TTextosLcto Textos(const TMapLctoFisCtb& lcto, const TMapLctoFisGer& gerencial);
  bool ExisteLctoCtb(const TMapLctoFisCtb& lcto, const TMapLctoFisGer& gerencial);

  TnDMPowerParam FDM{"TkTaxDPContabilizacaoImposto"};
  // The join gives a row for each cost centre posting, so an accounting posting split over two
  // centres gives two. A missing account reads as 0, which lets postings with one side be compared
  // by number. The amount is that of the accounting posting, not the share of the centre. The
  // column list at the end must keep the order of the values in ExisteLctoCtb.
  TLctosGravados FGravados{
      "select C.DATALCTOCTB, coalesce(C.CONTACTBDEB, 0) CONTACTBDEB, coalesce(C.CONTACTBCRED, 0) CONTACTBCRED, C.VALORLCTOCTB,"
      " G.NATURLCTOCTB, G.CODIGOCENTROCUSTO from LCTOGER G join LCTOCTB C on G.CODIGOEMPRESA = C.CODIGOEMPRESA"
      " and G.CHAVELCTOCTB = C.CHAVELCTOCTB where G.CODIGOEMPRESA = :pCodigoEmpresa and G.DATALCTOCTB between :pDataInicial and :pDataFinal"
      " and C.CHAVEORIGEM = :pChaveOrigem",
      "DATALCTOCTB;CONTACTBDEB;CONTACTBCRED;VALORLCTOCTB;NATURLCTOCTB;CODIGOCENTROCUSTO"};
};

// Substitution has its own text here; the other taxes take the shared description.
std::string GetDescrImposto(int imposto) { return imposto == kSubTribut ? "Subst Trib" : DescricaoImposto(imposto); }

void TRptCheckEntryMgmtTax::LerParametros() {
  TConferenciaLctoGer::LerParametros();
  // This class doesn't set the two dates itself, so the base call goes first.
  FGravados.IniciarPeriodo(FDataInicial, FDataFinal);
}

void TRptCheckEntryMgmtTax::ImprimirEmpresa() {
  for (const std::string& imposto : StrToStrArray(Trim(RepParam("pContabilizar")))) {
    // Sets FDM for one tax before GerarLctos uses it. With 1 and 3 chosen, the ICMS postings are
    // generated and printed before the IPI ones.
    EscolherImposto(FDM, kContabilizar, imposto);
    GerarLctos(FDM, FDataInicial, FDataFinal);
    ImprimirLctosGerados([this](const auto& lcto, const auto& gerencial) { return Textos(lcto, gerencial); });
  }
}

TTextosLcto TRptCheckEntryMgmtTax::Textos(const TMapLctoFisCtb& lcto, const TMapLctoFisGer& gerencial) {
  const std::string chave = lcto.CHAVEORIGEM.AsString();
  // An asterisk before the tax marks postings whose INFORMAR is 1.
  return {.Origem = (lcto.INFORMAR.AsInteger() == 1 ? "*" : "") + GetDescrImposto(ImpostoDaChave(chave)),
          .Situacao = FConferencia ? TabelaDaChave(chave) : SimNao(ExisteLctoCtb(lcto, gerencial))};
}

bool TRptCheckEntryMgmtTax::ExisteLctoCtb(const TMapLctoFisCtb& lcto, const TMapLctoFisGer& gerencial) {
  // Date, both accounts and amount come from the fiscal side, nature and cost centre from the
  // other. A difference in one of the six counts as not stored.
  return FGravados.Existe(FCodigoEmpresa, lcto.CHAVEORIGEM.AsString(),
                          {lcto.DATALCTOCTB.Value(), lcto.CONTACTBDEB.AsLargeInt(), lcto.CONTACTBCRED.AsLargeInt(), lcto.VALORLCTOCTB.Value(),
                           gerencial.NATURLCTOCTB.Value(), gerencial.CODIGOCENTROCUSTO.Value()});
}

ReportClass<TRptCheckEntryMgmtTax> FClassDll;

}  // namespace RptCheckEntryMgmtTax

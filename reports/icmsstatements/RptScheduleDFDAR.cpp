// Payment document (DAR) of the Federal District: one for each open debit of ICMS or ISS in a month, in as many
// copies as asked for. The debits come from the module that also exports them to a file.
#include "reports/shared/columns.h"

namespace RptScheduleDFDAR {

// Prints payment documents from the debits that an export module computes, and opens that module's
// own form from a button. A print first copies the report parameters into members, runs the module
// with them, maps the fields of its dataset once and walks the rows, filling the layout parameters
// and printing the copies of a debit before moving on. The button works from the same members
// without reading the parameters again, so it stays disabled until a print has found debits.
struct TMapDebito {
  MAP_FIELDS(NOMEESTAB, DESCRTIPOLOGRAD, ENDERECOESTAB, NUMENDERESTAB, COMPLENDERESTAB, BAIRROENDERESTAB, INSCRESTAD, CODIGOIMPOSTO, DESCRIMPOSTO,
             DATAFINAL, DATAVENCIMENTO, VALORDEBITO, PREVVALORMULTA, PREVVALORJUROS)
};

constexpr int kDocumento = 8, kFimDocumento = 9;
constexpr int kICMS = 1;  // any other value of pTipoImposto is ISS

class TRptScheduleDFDAR : public TnrwBaseDll {
 public:
  using TnrwBaseDll::TnrwBaseDll;
  std::string Versao() const override { return "[versao: 1.1.131.0]"; }
  void ImprimirInterno() override;
  void DepoisConfigurar(TWinControl& parent) override;

 private:
  void LerParametros();
  std::unique_ptr<TnDMPowerParam> ProcurarDebitos() const;
  void ImprimirDebito(const TMapDebito& debito) const;
  int TipoImposto() const { return RepParamInteger("pTipoImposto", kICMS); }

  // The parameters of the last print, which the export takes up.
  TDateTime FDataInicial;
  std::string FCodigoEmpresa, FCodigoEstab, FCodigoImposto, FVariacaoImposto;
  int FQtdVias = 0, FTipoImposto = kICMS;

  // Initialised with the report object, so the choice follows pTipoImposto as it stands at that
  // moment, while FTipoImposto is read again at the start of a print.
  TnControleImposto FControleImposto{{TipoImposto() == kICMS ? "2.18" : "3.01"}};
  TWinControl::TAction* FAction = nullptr;  // the export button, once there is a form
};

void TRptScheduleDFDAR::DepoisConfigurar(TWinControl& parent) {
  TnpqPowerParam& form = Relatorio().GetParams();
  FControleImposto.CriarControleImposto(form.EdFindFieldControl("pCodigoImposto"), form.EdFindFieldControl("pVariacaoImposto"));
  // The module made by the click is a temporary that lives until ExibirFormulario returns. The
  // action captures this, so the report object has to outlive the button.
  FAction = &parent.CriarToolButton({.name = "ExportacaoDAR",
                                     .caption = "Exportar DAR",
                                     .image = 289,
                                     .shortcut = "F6",
                                     .on_execute = [this] { ProcurarDebitos()->ExibirFormulario(); },
                                     .enabled = false});
}

void TRptScheduleDFDAR::ImprimirInterno() {
  LerParametros();
  // The dataset is a component of modulo, which therefore has to stay alive until the last row is
  // printed.
  const auto modulo = ProcurarDebitos();
  TnClientDataSet& debitos = modulo->FindComponent("nClientDataSet");
  // FAction is null until DepoisConfigurar has run. A later print without debits disables the
  // button again.
  if (FAction) FAction->enabled = !debitos.IsEmpty();
  const auto debito = MapearFields<TMapDebito>(debitos);
  for (debitos.First(); !debitos.Eof(); debitos.Next()) ImprimirDebito(debito);
}

void TRptScheduleDFDAR::LerParametros() {
  FDataInicial = StartOfTheMonth(StrToDate(RepParam("pPeriodo")));
  FCodigoEmpresa = Trim(RepParam("pCodigoEmpresa"));
  FCodigoEstab = Trim(RepParam("pCodigoEstab"));
  FCodigoImposto = RepParam("pCodigoImposto");
  FVariacaoImposto = RepParam("pVariacaoImposto");
  FQtdVias = RepParamInteger("pQtdVias");
  FTipoImposto = TipoImposto();
}

// Runs a new module on each call and hands its ownership to the caller. It reads members alone, so
// LerParametros must have filled them first.
std::unique_ptr<TnDMPowerParam> TRptScheduleDFDAR::ProcurarDebitos() const {
  auto modulo = std::make_unique<TnDMPowerParam>(FTipoImposto == kICMS ? "TkExpDPICMSDFExportacaoDARICMS" : "TkExpDPICMSDFExportacaoDARISS");
  modulo->SetEstab(FCodigoEmpresa, FCodigoEstab);
  modulo->SetParam("pPeriodo", FDataInicial);
  modulo->SetParam("pCodigoImposto", FCodigoImposto);
  modulo->SetParam("pVariacaoImposto", FVariacaoImposto);
  modulo->Executar();
  return modulo;
}

void TRptScheduleDFDAR::ImprimirDebito(const TMapDebito& debito) const {
  const Currency principal = debito.VALORDEBITO.AsCurrency(), multa = debito.PREVVALORMULTA.AsCurrency(), juros = debito.PREVVALORJUROS.AsCurrency();
  const std::string final = TextoDaColuna(debito.DATAFINAL, TForma::Data);
  const TDateTime referencia = StrToDateDef(final, TDateTime());  // a text that is no date stands as it came
  TStrings endereco;
  for (const TField& parte : {debito.DESCRTIPOLOGRAD, debito.ENDERECOESTAB, debito.NUMENDERESTAB, debito.COMPLENDERESTAB, debito.BAIRROENDERESTAB})
    endereco.push_back(parte.AsString());
  RepParam("pRazaoSocial", debito.NOMEESTAB.AsString());
  RepParam("pEndereco", Join(endereco, " "));
  RepParam("pInfoInstrucao", debito.CODIGOIMPOSTO.AsString() + " - " + debito.DESCRIMPOSTO.AsString());
  RepParam("pCFDF", LimparStrToInteger(debito.INSCRESTAD.AsString()));
  RepParam("pCodReceita", debito.CODIGOIMPOSTO.AsString());
  // The zero date tests as false, so an unreadable date leaves its text here and an empty
  // pExercicio.
  RepParam("pCotaRef", referencia ? MesAno(referencia) : final);
  RepParam("pVencimento", TextoDaColuna(debito.DATAVENCIMENTO, TForma::Data));
  RepParam("pExercicio", referencia ? FormatDateTime("yyyy", referencia) : "");
  RepParam("pPrincipal", Dinheiro(principal));
  RepParam("pMulta", Dinheiro(multa));
  RepParam("pJuros", Dinheiro(juros));
  RepParam("pOutros", Dinheiro(0));
  // A principal of 100.00, a fine of 2.00 and interest of 1.50 give 103.50; pOutros is fixed at
  // zero and adds nothing.
  RepParam("pValorTotal", Dinheiro(principal + multa + juros));
  // Two copies share a page.
  for (int via = 1; via <= FQtdVias; ++via) {
    ImprimirComSeguinte(kDocumento);
    RepPrintSection(kFimDocumento);
    // The count restarts with each debit: four copies end a page after the second and after the
    // fourth.
    if (via % 2 == 0) RepEndOfPage(true);
  }
}

ReportClass<TRptScheduleDFDAR> FClassDll;

}  // namespace RptScheduleDFDAR

// Totals of a tax by party and establishment, with the documents if wanted, or by the parties' federal registration.
#include "reports/shared/taxtotals.h"

namespace RptTotalTaxParty {

// The break by registration is the case that leaves the base class's path. AjustarTotais adds the
// registration to the totals rows, FOrdemDaChave sorts by it, and ImprimirEmpresa walks the rows
// itself. The other breaks mostly change texts and order.
class TRptTotalTaxParty : public TTotaisImposto {
 public:
  explicit TRptTotalTaxParty(TnrwReport& report) : TTotaisImposto(report, {.tipo_total = "5", .coluna = "CODIGOPESSOA"}) {}
  std::string Versao() const override { return "[versao: 1.1.22.0]"; }
  void DoParamChange(TObject* sender, TnpqParamItem& item) override;

 private:
  enum { PorInscricao = 3 };  // a further break
  enum { OrdemPorNome = 5 };  // FOrdenar

  void LerParametros() override;
  void AjustarColunas() override;
  void PrepararProvedor() override;
  void AjustarTotais() override;

  // What the parties of the movement are called.
  std::string Papel() const { return FListarAgropecuario ? "Produtor" : !FQuebraPorMovimento ? "Pessoa" : Entradas() ? "Fornecedor" : "Cliente"; }
  void LegendarPessoa() const override;
  std::string Nome(bool com_inscricoes);
  std::string DescricaoChave() override { return FTotalChave.AsString() + "  " + Nome(false); }
  TTextosQuebra DescreverQuebra() override;
  void ImprimirEmpresa() override;
  void ImprimirInscricao();
  void ImprimirLinhas() override;
  void PreencherDocumento() override;
  std::string TextoTotalPeriodo() const override;
  bool LinhaAntesDoTotalPeriodo() const override { return FQuebra != PorInscricao && TTotaisImposto::LinhaAntesDoTotalPeriodo(); }

  bool FListarAgropecuario = false;  // the parties are rural producers
  bool FListarInfAdicional = false;  // a party's registrations stand beside its name
  // FindKey searches by the index in force, so a lookup by party code or by registration depends
  // on the last SetIndexFieldNames.
  TnClientDataSet& cdsPessoa = ADM.FindComponent("cdsPessoa");
};

void TRptTotalTaxParty::DoParamChange(TObject*, TnpqParamItem& item) {
  if (!SameText(item.Name(), "pModelo")) return;
  // The tick is open in the synthetic model only, the one in which LerParametros honours it.
  Relatorio().GetParams().EdEnabledField("pListarInfAdicional", RepParamInteger("pModelo") == Sintetico);
}

// --- Parameters ---

void TRptTotalTaxParty::LerParametros() {
  TTotaisImposto::LerParametros();
  // Set after the base has read the parameters, so that this break stands over whatever it stored.
  if (RepParamInteger("pQuebra") == PorInscricao) FQuebra = PorInscricao;
  // The break by registration takes precedence over the chosen order, since parties that share one
  // must be neighbours. Both longer orders end in the party code: two parties of the same name,
  // with codes 7 and 9, then keep their rows apart instead of mixing them.
  FOrdemDaChave = FQuebra == PorInscricao    ? "TIPOINSCR;INSCRFEDERAL;CODIGOPESSOA"
                  : FOrdenar == OrdemPorNome ? "NOMEPESSOA;CODIGOPESSOA"
                                             : "CODIGOPESSOA";
  FListarAgropecuario = RepParamBoolean("pListarAgropecuario");
  FListarInfAdicional = FModelo == Sintetico && RepParamBoolean("pListarInfAdicional");
}

void TRptTotalTaxParty::AjustarColunas() {
  TTotaisImposto::AjustarColunas();
  MostrarObjetos({"etiPessoa"}, false);
}

void TRptTotalTaxParty::PrepararProvedor() {
  TTotaisImposto::PrepararProvedor();
  ADM.SetParam("pCodigoPessoa", RepParam("pCodigoPessoa"));
  ADM.SetParam("pListarAgropecuario", RepParamInteger("pListarAgropecuario"));
  ADM.SetParam("pListarDadosPessoa", 1);
  ADM.SetParam("pCampoAdicional", 3);
}

// --- Order ---

// The order by registration needs it in the totals rows.
void TRptTotalTaxParty::AjustarTotais() {
  // Set before the early return, because Nome looks parties up by code in the other breaks too.
  cdsPessoa.SetIndexFieldNames("CODIGOPESSOA");
  if (FQuebra != PorInscricao) return;
  std::vector<TFieldDef> colunas = cdsTotal.FieldDefs();
  // The new columns take type and size from the party dataset, so the values fit unchanged.
  for (const auto nome : {"TIPOINSCR", "INSCRFEDERAL"}) colunas.push_back({nome, cdsPessoa[nome].DataType(), cdsPessoa[nome].Size()});
  TnClientDataSet totais(colunas);
  for (cdsTotal.First(); !cdsTotal.Eof(); cdsTotal.Next()) {
    totais.Append();
    CopiarRegistro(cdsTotal, totais);
    // A party that is not found keeps its totals row, only without a registration, so its amounts
    // are not lost. ImprimirInscricao then treats it as one that stands alone.
    if (cdsPessoa.FindKey({cdsTotal["CODIGOPESSOA"].Value()})) CopiarRegistro(cdsPessoa, totais);
    totais.Post();
  }
  cdsTotal = std::move(totais);
}

// --- Texts ---

void TRptTotalTaxParty::LegendarPessoa() const {
  const std::string papel = Papel();
  RepObjCaption("etiPessoa", papel == "Fornecedor" ? "Fornec" : papel);
  // In this layout the parties are the lines under an establishment, so the column of the posting
  // number is headed with what they are.
  if (FModelo == Sintetico && FQuebra == PorFilial) RepObjCaption("etiNrLcto", papel);
}

std::string TRptTotalTaxParty::Nome(bool com_inscricoes) {
  // An unknown party gives an empty name rather than the one on which the dataset happened to
  // stand. A successful search leaves the dataset on the party, and the fields below are read from
  // there.
  if (!cdsPessoa.FindKey({FTotalChave.Value()})) return "";
  const std::string nome = cdsPessoa["NOMEPESSOA"].AsString();
  if (!com_inscricoes) return nome;
  // A rural producer shows the producer registration instead of the state one; the flag picks both
  // the label and the column, which must agree.
  const bool produtor = cdsPessoa["PRODUTRURAL"].AsInteger() == 1;
  return nome + " - Inscr. Federal: " + FormatarInscrFederal(cdsPessoa["TIPOINSCR"], cdsPessoa["INSCRFEDERAL"]) +
         (produtor ? " - Inscr. Produtor: " : " - Inscr. Estadual: ") +
         FormatarInscricaoEstadual(cdsPessoa[produtor ? "INSCRPROD" : "INSCRESTAD"].AsString());
}

TTotaisImposto::TTextosQuebra TRptTotalTaxParty::DescreverQuebra() {
  TTextosQuebra textos = TTotaisImposto::DescreverQuebra();
  const std::string papel = Papel() + ": ", codigo = FTotalChave.AsString() + "  ";
  // Under an establishment the party is a line, so its texts go to the line and its total. In the
  // other breaks the party is the heading itself: code 15 in exits by movement reads "Cliente: 15"
  // and then the name with its registrations.
  if (FQuebra == PorFilial) {
    const std::string nome = Nome(FListarInfAdicional);
    // What the party is stands above its documents too, though the form disables the tick in that model.
    textos.linha = (RepParamBoolean("pListarInfAdicional") ? papel : "") + codigo + nome;
    textos.total_linha = "Total " + nome;
    return textos;
  }
  textos.quebra = papel + codigo + Nome(true);
  textos.total = "Total " + papel + codigo + Nome(false);
  if (FQuebra == PorInscricao) textos.linha = cdsTotal["INSCRFEDERAL"].AsString() + " - " + Nome(false);
  return textos;
}

std::string TRptTotalTaxParty::TextoTotalPeriodo() const {
  // Only the synthetic print by registration has a wording of its own, which names the movement.
  if (FQuebra != PorInscricao || FModelo != Sintetico) return TTotaisImposto::TextoTotalPeriodo();
  return std::string("Total das ") + (Entradas() ? "Entradas" : "Saídas") + TextoPeriodo();
}

// --- Printing ---

void TRptTotalTaxParty::ImprimirEmpresa() {
  if (FQuebra != PorInscricao) return TTotaisImposto::ImprimirEmpresa();
  if (!CarregarEmpresa()) return;
  Percorrer([this] {
    // The detailed model handles all parties of a registration in one step; otherwise each step
    // prints a break and its lines.
    if (FModelo == Detalhado) return ImprimirInscricao();
    ImprimirQuebra();
    ImprimirLinhas();
  });
}

// The documents of a registration. Parties that share it stand together, under the name of the first of them; one
// without any stands alone.
void TRptTotalTaxParty::ImprimirInscricao() {
  const std::string inscricao = cdsTotal["INSCRFEDERAL"].AsString();
  // The identity by which rows are joined. Two parties with type 2 and the same number give equal
  // pairs and share a heading; the same number under another type does not. Without a number the
  // party code takes its place, so parties 15 and 16 differ although both numbers are empty.
  const auto registro = [this] {
    const std::string numero = cdsTotal["INSCRFEDERAL"].AsString();
    return numero.empty() ? std::pair(std::string(), FTotalChave.AsString()) : std::pair(cdsTotal["TIPOINSCR"].AsString(), numero);
  };
  const auto atual = registro();
  // The index has to match the key searched next: one value for the party code, two for type and
  // number.
  cdsPessoa.SetIndexFieldNames(inscricao.empty() ? "CODIGOPESSOA" : "TIPOINSCR;INSCRFEDERAL");
  const bool achou = inscricao.empty() ? cdsPessoa.FindKey({FTotalChave.Value()}) : cdsPessoa.FindKey({cdsTotal["TIPOINSCR"].Value(), inscricao});
  const std::string titulo = Papel() + ": " + inscricao + "  " + (achou ? cdsPessoa["NOMEPESSOA"].AsString() : "");
  FImpressora.ImprimirTitulo(TNivel::Quebra, titulo);
  // Cleared once for the registration and not for each party, as the loop gathers the documents of
  // all of them.
  FTotalQuebra = {};
  // The change of movement is tested first, so a registration that goes on in the next movement
  // still gets a total in each.
  while (!MudouMovimento() && registro() == atual) {
    ImprimirDocumentos();
    PassarTotaisDosDocumentos();
  }
  ImprimirTotal(FTotalQuebra, TNivel::Quebra, "Total " + titulo);
  FImpressora.ImprimirLinhaEmBranco();
}

// With its registrations a party has a line of its own above the amounts.
void TRptTotalTaxParty::ImprimirLinhas() {
  // The description is emptied once it has been printed, so that the base, which runs next,
  // doesn't find it and repeat it beside the amounts.
  if (FListarInfAdicional && TemSubQuebra()) {
    FImpressora.ImprimirTitulo(TNivel::SubQuebra, FDescrSubQuebra);
    FDescrSubQuebra.clear();
  }
  TTotaisImposto::ImprimirLinhas();
}

// The heading names the party.
void TRptTotalTaxParty::PreencherDocumento() {
  TTotaisImposto::PreencherDocumento();
  // Blanked after the base call, so that the empty value is the one that stands.
  RepParam("RCodigoPessoa", "");
}

ReportClass<TRptTotalTaxParty> FClassDll;

}  // namespace RptTotalTaxParty

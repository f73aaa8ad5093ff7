#include "reports/totals/naturetotals.h"

#include "reports/shared/totalsprovider.h"

namespace {

// Codes of seven digits that stand for a whole CFOP: one without a sub-code, and the sum of its sub-codes.
constexpr const char *kSemSubcodigo = "000", *kTotalizacao = "999";

}  // namespace

TKeyValues ValoresDaOrdem(const TnClientDataSet& linha, const std::string& ordem) {
  TKeyValues valores;
  for (const auto& coluna : StrToStrArray(ordem)) valores.push_back(linha[coluna].Value());
  return valores;
}

void SomarNaTabela(TnClientDataSet& tabela, const TKeyValues& chave, const TnClientDataSet& linha) {
  if (tabela.FindKey(chave)) {
    tabela.Edit();
  } else {
    tabela.Append();
    CopiarRegistro(linha, tabela);
    const TStrings nomes = StrToStrArray(tabela.GetIndexFieldNames());
    for (std::size_t i = 0; i < chave.size(); ++i) tabela[nomes[i]].SetValue(chave[i]);
    for (const auto coluna : kColunasDeValor)
      if (const TField valor = tabela.FindField(coluna); valor.IsBound()) valor.SetValue(0);
  }
  for (const auto coluna : kColunasDeValor)
    if (const TField valor = tabela.FindField(coluna); valor.IsBound()) valor.SetValue(valor.AsCurrency() + linha.FindField(coluna).AsCurrency());
  tabela.Post();
}

void TTotaisPorNatureza::ImprimirInterno() {
  const auto linhas_juntas = FImpressora.JuntarLinhasEmBranco();
  TTotaisImposto::ImprimirInterno();
}

void TTotaisPorNatureza::LerDetalhes() {
  FDetalharNoEstado = FModelo == Sintetico && RepParamBoolean("pDetalharNoEstado");
  FDetalharNoMunicipio = RepParamBoolean("pDetalharNoMunicipio");
  FTipoTotal = RepParamInteger("pTipoTotal");
  FOrdemDosTotais = FDetalharNoEstado ? "SIGLAESTADOORIGEM;ALIQIMPOSTO" : "";
}

void TTotaisPorNatureza::AjustarColunas() {
  TTotaisImposto::AjustarColunas();
  MostrarColunasDoImposto();
}

void TTotaisPorNatureza::PrepararProvedor() {
  TTotaisImposto::PrepararProvedor();
  if (FDetalharNoEstado) ADM.SetParam("pTipoTotal", 9);
  ADM.SetParam("pListarDadosPessoa", 1);
  ADM.SetParam("pCampoAdicional", 1);
  cdsNatureza.SetIndexFieldNames("CODIGOCFOP;CODIGOESTAB");
  FTotalClasse = {};
}

// --- Sums of sub-codes ---

void TTotaisPorNatureza::AjustarTotais() {
  if (FModelo == Sintetico) AgruparNaturezas();
}

// Sums the sub-codes of the totals rows as far as wanted, and gives all codes seven digits.
void TTotaisPorNatureza::AgruparNaturezas() {
  if (FTipoTotal == Agrupado) cdsTotal = SomarSubcodigos();
  if (FTipoTotal == ComTotalizacao) AcrescentarTotalizacoes();
  ExpandirCFOP(cdsTotal);
}

// Adds the sum of the sub-codes of each CFOP that has several where they print together.
void TTotaisPorNatureza::AcrescentarTotalizacoes() {
  const auto cfop = [this](const TnClientDataSet& linha) {
    return linha["ORIGEM"].AsString() + ";" + QuatroDigitos(linha["CODIGOCFOP"].AsString()) +
           (FQuebra == PorFilial ? ";" + linha["CODIGOESTAB"].AsString() : "") +
           (FQuebraInicialPorOperacao ? ";" + linha["CODIGOOPERACAOFIS"].AsString() : "");
  };
  std::map<std::string, std::set<std::string>> codigos;
  for (cdsTotal.First(); !cdsTotal.Eof(); cdsTotal.Next()) codigos[cfop(cdsTotal)].insert(cdsTotal["CODIGOCFOP"].AsString());
  TnClientDataSet somas = SomarSubcodigos();
  for (somas.First(); !somas.Eof(); somas.Next()) {
    if (codigos[cfop(somas)].size() < 2) continue;
    cdsTotal.Append();
    CopiarRegistro(somas, cdsTotal);
    cdsTotal["CODIGOCFOP"].SetValue(somas["CODIGOCFOP"].AsString() + kTotalizacao);
    cdsTotal.Post();
  }
}

// One row for each CFOP of four digits and each value of the columns that are no amounts. A sum that stands behind
// its sub-codes holds all their operations, unless these are a break of their own.
TnClientDataSet TTotaisPorNatureza::SomarSubcodigos() {
  const std::vector<TFieldDef> colunas = cdsTotal.FieldDefs();
  const bool por_operacao = FTipoTotal == Agrupado || FQuebraInicialPorOperacao;
  std::string ordem = "CODIGOCFOP";
  for (const auto& coluna : colunas) {
    if (!por_operacao && SameText(coluna.Name, "CODIGOOPERACAOFIS")) continue;
    const bool valor = std::ranges::any_of(kColunasDeValor, [&](auto nome) { return SameText(nome, coluna.Name); });
    if (!valor && !SameText(coluna.Name, "CODIGOCFOP")) ordem += ";" + coluna.Name;
  }
  TnClientDataSet somas(colunas);
  somas.SetIndexFieldNames(ordem);
  for (cdsTotal.First(); !cdsTotal.Eof(); cdsTotal.Next()) {
    TKeyValues chave = ValoresDaOrdem(cdsTotal, ordem);
    chave[0] = QuatroDigitos(chave[0].AsString());
    SomarNaTabela(somas, chave, cdsTotal);
  }
  return somas;
}

bool TTotaisPorNatureza::EhTotalizacao() const {
  return FModelo == Sintetico && FTipoTotal == ComTotalizacao && Copy(FTotalChave.AsString(), 5, 3) == kTotalizacao;
}

// --- Texts ---

std::string TTotaisPorNatureza::TextoCFOP(const std::string& codigo) {
  return FormatarCFOP(cdsNatureza.FindKey({codigo}) ? codigo : QuatroDigitos(codigo));
}

void TTotaisPorNatureza::PreencherDocumento() {
  TTotaisImposto::PreencherDocumento();
  RepParam("RCodigoCFOP", TextoCFOP(FLinha.CODIGOCFOP.AsString()));
}

std::string TTotaisPorNatureza::DescricaoChave() {
  const std::string codigo = FTotalChave.AsString();
  return TextoCFOP(codigo) + "  " + (EhTotalizacao() ? "*** Totalização" : DescricaoCFOP(codigo));
}

// Establishments describe their codes each on its own. What one doesn't know reads like where it is known.
std::string TTotaisPorNatureza::DescricaoCFOP(const std::string& codigo) {
  const Variant estab = FTotal.CODIGOESTAB.Value();
  const TField descricao = cdsNatureza.FindField("DESCRCFOP");
  const std::string quatro = QuatroDigitos(codigo);
  const bool sem_subcodigo = Copy(codigo, 5, 3) == kSemSubcodigo;
  for (const auto& procurado : sem_subcodigo ? TStrings{codigo, quatro} : TStrings{codigo})
    if (cdsNatureza.FindKey({procurado, estab}) || cdsNatureza.FindKey({procurado})) return descricao.AsString();
  if (!sem_subcodigo || FTipoTotal != Agrupado) return "";
  // A CFOP that is known by its sub-codes only reads like the first of them.
  cdsNatureza.SetRange({codigo}, {quatro + kTotalizacao});
  cdsNatureza.Locate("CODIGOESTAB", {estab});
  const std::string texto = descricao.AsString();
  cdsNatureza.CancelRange();
  return texto;
}

// --- The synthetic model ---

void TTotaisPorNatureza::ImprimirLinhas() {
  if (FDetalharNoEstado) return DetalharEstado();
  const std::string classe = Classe();
  TTotaisImposto::ImprimirLinhas();
  if (FModelo == Sintetico && TotalizaClasses() && (cdsTotal.Eof() || Classe() != classe)) ImprimirTotalClasse(classe);
}

// The sums of sub-codes repeat what has been added before: they only make the total of a break of their own.
void TTotaisPorNatureza::Somar(const TRecTotalImposto& valores) {
  if (EhTotalizacao()) {
    if (FQuebra == PorChave) FTotalQuebra += valores;
    return;
  }
  FTotalClasse += valores;
  TTotaisImposto::Somar(valores);
}

// The first digit of a CFOP tells where the other party is. Outer breaks end a class too.
std::string TTotaisPorNatureza::Classe() const {
  return Copy(FTotalChave.AsString(), 1, 1) + ";" + FTotal.ORIGEM.AsString() + ";" +
         (FQuebraInicialPorOperacao ? FTotal.CODIGOOPERACAOFIS.AsString() : "") + ";" + (FQuebra == PorFilial ? FTotal.CODIGOESTAB.AsString() : "");
}

void TTotaisPorNatureza::ImprimirTotalClasse(const std::string& classe) {
  constexpr const char* kTextos[] = {"*** Totais no Estado", "*** Totais Outros Estados", "*** Totais no Exterior"};
  const TOrigem origem = OrigemDoCFOP(classe);
  if (origem != TOrigem::Nenhuma) {
    FImpressora.ImprimirLinhaEmBranco();
    if (FTotalClasse.Soma() - FTotalClasse[ValorSTDeduzido] - FTotalClasse[ValorFCPST] != Currency()) {
      ImprimirTotal(FTotalClasse, TNivel::Quebra, kTextos[static_cast<int>(origem)]);
      FImpressora.ImprimirLinhaEmBranco();
    }
  }
  FTotalClasse = {};
}

// A nature of operation without amounts of its own, its states and rates, and their sum.
void TTotaisPorNatureza::DetalharEstado() {
  for (const auto& [valor, nome] : FValores) RepParam(nome, "");
  FImpressora.ImprimirTotalComSeguinte(TNivel::SubQuebra, FDescrSubQuebra);
  const std::string natureza = ValorSubQuebra();
  const TField estado = cdsTotal["SIGLAESTADOORIGEM"], aliquota = cdsTotal["ALIQIMPOSTO"];
  TRecTotalImposto total;
  do {
    const TRecTotalImposto valores = LerValores(FTotalValores);
    ImprimirTotal(valores, TNivel::Detalhe, estado.AsString() + " (" + FormatFloat("#0.00", aliquota.AsFloat()) + "%)");
    Somar(valores);
    total += valores;
    cdsTotal.Next();
  } while (!MudouQuebra() && ValorSubQuebra() == natureza);
  ImprimirTotal(total, TNivel::Detalhe, "*** Total");
  FImpressora.ImprimirLinhaEmBranco();
}

bool TTotaisPorNatureza::LinhaAposTotalQuebra() const {
  const bool detalha = FDetalharNoEstado || FDetalharNoMunicipio;
  return !detalha || (FModelo == Detalhado && !MudouMovimento() && !MudouOperacao());
}

bool TTotaisPorNatureza::LinhaAntesDoTotalPeriodo() const {
  return TTotaisImposto::LinhaAntesDoTotalPeriodo() && !FDetalharNoEstado && !FDetalharNoMunicipio;
}

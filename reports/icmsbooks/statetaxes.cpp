/*
 * Gives each state that has substitution tax or DIFAL/FCP in a period a page of its own. Imprimir
 * runs both providers, merges their lists of states with the book's own state in front, and prints
 * up to two blocks a page. The rows of a block are gathered first, so that one without lines
 * leaves no title behind.
 */
#include "reports/icmsbooks/statetaxes.h"

namespace {

// Whether the period is assessed with DIFAL and FCP per state, which began in 2016.
bool EhPeriodoNovaApuracaoDIFALFCP(TDateTime inicio) { return inicio >= EncodeDate(2016, 1, 1); }

}  // namespace

void TTributosPorEstado::Imprimir(std::string_view estado_do_livro, int empresa, int estab, const TDatasPeriodo& dias) {
  for (TnDMPowerParam* provedor : {&FDMSubstTrib, &FDMDifalFCP}) provedor->Executar(empresa, estab, dias);
  // An empty order keeps the provider's. Any other must begin with the state, because SetRange in
  // ImprimirQuadro picks a state by the leading field of the index.
  if (*config_.OrdemDifal) FDMDifalFCP.FindComponent("cdsDados").SetIndexFieldNames(config_.OrdemDifal);
  const bool com_difal = EhPeriodoNovaApuracaoDIFALFCP(dias.Inicial);
  const bool tem_no_estado = com_subst_trib_ && config_.TemNoEstado && config_.TemNoEstado();
  for (const std::string& uf : ListarEstados(estado_do_livro, tem_no_estado)) {
    const bool do_livro = SameText(uf, estado_do_livro);
    if (do_livro && config_.OmitirDoLivro) continue;
    livro_.ImprimirSeCouber(config_.Fim);
    livro_.RepEndOfPage(true);
    const char* subst = config_.Titulos.SubstTributaria;
    // With TemNoEstado set, the provider's substitution rows for the book's own state are passed
    // over even when it answers false.
    if (do_livro && tem_no_estado) config_.ImprimirNoEstado(GetNomeQuadro(subst, uf, true));
    else if (com_subst_trib_ && !(do_livro && config_.TemNoEstado)) ImprimirQuadro(FDMSubstTrib, subst, uf, do_livro);
    if (com_difal) ImprimirQuadro(FDMDifalFCP, config_.Titulos.Difal, uf, do_livro);
  }
}

TStrings TTributosPorEstado::ListarEstados(std::string_view estado_do_livro, bool tem_no_estado) const {
  std::set<std::string> estados;
  for (const TnDMPowerParam* provedor : {&FDMSubstTrib, &FDMDifalFCP})
    for (const std::string& uf : provedor->GetPropertyValue("ListaUF")) estados.insert(uf);
  // The book's own block may be the only one, with neither provider listing the state.
  if (tem_no_estado) estados.insert(std::string(estado_do_livro));
  TStrings lista(estados.begin(), estados.end());
  // The set is sorted, and a stable partition keeps that order behind the book's state: AL, RJ, SP
  // become SP, AL, RJ in a book of SP.
  std::stable_partition(lista.begin(), lista.end(), [&](const std::string& uf) { return SameText(uf, estado_do_livro); });
  return lista;
}

// The rows are in the order of their states, with the amount in the last column.
void TTributosPorEstado::ImprimirQuadro(TnDMPowerParam& provedor, const char* tributo, const std::string& uf, bool do_livro) const {
  TnClientDataSet& linhas = provedor.FindComponent("cdsDados");
  if (!linhas.Active()) return;
  linhas.SetRange({uf});
  const TField valor = linhas.Fields(linhas.FieldCount() - 1);
  std::vector<std::pair<std::string, std::string>> itens;  // texts with their amounts
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (&provedor == &FDMDifalFCP && linhas["TIPOREGISTRO"].AsInteger() == 1) continue;  // no line of the block
    // Numbered by the lines kept, so a skipped row leaves no gap: if the second of three is
    // skipped, the third gets "02".
    itens.emplace_back(Format("%.2d - %s", {std::ssize(itens) + 1, linhas["DESCR"].AsString()}), Dinheiro(valor.AsFloat()));
  }
  if (itens.empty()) return;
  const int linhas_do_primeiro = config_.LinhasDoTexto ? config_.LinhasDoTexto(itens.front().first) : 1;
  // Keeps the title together with the first line, at its wrapped height, and the closing section.
  livro_.QuebrarSeNaoCouber({{config_.SecoesTitulo.front()}, {config_.Linha, linhas_do_primeiro}, {config_.Fim}});
  livro_.RepParam("pTipoResumo", GetNomeQuadro(tributo, uf, do_livro));
  for (const int secao : config_.SecoesTitulo) livro_.ImprimirComSeguinte(secao);
  for (const auto& [texto, quantia] : itens) config_.ImprimirLinha(texto, quantia);
  livro_.ImprimirSeCouber(config_.Fim);
}

std::string TTributosPorEstado::GetNomeQuadro(const char* tributo, const std::string& uf, bool do_livro) const {
  if (do_livro) return Format(config_.Titulos.NoEstado, {tributo});
  const Variant nome = PegarValorCampo("ESTADO", "NOMEESTADO", "ESTADOBRASIL = '1' and SIGLAESTADO = " + ValorParaSQL(uf));
  return Format(config_.Titulos.OutrosEstados, {tributo}) + (nome.IsNull() ? "" : "  -  " + nome.AsString());
}

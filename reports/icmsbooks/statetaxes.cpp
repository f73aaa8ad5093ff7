#include "reports/icmsbooks/statetaxes.h"

namespace {

// The states of both lists, each once: the book's own first, the others in alphabetical order.
TStrings AgruparListasString(const TStrings& subst_trib, const TStrings& difal, std::string_view estado_do_livro) {
  TStrings estados = subst_trib;
  estados.insert(estados.end(), difal.begin(), difal.end());
  std::sort(estados.begin(), estados.end());
  estados.erase(std::unique(estados.begin(), estados.end()), estados.end());
  std::stable_partition(estados.begin(), estados.end(), [&](const std::string& uf) { return SameText(uf, estado_do_livro); });
  return estados;
}

// Whether the period is assessed with DIFAL and FCP per state, which began in 2016.
bool EhPeriodoNovaApuracaoDIFALFCP(TDateTime inicio) { return inicio >= EncodeDate(2016, 1, 1); }

}  // namespace

void TTributosPorEstado::Imprimir(std::string_view estado_do_livro, int empresa, int estab, const TDatasPeriodo& dias) {
  for (TnDMPowerParam* provedor : {&FDMSubstTrib, &FDMDifalFCP}) provedor->Executar(empresa, estab, dias);
  if (*config_.OrdemDifal) FDMDifalFCP.FindComponent("cdsDados").SetIndexFieldNames(config_.OrdemDifal);
  const bool com_difal = EhPeriodoNovaApuracaoDIFALFCP(dias.Inicial);
  for (const std::string& uf :
       AgruparListasString(FDMSubstTrib.GetPropertyValue("ListaUF"), FDMDifalFCP.GetPropertyValue("ListaUF"), estado_do_livro)) {
    const bool do_livro = SameText(uf, estado_do_livro);
    if (do_livro && config_.OmitirDoLivro) continue;
    livro_.ImprimirSeCouber(config_.Fim);
    livro_.RepEndOfPage(true);
    const char* subst = config_.Titulos.SubstTributaria;
    if (com_subst_trib_ && (!do_livro || !config_.ImprimirNoEstado || !config_.ImprimirNoEstado(GetNomeQuadro(subst, uf, true))))
      ImprimirQuadro(FDMSubstTrib, subst, uf, do_livro);
    if (com_difal) ImprimirQuadro(FDMDifalFCP, config_.Titulos.Difal, uf, do_livro);
  }
}

// The rows are in the order of their states, with the amount in the last column.
void TTributosPorEstado::ImprimirQuadro(TnDMPowerParam& provedor, const char* tributo, const std::string& uf, bool do_livro) const {
  TnClientDataSet& linhas = provedor.FindComponent("cdsDados");
  if (!linhas.Active()) return;
  linhas.SetRange({uf});
  const auto da_apuracao = [&] { return &provedor == &FDMDifalFCP && linhas["TIPOREGISTRO"].AsInteger() == 1; };  // no line of the block
  linhas.First();
  while (!linhas.Eof() && da_apuracao()) linhas.Next();
  if (linhas.Eof()) return;
  livro_.QuebrarSeNaoCouber({{config_.SecoesTitulo.front()}, {config_.Linha}, {config_.Fim}});
  livro_.RepParam("pTipoResumo", GetNomeQuadro(tributo, uf, do_livro));
  livro_.RepPrintSections(config_.SecoesTitulo);
  const TField valor = linhas.Fields(linhas.FieldCount() - 1);
  int numero = 0;
  for (; !linhas.Eof(); linhas.Next()) {
    if (da_apuracao()) continue;
    config_.ImprimirLinha(Format("%.2d - %s", {++numero, linhas["DESCR"].AsString()}), Dinheiro(valor.AsFloat()));
  }
  livro_.ImprimirSeCouber(config_.Fim);
}

std::string TTributosPorEstado::GetNomeQuadro(const char* tributo, const std::string& uf, bool do_livro) const {
  if (do_livro) return Format(config_.Titulos.NoEstado, {tributo});
  const Variant nome = PegarValorCampo("ESTADO", "NOMEESTADO", "ESTADOBRASIL = '1' and SIGLAESTADO = " + ValorParaSQL(uf));
  return Format(config_.Titulos.OutrosEstados, {tributo}) + (nome.IsNull() ? "" : "  -  " + nome.AsString());
}

#include "reports/icmsbooks/statetaxes.h"

namespace {

// Whether the period is assessed with DIFAL and FCP per state, which began in 2016.
bool EhPeriodoNovaApuracaoDIFALFCP(TDateTime inicio) { return inicio >= EncodeDate(2016, 1, 1); }

}  // namespace

void TTributosPorEstado::Apurar(int empresa, int estab, const TDatasPeriodo& dias) {
  for (TnDMPowerParam* provedor : {&FDMSubstTrib, &FDMDifalFCP}) provedor->Executar(empresa, estab, dias);
  if (*config_.OrdemDifal) FDMDifalFCP.FindComponent("cdsDados").SetIndexFieldNames(config_.OrdemDifal);
  com_difal_ = EhPeriodoNovaApuracaoDIFALFCP(dias.Inicial);
  tem_no_estado_ = com_subst_trib_ && config_.TemNoEstado && config_.TemNoEstado();
}

void TTributosPorEstado::Imprimir(std::string_view estado_do_livro, int empresa, int estab, const TDatasPeriodo& dias) {
  Apurar(empresa, estab, dias);
  for (const std::string& uf : ListarEstados(estado_do_livro)) {
    const bool do_livro = SameText(uf, estado_do_livro);
    livro_.ImprimirSeCouber(config_.Fim);
    livro_.RepEndOfPage(true);
    if (do_livro && tem_no_estado_) config_.ImprimirNoEstado(GetNomeQuadro(config_.Titulos.SubstTributaria, uf, true));
    for (TnDMPowerParam* provedor : Provedores(do_livro)) ImprimirQuadro(*provedor, uf, do_livro);
  }
}

bool TTributosPorEstado::TemQuantia(std::string_view estado_do_livro, int empresa, int estab, const TDatasPeriodo& dias) {
  Apurar(empresa, estab, dias);
  if (tem_no_estado_) return true;
  for (const std::string& uf : ListarEstados(estado_do_livro))
    for (TnDMPowerParam* provedor : Provedores(SameText(uf, estado_do_livro))) {
      TnClientDataSet& linhas = provedor->FindComponent("cdsDados");
      if (!linhas.Active()) continue;
      linhas.SetRange({uf});
      const TField valor = linhas.Fields(linhas.FieldCount() - 1);
      for (linhas.First(); !linhas.Eof(); linhas.Next())
        if (!Omitida(*provedor, linhas) && RoundValor(valor.AsFloat()) != 0) return true;
    }
  return false;
}

std::vector<TnDMPowerParam*> TTributosPorEstado::Provedores(bool do_livro) {
  std::vector<TnDMPowerParam*> provedores;
  if (com_subst_trib_ && !(do_livro && config_.TemNoEstado)) provedores.push_back(&FDMSubstTrib);
  if (com_difal_) provedores.push_back(&FDMDifalFCP);
  return provedores;
}

TStrings TTributosPorEstado::ListarEstados(std::string_view estado_do_livro) const {
  std::set<std::string> estados;
  for (const TnDMPowerParam* provedor : {&FDMSubstTrib, &FDMDifalFCP})
    for (const std::string& uf : provedor->GetPropertyValue("ListaUF")) estados.insert(uf);
  if (tem_no_estado_) estados.insert(std::string(estado_do_livro));
  if (config_.OmitirDoLivro) std::erase_if(estados, [&](const std::string& uf) { return SameText(uf, estado_do_livro); });
  TStrings lista(estados.begin(), estados.end());
  std::stable_partition(lista.begin(), lista.end(), [&](const std::string& uf) { return SameText(uf, estado_do_livro); });
  return lista;
}

// The rows are in the order of their states, with the amount in the last column.
void TTributosPorEstado::ImprimirQuadro(TnDMPowerParam& provedor, const std::string& uf, bool do_livro) const {
  TnClientDataSet& linhas = provedor.FindComponent("cdsDados");
  if (!linhas.Active()) return;
  linhas.SetRange({uf});
  linhas.First();
  while (!linhas.Eof() && Omitida(provedor, linhas)) linhas.Next();
  if (linhas.Eof()) return;
  int numero = 0;
  const auto numerar = [&] { return Format("%.2d - %s", {++numero, linhas["DESCR"].AsString()}); };
  std::string texto = numerar();
  livro_.QuebrarSeNaoCouber(
      {{config_.SecoesTitulo.front()}, {config_.Linha, config_.LinhasDoTexto ? config_.LinhasDoTexto(texto) : 1}, {config_.Fim}});
  const char* tributo = &provedor == &FDMDifalFCP ? config_.Titulos.Difal : config_.Titulos.SubstTributaria;
  livro_.RepParam("pTipoResumo", GetNomeQuadro(tributo, uf, do_livro));
  for (const int secao : config_.SecoesTitulo) livro_.ImprimirComSeguinte(secao);
  const TField valor = linhas.Fields(linhas.FieldCount() - 1);
  while (!linhas.Eof()) {
    config_.ImprimirLinha(texto, Dinheiro(valor.AsFloat()));
    do linhas.Next();
    while (!linhas.Eof() && Omitida(provedor, linhas));
    if (!linhas.Eof()) texto = numerar();
  }
  livro_.ImprimirSeCouber(config_.Fim);
}

bool TTributosPorEstado::Omitida(const TnDMPowerParam& provedor, const TnClientDataSet& linha) const {
  return &provedor == &FDMDifalFCP && linha["TIPOREGISTRO"].AsInteger() == 1;
}

std::string TTributosPorEstado::GetNomeQuadro(const char* tributo, const std::string& uf, bool do_livro) const {
  if (do_livro) return Format(config_.Titulos.NoEstado, {tributo});
  const Variant nome = PegarValorCampo("ESTADO", "NOMEESTADO", "ESTADOBRASIL = '1' and SIGLAESTADO = " + ValorParaSQL(uf));
  return Format(config_.Titulos.OutrosEstados, {tributo}) + (nome.IsNull() ? "" : "  -  " + nome.AsString());
}

#include "reports/shared/sqlitecopy.h"

#include <filesystem>

namespace {

// Every "temp" of the file's own name becomes "temp_" and the suffix. A name without one gets "_" and the suffix at its
// end, so that a copy never has the name of its source.
std::string NomeDaCopia(const std::string& arquivo, const std::string& sufixo) {
  const std::filesystem::path caminho(arquivo);
  const std::string nome = caminho.filename().string(), copia = StringReplace(nome, "temp", "temp_" + sufixo);
  return (caminho.parent_path() / (copia == nome ? nome + "_" + sufixo : copia)).string();
}

}  // namespace

TnClientDataSet AbrirSegundoCursor(TnDMPowerParam& provedor, std::string_view resultado, const std::string& sufixo) {
  const TnClientDataSet& original = provedor.FindComponent(resultado);
  if (!provedor.UsaSQLite()) return CloneCDS(original);
  const std::string copia = NomeDaCopia(provedor.DatabaseName(), sufixo);
  CopyFile(provedor.DatabaseName(), copia);
  TnFDTableSQLite tabela(copia, resultado);
  tabela.SetIndexFieldNames(original.GetIndexFieldNames());
  return tabela;
}

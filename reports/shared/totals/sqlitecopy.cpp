/*
 * Opens a second cursor on a provider's result: a clone where the dataset is in memory, or a table
 * on a copy of the SQLite file, which takes over the index order of the first.
 */
#include "reports/shared/totals/sqlitecopy.h"

#include <filesystem>

std::string NomeDaCopiaSQLite(const std::string& arquivo, const std::string& sufixo) {
  const std::filesystem::path caminho(arquivo);
  // With suffix "x", "temp1.db" becomes "temp_x1.db" and "dados.db" becomes "dados.db_x". A "temp"
  // in the folder's name is left alone.
  const std::string nome = caminho.filename().string(), copia = StringReplace(nome, "temp", "temp_" + sufixo);
  return (caminho.parent_path() / (copia == nome ? nome + "_" + sufixo : copia)).string();
}

TnClientDataSet AbrirSegundoCursor(TnDMPowerParam& provedor, std::string_view resultado, const std::string& sufixo) {
  const TnClientDataSet& original = provedor.FindComponent(resultado);
  if (!provedor.UsaSQLite()) return CloneCDS(original);
  const std::string copia = NomeDaCopiaSQLite(provedor.DatabaseName(), sufixo);
  CopyFile(provedor.DatabaseName(), copia);
  TnFDTableSQLite tabela(copia, resultado);
  tabela.SetIndexFieldNames(original.GetIndexFieldNames());
  return tabela;
}

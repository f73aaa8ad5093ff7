/*
 * Looks up who has to sign for a company and prints one row per partner, with the accountant in
 * the first row. Partners and Accountant read the database and only return names and data.
 * ImprimeAssinaturas then puts these into the report's parameters before it prints each row's
 * sections. A signer that is not found does not stop the print: the row comes out blank and the
 * message goes back to the caller.
 */
#include "platform/printengine/signatures.h"

#include <algorithm>
#include <optional>

#include "platform/appcore/sql.h"

namespace {

struct TAssinante {
  std::string nome, dados;
};

std::string CompanyCondition(int company) { return "CODIGOEMPRESA = " + ValorParaSQL(company); }

std::vector<TAssinante> Partners(const TAssinaturas& signatures) {
  std::string sql = "select NOMESOCIO, DESCRCARGO from SOCIO where " + CompanyCondition(signatures.CodigoEmpresa);
  // Choice 1 narrows the list to the partner named in the company's settings; choice 2 leaves the
  // company's whole list.
  if (signatures.AssinSocio == 1)
    sql += " and CODIGOSOCIO = (select SOCIORESPCNPJ from CFGEMPRESAGEM where " + CompanyCondition(signatures.CodigoEmpresa) + ")";
  // A missing start or end date is replaced by the date asked for, so an open end passes the test.
  // Both ends are inclusive.
  if (signatures.Data) {
    const std::string date = ValorParaSQL(signatures.Data);
    sql += " and coalesce(DATAINICIOSOCIO, " + date + ") <= " + date + " and coalesce(DATAFIMSOCIO, " + date + ") >= " + date;
  }
  std::vector<TAssinante> result;
  for (TnClientDataSet partners = ExecutarSQL(sql + " order by CODIGOSOCIO"); !partners.Eof(); partners.Next())
    result.push_back({partners["NOMESOCIO"].AsString(), partners["DESCRCARGO"].AsString()});
  return result;
}

std::optional<TAssinante> Accountant(const TAssinaturas& signatures) {
  const int code = signatures.CodigoContador != 0
                       ? signatures.CodigoContador
                       : PegarValorCampo("CFGEMPRESAGEM", "CONTADORRESPCNPJ", CompanyCondition(signatures.CodigoEmpresa)).AsInteger();
  const auto values = PegarValoresCampos("CONTADOR", "NOMECONT, TITULOPROFIS, NUMEROREG", "CODIGOCONT = " + ValorParaSQL(code));
  if (values.empty()) return std::nullopt;
  // Trim takes away the joining blank when the title or the registration is empty.
  return TAssinante{values[0].AsString(), Trim(values[1].AsString() + " " + values[2].AsString())};
}

}  // namespace

std::string ImprimeAssinaturas(TnrwReport& report, const TAssinaturas& signatures) {
  TStrings missing;
  const bool partners_sign = signatures.AssinSocio == 1 || signatures.AssinSocio == 2;
  std::vector<TAssinante> partners = partners_sign ? Partners(signatures) : std::vector<TAssinante>();
  if (partners_sign && partners.empty()) missing.push_back("Sócio responsável não encontrado");
  const auto accountant = signatures.AssinaContador ? Accountant(signatures) : std::nullopt;
  if (signatures.AssinaContador && !accountant) missing.push_back("Contador responsável não encontrado");

  const auto fill = [&](const char* name, const std::string& text) {
    report.GetParams().SetValues(name, text);
    TnpqLabel label = report.LabelByName(name);
    // Labels only grow, so a width set for one partner still holds for the rows after it.
    if (signatures.Redimensionar && Length(text) > label.Width()) label.SetWidth(Length(text));
  };
  // The accountant signs beside the first partner.
  partners.resize(std::max<std::size_t>(partners.size(), 1));
  // At least one pass is made, so the accountant prints even when no partner signs.
  for (const TAssinante& partner : partners) {
    // Compares addresses, so the loop variable must stay a reference; two partners with equal
    // names are still told apart.
    const bool first = &partner == &partners.front();
    const TAssinante beside = first && accountant ? *accountant : TAssinante();
    fill("pAssinNomeSocio", partner.nome);
    fill("pAssinDadosSocio", partner.dados);
    fill("pAssinNomeContador", beside.nome);
    fill("pAssinDadosContador", beside.dados);
    // One section can show both.
    const bool apart = signatures.SecaoDados > 0;
    // Both sections are asked for before the first one prints, so that a page break does not part
    // a name from its data.
    report.QuebrarSeNaoCouber({{signatures.SecaoLinha}, {signatures.SecaoDados, apart ? 1 : 0}}, signatures.SecaoFim);
    report.RepPrintSection(signatures.SecaoLinha);
    if (apart) report.RepPrintSection(signatures.SecaoDados);
  }
  return Join(missing, "; ");
}

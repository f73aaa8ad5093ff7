// Calculation of the federal Simples from January to a final month: the revenue of the year by establishment and CFOP,
// its sums, and a line for each month with the rates and the tax.
#include "platform/taxrules/periodcolumns.h"
#include "reports/shared/companywalk.h"

namespace RptStatementCalcSimplesFederal {

constexpr int kCabecalho = 8, kTitulosReceita = 9, kTexto = 10, kCFOP = 11, kTitulosMeses = 12, kMes = 13;
constexpr int kUltimaReceita = 6;  // the lines of the computation up to here are revenue

constexpr std::string_view kAntesDoCFOP = " - ";  // in the description of a line

// Lines of the computation, by SEQ.
constexpr const char* kSomas[] = {"09", "46", "47", "48", "49"};
constexpr const char* kAliquotas[] = {"15", "18", "23", "26", "31", "34", "39", "42"};
constexpr const char* kImpostos[] = {"50", "51"};
struct TValorDoMes {
  const char *Valor, *Seq;
};
constexpr TValorDoMes kValoresDoMes[] = {{"RValor1", "09"},   // base
                                         {"RValor4", "10"},   // base of the year
                                         {"RValor5", "11"},   // the same of services
                                         {"RValor6", "12"},   // the share of services in the revenue
                                         {"RValor7", "52"}};  // credit for the next month

class TRptStatementCalcSimplesFederal : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.1.9.0]"; }
  void ImprimirInterno() override;

 private:
  void LerParametros() override;
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {kCabecalho, kCabecalho}, .CodigoEstab = ""}; }
  bool UmaVezPorEmpresa() const override { return true; }
  void IniciarPagina() override { RepPrintSection(FTitulos); }
  void ImprimirEmpresa() override;

  // The titles of a part, on one page with its first line. Below another company the header stands above them.
  void IniciarParte(int titulos, TVezes linha);
  void IniciarReceita();
  void ImprimirReceitaCFOP();
  void ImprimirCFOP();
  void ImprimirRegra(const std::string& cfop);
  void ImprimirSomas();
  void ImprimirResumoMensal();
  void ImprimirMes(const TField& mes);
  std::string Aliquotas(const TField& mes);
  void ImprimirTexto(std::string_view texto, std::string_view valor) const;
  void ImprimirLinhaEmBranco() const { ImprimirEmBranco(kTexto, {"RTexto", "RValor1"}); }

  bool EhReceita() const { return cdsDados["SEQ"].IsNull() || StrToInt(Copy(cdsDados["SEQ"].AsString(), 1, 2)) <= kUltimaReceita; }
  // What the year has summed up to stands in the last column.
  TField Total() const { return cdsDados.Fields(cdsDados.FieldCount() - 1); }
  double ValorDaLinha(const char* seq, const TField& mes) { return cdsDados.FindKey({seq}) ? mes.AsFloat() : 0; }

  bool FImprimirRegras = false;
  int FTitulos = kTitulosReceita;  // those of the part that prints
  bool FImprimiu = false;          // the company in progress has a line
  TnDMPowerParam FDM{"TkTaxDPGerarSimplesFederal"};
  TnClientDataSet& cdsDados = FDM.FindComponent("cdsDados");
  TConsulta curRegra{
      "select CI.CODIGOESTAB, CI.CODIGOCFOP, CI.REGRABASECALCULO from CFOPIMPOSTO CI"
      " join IMPOSTO I on I.CODIGOIMPOSTO = CI.CODIGOIMPOSTO and I.VARIACAOIMPOSTO = CI.VARIACAOIMPOSTO"
      " where I.CODIGOGRUPOIMPOSTO = '1.91' and CI.CODIGOEMPRESA = :CodigoEmpresa",
      "CODIGOESTAB;CODIGOCFOP"};
};

// The pages show the month in the place of the date that the user chose, which the next print asks for again.
void TRptStatementCalcSimplesFederal::ImprimirInterno() {
  const TScopedValores escolha(*this, {"pCompetFinal"});
  TPercursoEmpresas::ImprimirInterno();
}

void TRptStatementCalcSimplesFederal::LerParametros() {
  const TDateTime final = RepParamDate("pCompetFinal");
  if (!final) throw Exception("Competência inicial Inválida!");
  FDataFinal = EndOfTheMonth(final);
  FImprimirRegras = RepParamBoolean("pImprimirRegra");
  RepParam("pCompetFinal", MesAno(FDataFinal));
  FDM.SetParam("pCompetenciaIni", StartOfTheYear(FDataFinal));
  FDM.SetParam("pCompetenciaFim", FDataFinal);
  FDM.SetParam("pDetalhar", 1);
  FDM.SetParam("pOcultar", 1);
}

void TRptStatementCalcSimplesFederal::ImprimirEmpresa() {
  FDM.SetParam("pCodigoEmpresa", FCodigoEmpresa);
  FDM.Executar();
  if (cdsDados.IsEmpty()) return;
  FImprimiu = false;
  ImprimirReceitaCFOP();
  cdsDados.SetIndexFieldNames("SEQ");
  ImprimirSomas();
  ImprimirResumoMensal();
}

void TRptStatementCalcSimplesFederal::IniciarParte(int titulos, TVezes linha) {
  const bool nova_empresa = !std::exchange(FImprimiu, true);
  FTitulos = titulos;
  QuebrarSeNaoCouber({{kCabecalho, nova_empresa ? 2 : 0}, {titulos}, linha});
  if (Relatorio().FimPaginaPendente()) return;  // a new page begins with all of it by itself
  if (nova_empresa) RepetirCabecalho();
  RepPrintSection(titulos);
}

// --- The revenue of the year ---

void TRptStatementCalcSimplesFederal::IniciarReceita() {
  if (!FImprimiu) IniciarParte(kTitulosReceita, {kTexto, 2});
}

void TRptStatementCalcSimplesFederal::ImprimirReceitaCFOP() {
  if (FImprimirRegras) curRegra.Executar({FCodigoEmpresa});
  RepParam("CValor", Total().DisplayLabel());
  cdsDados.SetIndexFieldNames("CLASSIF;CODIGO;DESCRICAO");
  for (cdsDados.First(); !cdsDados.Eof() && EhReceita(); cdsDados.Next()) {
    if (Total().AsFloat() <= 0) continue;
    IniciarReceita();
    if (Pos(".", cdsDados["SEQ"].AsString()) > 0) {
      ImprimirCFOP();
    } else {
      ImprimirLinhaEmBranco();
      ImprimirTexto(cdsDados["DESCRICAO"].AsString(), Dinheiro(Total().AsFloat()));
    }
  }
}

// Where the establishment ends in a line described as "Matriz - 5.102 Venda de mercadorias". Its name can hold a " - " too.
int FimDaFilial(const std::string& descricao) {
  for (auto lugar = descricao.find(kAntesDoCFOP); lugar != std::string::npos; lugar = descricao.find(kAntesDoCFOP, lugar + 1)) {
    const std::string cfop = descricao.substr(lugar + kAntesDoCFOP.size(), 5);
    if (cfop.size() == 5 && cfop[1] == '.' && LimparStrToInteger(cfop).size() == 4) return Length(descricao.substr(0, lugar)) + 1;
  }
  return Pos(kAntesDoCFOP, descricao);
}

void TRptStatementCalcSimplesFederal::ImprimirCFOP() {
  const std::string descricao = cdsDados["DESCRICAO"].AsString();
  const int fim_filial = FimDaFilial(descricao);
  const std::string operacao = Copy(descricao, fim_filial + Length(kAntesDoCFOP), Length(descricao));
  const int fim_cfop = Pos(" ", operacao);
  const std::string cfop = Copy(operacao, 1, fim_cfop - 1);
  RepParam("RFilial", Copy(descricao, 1, fim_filial));
  RepParam("RCFOP", cfop);
  RepParam("RTexto", Copy(operacao, fim_cfop + 1, Length(operacao)));
  RepParam("RValor1", Dinheiro(Total().AsFloat()));
  if (!FImprimirRegras) return RepPrintSection(kCFOP);
  ImprimirComSeguinte(kCFOP);
  ImprimirRegra(cfop);
}

void TRptStatementCalcSimplesFederal::ImprimirRegra(const std::string& cfop) {
  const bool tem_regra = curRegra.FindKey({cdsDados["CODIGOESTAB"].Value(), LimparStrToInteger(cfop)});
  ImprimirTexto(tem_regra ? "Regra: " + curRegra["REGRABASECALCULO"].AsString() : "", "");
  ImprimirLinhaEmBranco();
}

void TRptStatementCalcSimplesFederal::ImprimirSomas() {
  for (const std::string_view seq : kSomas) {
    if (!cdsDados.FindKey({seq}) || Total().AsFloat() <= 0) continue;
    IniciarReceita();
    if (seq == "09" || seq == "46") ImprimirLinhaEmBranco();
    ImprimirTexto(Capitalize(cdsDados["DESCRICAO"].AsString()), Dinheiro(Total().AsFloat()));
  }
}

// --- The months ---

void TRptStatementCalcSimplesFederal::ImprimirResumoMensal() {
  IniciarParte(kTitulosMeses, {kMes});
  for (TDateTime mes = StartOfTheYear(FDataFinal); mes <= FDataFinal; mes = IncMonth(mes)) ImprimirMes(cdsDados[NomeColunaMes(mes)]);
}

void TRptStatementCalcSimplesFederal::ImprimirMes(const TField& mes) {
  RepParam("RTexto", mes.DisplayLabel());
  for (const auto& [valor, seq] : kValoresDoMes) RepParam(valor, Dinheiro(ValorDaLinha(seq, mes)));
  RepParam("RValor2", Aliquotas(mes));
  Currency imposto;
  for (const auto seq : kImpostos) imposto += Currency(ValorDaLinha(seq, mes));
  RepParam("RValor3", Dinheiro(imposto));
  RepPrintSection(kMes);
}

// "5,4/0,5": the rate of the company's revenue, and behind a slash each increase that applies.
std::string TRptStatementCalcSimplesFederal::Aliquotas(const TField& mes) {
  std::string aliquotas;
  for (const auto seq : kAliquotas) {
    const double aliquota = ValorDaLinha(seq, mes);
    if (aliquota > 0) aliquotas += (seq == kAliquotas[0] ? "" : "/") + FormatFloat("#0.0#", aliquota);
  }
  return aliquotas;
}

// --- Lines ---

void TRptStatementCalcSimplesFederal::ImprimirTexto(std::string_view texto, std::string_view valor) const {
  RepParam("RTexto", texto);
  RepParam("RValor1", valor);
  RepPrintSection(kTexto);
}

ReportClass<TRptStatementCalcSimplesFederal> FClassDll;

}  // namespace RptStatementCalcSimplesFederal

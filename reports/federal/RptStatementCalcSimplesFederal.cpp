// Calculation of the federal Simples from January to a final month: the revenue of the year by establishment and CFOP,
// its sums, and a line for each month with the rates and the tax.
#include "platform/taxrules/periodcolumns.h"
#include "reports/shared/companywalk.h"

namespace RptStatementCalcSimplesFederal {

constexpr int kTitulosReceita = 9, kTexto = 10, kCFOP = 11, kTitulosMeses = 12, kMes = 13;
constexpr int kUltimaReceita = 6;  // the lines of the computation up to here are revenue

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
  TnCabecalhoRelatorio::TOpcoes Cabecalho() const override { return {.Secoes = {8, 8}, .CodigoEstab = ""}; }
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void IniciarPagina() override { RepPrintSection(FTitulos); }
  void ImprimirEmpresa() override;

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
  FTitulos = kTitulosReceita;
  ImprimirReceitaCFOP();
  cdsDados.SetIndexFieldNames("SEQ");
  ImprimirSomas();
  ImprimirResumoMensal();
}

// --- The revenue of the year ---

void TRptStatementCalcSimplesFederal::ImprimirReceitaCFOP() {
  if (FImprimirRegras) curRegra.Executar({FCodigoEmpresa});
  RepParam("CValor", Total().DisplayLabel());
  cdsDados.SetIndexFieldNames("CLASSIF;CODIGO;DESCRICAO");
  for (cdsDados.First(); !cdsDados.Eof() && EhReceita(); cdsDados.Next()) {
    if (Total().AsFloat() <= 0) continue;
    if (Pos(".", cdsDados["SEQ"].AsString()) > 0) {
      ImprimirCFOP();
    } else {
      ImprimirLinhaEmBranco();
      ImprimirTexto(cdsDados["DESCRICAO"].AsString(), Dinheiro(Total().AsFloat()));
    }
  }
}

// Such a line is described as "Matriz - 5.102 Venda de mercadorias".
void TRptStatementCalcSimplesFederal::ImprimirCFOP() {
  const std::string descricao = cdsDados["DESCRICAO"].AsString(), separador = " - ";
  const int fim_filial = Pos(separador, descricao);
  const std::string operacao = Copy(descricao, fim_filial + Length(separador), Length(descricao));
  const int fim_cfop = Pos(" ", operacao);
  const std::string cfop = Copy(operacao, 1, fim_cfop - 1);
  RepParam("RFilial", Copy(descricao, 1, fim_filial));
  RepParam("RCFOP", cfop);
  RepParam("RTexto", Copy(operacao, fim_cfop + 1, Length(operacao)));
  RepParam("RValor1", Dinheiro(Total().AsFloat()));
  RepPrintSection(kCFOP);
  if (FImprimirRegras) ImprimirRegra(cfop);
}

void TRptStatementCalcSimplesFederal::ImprimirRegra(const std::string& cfop) {
  const bool tem_regra = curRegra.FindKey({cdsDados["CODIGOESTAB"].Value(), LimparStrToInteger(cfop)});
  ImprimirTexto(tem_regra ? "Regra: " + curRegra["REGRABASECALCULO"].AsString() : "", "");
  ImprimirLinhaEmBranco();
}

void TRptStatementCalcSimplesFederal::ImprimirSomas() {
  for (const std::string_view seq : kSomas) {
    if (!cdsDados.FindKey({seq}) || Total().AsFloat() <= 0) continue;
    if (seq == "09" || seq == "46") ImprimirLinhaEmBranco();
    ImprimirTexto(Capitalize(cdsDados["DESCRICAO"].AsString()), Dinheiro(Total().AsFloat()));
  }
}

// --- The months ---

void TRptStatementCalcSimplesFederal::ImprimirResumoMensal() {
  QuebrarSeNaoCouber({{kTitulosMeses}, {kMes}});
  FTitulos = kTitulosMeses;
  // A new page begins with them by itself.
  if (!Relatorio().FimPaginaPendente()) RepPrintSection(kTitulosMeses);
  for (TDateTime mes = StartOfTheYear(FDataFinal); mes <= FDataFinal; mes = IncMonth(mes)) ImprimirMes(cdsDados[NomeColunaMes(mes)]);
}

void TRptStatementCalcSimplesFederal::ImprimirMes(const TField& mes) {
  RepParam("RTexto", mes.DisplayLabel());
  for (const auto& [valor, seq] : kValoresDoMes) RepParam(valor, Dinheiro(ValorDaLinha(seq, mes)));
  RepParam("RValor2", Aliquotas(mes));
  double imposto = 0;
  for (const auto seq : kImpostos) imposto += ValorDaLinha(seq, mes);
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

// What a block of the closing map works with: whose month it is, what the user chose, the tax options in
// force, the data providers, and the printer.
#pragma once

#include "platform/apphelpers/establishments.h"
#include "platform/platform.h"
#include "reports/closing/RptMapClosingMonthly/printer.h"

namespace RptMapClosingMonthly {

// Where the figures of PIS and COFINS come from, and those of IRPJ and CSLL.
enum TResumoApuracao { tResumoDACON = 0, tResumoEFD = 1 };
enum TTipoApuIRPJCSLL { tApuDIPJ = 0, tApuECF = 1 };

// The tax option in force for a kind of tax, as far as blocks ask for it.
struct TOpcaoEmVigor {
  std::string Descricao;
  std::string Estado;          // of ICMS
  std::string RegimeApuracao;  // as the tax options show it
  int PeriodoApuracao = 0;
  int CodigoImposto = 0, VariacaoImposto = 0;
  bool SemTabelaPropria() const { return Estado == "OT"; }  // one of the states without an option table of their own
  std::string Imposto() const { return IntToStr(CodigoImposto) + "/" + IntToStr(VariacaoImposto); }  // "1097/1"
};

inline bool FimDeTrimestre(TDateTime mes) { return MonthOf(mes) % 3 == 0; }

// Moves a reader to the option in force on a day, and tells the date of that option.
TDateTime IrParaOpcao(TnOpcaoFiscal& leitor, TDateTime dia);

using TParametros = std::initializer_list<std::pair<const char*, Variant>>;

// What data providers and queries return, kept by what they were asked for: the same question is asked once.
class TResultados {
 public:
  TnDMPowerParam& Executar(const std::string& classe, TParametros parametros, TParametros proprios = {});
  TnClientDataSet& Consultar(const std::string& sql, const std::vector<Variant>& valores);

 private:
  std::map<std::string, TnDMPowerParam> FProvedores;
  std::map<std::string, TnClientDataSet> FConsultas;
};

class TMapa {
 public:
  explicit TMapa(const TnrwBaseDll& relatorio) : Impressora(relatorio) {}

  // The user's choices.
  TDateTime FCompetInicial, FCompetFinal;
  int FImprimirDetalhamento = 0;  // the level of detail that providers take as pDetalhar
  int FResumoApuracao = tResumoDACON;
  int FTipoApuIRPJCSLL = tApuDIPJ;
  bool FImprimirTotalNatureza = false;
  bool FDetalhaRetencao = false;
  bool FImprimirOperCSTConsEFD = false;
  bool FImprimirCredApurPerEFD = false;

  // Goes to the establishment of a selected row. The first one of a company decides how that prints.
  void AbrirEstabelecimento(int codigo_empresa, int codigo_estab);

  // The establishment and its month. Taxes that are assessed per company print where the company is printed
  // as a whole (`FEmpresaMatriz`).
  int FCodigoEmpresa = -1, FCodigoEstab = 0;
  std::string FSiglaEstado;
  bool FEmpresaMatriz = false;
  TDateTime FDataInicial, FDataFinal;

  // What is worked out once for all establishments and months of the company, and for all months of the establishment.
  TResultados DaEmpresa, DoEstab;
  // By establishment and month; none without movement. A company printed as a whole shows all of it for each establishment.
  std::map<std::pair<int, TDateTime>, std::optional<TValoresDemonstrativo>> ValorAdicionado;

  // The establishments of the company.
  TConsulta curEstab = EstabsDaEmpresa();
  // The tax options in force in the month, a row for each kind of tax (taxoptions.h).
  TnClientDataSet cdsOpcaoTributaria;
  // What was withheld at source of PIS and of COFINS in the month, for the retentions behind the other blocks.
  TnClientDataSet FCdsRetencaoPIS, FCdsRetencaoCOFINS;

  TImpressora Impressora;

  // The option of a kind of tax; none when the tax is not assessed.
  std::optional<TOpcaoEmVigor> Opcao(int tipo_imposto);
  // The same for a tax whose assessment of the month is closed: the blocks of other taxes don't print.
  std::optional<TOpcaoEmVigor> Apura(int tipo_imposto);
  // An assessment that starts in the month, or in any of so many months up to it, is closed.
  bool ExistePeriodoApurado(int tipo_imposto, int meses = 1) const;

  // The closed assessments that end in the month, as DATAINICIAL and DATAFINAL in their order.
  TnClientDataSet PeriodosApurados(int tipo_imposto) const;

  // A tax-option reader, asked for the option in force on the first day of the month.
  TnOpcaoFiscal LeitorOpcao(std::string_view leitor) const;

  // For one that takes a range. It answers for the very date of an option, to which IrParaOpcao moves it.
  void SetFaixa(TnOpcaoFiscal& leitor, TDateTime inicio, TDateTime fim) const;

  // A data provider, made at its first use and kept for the whole print. Its results change with the next run of its
  // class; CloneCDS keeps them longer.
  TnDMPowerParam& Provedor(const std::string& classe) { return FProvedores.try_emplace(classe, classe).first->second; }
  // Runs one with these parameters.
  TnDMPowerParam& ExecutarProvedor(const std::string& classe, TParametros parametros, TParametros proprios = {});
  // The same with the parameters that most providers take, and those of its own: a tax of the company in the
  // month, which runs once for all its establishments, a tax of the establishment in the month, and the ICMS of a state.
  TnDMPowerParam& ExecutarDaEmpresa(const std::string& classe, TParametros proprios = {});
  TnDMPowerParam& ExecutarDoEstab(const std::string& classe, TParametros proprios = {});
  TnDMPowerParam& ExecutarDoEstado(const std::string& classe, TParametros proprios = {});

  // "0001  Matriz".
  std::string TextoEstab(int codigo_estab) { return TnNomeEstab(curEstab, codigo_estab).Curto(); }
  // The establishment's code when it is a participation account company, which some providers ask for.
  std::string CodigoEstabSCP(int codigo_estab);
  // "100/2  ICMS"; empty for a tax that the register lacks.
  std::string DescricaoImposto(int codigo, int variacao);
  // The description of an operation; empty for one that the register lacks.
  std::string DescricaoOperacaoFis(int codigo);
  // "00432  " and the observation, or without one that description, "00432" where that is empty too. Without an observation
  // the text of an operation that the register lacks is empty.
  std::string TextoOutraOperacao(int codigo, const std::string& observacao);

 private:
  std::map<std::string, TnDMPowerParam> FProvedores;
  // Registers, read at their first use.
  TConsulta curImposto{"select CODIGOIMPOSTO, VARIACAOIMPOSTO, DESCRIMPOSTO from IMPOSTO", "CODIGOIMPOSTO;VARIACAOIMPOSTO"};
  TConsulta curOperacaoFis{"select CODIGOOPERACAOFIS, DESCROPERACAOFIS from OPERACAOFIS", "CODIGOOPERACAOFIS"};
};

}  // namespace RptMapClosingMonthly

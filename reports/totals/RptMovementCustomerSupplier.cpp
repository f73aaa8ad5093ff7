// The customers and the suppliers of each establishment with movement in a period.
#include "reports/shared/companywalk.h"
#include "reports/shared/titles.h"

namespace RptMovementCustomerSupplier {

// Lists the persons with fiscal postings in the period, customers from LCTOFISSAI and suppliers
// from LCTOFISENT, for each establishment the base class walks through. LerParametros settles
// which blocks and how much detail; ImprimirEmpresa then starts a page for each wanted block,
// prints its titles and its rows, and closes the titles. TMapPessoa is bound to the query's
// columns once and shows whichever row the cursor stands on. FTitulos keeps the titles in force
// and hears of each new page through IniciarPagina.
struct TMapPessoa {
  MAP_FIELDS(NOMEPESSOA, TIPOINSCR, INSCRFEDERAL, LOGRADPESSOA, ENDERECOPESSOA, NUMENDERPESSOA, COMPLENDERPESSOA, BAIRROENDERPESSOA, SIGLAESTADO,
             NOMEMUNIC, DDDFONE, NUMEROFONE, INSCRESTAD)
};

enum { Todos = 1, Clientes = 2, Fornecedores = 3 };
// The order here is the order of printing. Tabela goes into the SQL as text, so it must be a real
// table name with the columns the query uses.
constexpr struct {
  int Tipo;
  const char *Titulo, *Tabela;
} kBlocos[] = {{Clientes, "CLIENTES", "LCTOFISSAI"}, {Fornecedores, "FORNECEDORES", "LCTOFISENT"}};

constexpr int kPessoa = 9, kEndereco = 10, kSubTitulo = 11, kLinha = 13, kTitulos = 14, kTituloEndereco = 15;

class TRptMovementCustomerSupplier : public TPercursoEmpresas {
 public:
  using TPercursoEmpresas::TPercursoEmpresas;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  void LerParametros() override;
  void IniciarPagina() override { FTitulos.IniciarPagina(); }
  TPaginas Paginas() const override { return TPaginas::PorEstab; }
  void ImprimirEmpresa() override;
  void ImprimirTitulos(const char* titulo);
  void ImprimirPessoas(const char* tabela) const;
  void ImprimirPessoa(const TMapPessoa& pessoa) const;

  int FTipo = Todos;
  bool FDetalhar = false;  // with addresses
  TTitulosRepetidos FTitulos{*this};
};

void TRptMovementCustomerSupplier::LerParametros() {
  LerPeriodo("A data inicial deve ser inferior a data final.");
  FTipo = RepParamInteger("pTipoPessoas", Todos);
  FDetalhar = RepParamBoolean("pDetalhar");
  MostrarValores(*this, {{"C1", "Razão Social"}, {"C2", "Inscrição Federal"}, {"C3", "Inscrição Estadual"}, {"C4", "Telefone"}, {"C5", "Endereço"}});
  Relatorio().LabelByName("Etiqueta11").SetVisible(true);
  Relatorio().LabelByName("Etiqueta18").SetVisible(false);
}

void TRptMovementCustomerSupplier::ImprimirEmpresa() {
  for (const auto& bloco : kBlocos) {
    // With 2 the customers print and the suppliers are passed over; with 1 both print.
    if (FTipo != Todos && FTipo != bloco.Tipo) continue;
    RepEndOfPage(true);
    ImprimirTitulos(bloco.Titulo);
    ImprimirPessoas(bloco.Tabela);
    // Ends the titles before the next block's page break, which could otherwise bring CLIENTES to
    // the head of the suppliers' page.
    FTitulos.Encerrar();
  }
}

// They print also where nobody follows.
void TRptMovementCustomerSupplier::ImprimirTitulos(const char* titulo) {
  RepParams({"R1", "R2", "R3", "R4"});
  TTitulosRepetidos::TLista titulos = {{kSubTitulo, {{"RSubTitulo", titulo}}}, {kTitulos}};
  if (FDetalhar) titulos.push_back({kTituloEndereco});
  titulos.push_back({kLinha});
  FTitulos.Imprimir(std::move(titulos));
}

void TRptMovementCustomerSupplier::ImprimirPessoas(const char* tabela) const {
  // A table name can't be a bound parameter, hence the Format; the other four values are bound in
  // order. The left join keeps persons whose municipality isn't found. The distinct works on the
  // selected columns, without CODIGOPESSOA, so two persons equal in all of them give one line.
  auto cdsPessoas = ExecutarSQL(
      Format("select distinct P.NOMEPESSOA, P.TIPOINSCR, P.INSCRFEDERAL, P.LOGRADPESSOA, P.ENDERECOPESSOA, P.NUMENDERPESSOA, P.COMPLENDERPESSOA,"
             " P.BAIRROENDERPESSOA, P.SIGLAESTADO, M.NOMEMUNIC, P.CEPENDERPESSOA, P.DDDFONE, P.NUMEROFONE, P.INSCRESTAD, P.EMAIL"
             " from %s L join PESSOA P on P.CODIGOPESSOA = L.CODIGOPESSOA"
             " left join MUNICIPIO M on P.CODIGOMUNIC = M.CODIGOMUNIC and P.SIGLAESTADO = M.SIGLAESTADO"
             " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOFIS between :pDataInicial and :pDataFinal"
             " order by P.NOMEPESSOA, P.TIPOINSCR, P.INSCRFEDERAL",
             {tabela}),
      {FCodigoEmpresa, FCodigoEstab, FDataInicial, FDataFinal});
  const auto pessoa = MapearFields<TMapPessoa>(cdsPessoas);
  for (; !cdsPessoas.Eof(); cdsPessoas.Next()) ImprimirPessoa(pessoa);
}

void TRptMovementCustomerSupplier::ImprimirPessoa(const TMapPessoa& pessoa) const {
  RepParam("R1", pessoa.NOMEPESSOA.AsString());
  RepParam("R2", FormatarInscrFederal(pessoa.TIPOINSCR, pessoa.INSCRFEDERAL));
  RepParam("R3", FormatarInscricaoEstadual(pessoa.INSCRESTAD.AsString()));
  const std::string ddd = Trim(pessoa.DDDFONE.AsString());
  // An area code of 51 gives "(51) " before the number; a blank one leaves the number alone,
  // without empty parentheses.
  RepParam("R4", (ddd.empty() ? "" : "(" + ddd + ") ") + pessoa.NUMEROFONE.AsString());
  if (!FDetalhar) return RepPrintSection(kPessoa);
  // The name line must be out before R1 is set again below, because the address line uses the same
  // parameter.
  ImprimirComSeguinte(kPessoa);
  RepParam("R1", Format("%s %s %s %s, %s, %s/%s", {pessoa.LOGRADPESSOA.AsString(), pessoa.ENDERECOPESSOA.AsString(), pessoa.NUMENDERPESSOA.AsString(),
                                                   pessoa.COMPLENDERPESSOA.AsString(), pessoa.BAIRROENDERPESSOA.AsString(),
                                                   pessoa.NOMEMUNIC.AsString(), pessoa.SIGLAESTADO.AsString()}));
  RepPrintSection(kEndereco);
}

ReportClass<TRptMovementCustomerSupplier> FClassDll;

}  // namespace RptMovementCustomerSupplier

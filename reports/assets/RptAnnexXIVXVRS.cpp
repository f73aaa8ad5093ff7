// Annexes XIV and XV of RS: entries with other credits and with other debits, and the value of each.
#include "reports/assets/rsannex.h"
#include "reports/shared/columns.h"

namespace RptAnnexXIVXVRS {

struct TMapAnexo {
  MAP_FIELDS(TIPOANEXO, CODIGOPESSOA, PESSOA, VALORDEBITOCREDITO)
};
constexpr TColuna kColunas[] = {{"DATALCTOCREDDEB", "pData", TForma::Texto},
                                {"NUMERONF", "pNotaFiscal", TForma::Texto},
                                {"PESSOA", "pNome", TForma::Texto},
                                {"INSCRFEDERAL", "pCNPJ", TForma::Texto},
                                {"INSCRESTAD", "pInscrEstadual", TForma::Texto},
                                {"SIGLAESTADO", "pUF", TForma::Texto},
                                {"VALORCONTABIL", "pValorContabil"},
                                {"VALORDEBITOCREDITO", "pDifAliq"}};

enum { Creditos = 14, Debitos = 15 };  // TIPOANEXO
constexpr int kTitulosColunas = 8, kLancamento = 9, kTotal = 10, kEspaco = 11, kRiscada = 12, kTitulo = 14;

class TRptAnnexXIVXVRS : public TAnexoRS {
 public:
  using TAnexoRS::TAnexoRS;
  std::string Versao() const override { return "[versao: 1.0.0.0]"; }

 private:
  // Only PorPessoa has party totals, because the other orders don't keep the rows of a party
  // together.
  enum { PorData = 1, PorNota = 2, PorPessoa = 3 };  // FOrdem

  void LerParametros() override;
  TPeriodicidade Periodicidade() const override { return FTotalizacao; }
  void IniciarPagina() override { RepPrintSection(kTitulosColunas); }
  int SecaoRiscada() const override { return kRiscada; }
  bool ImprimirPeriodo() override;

  void MostrarTitulo(int anexo) const;
  // One that isn't above 0 doesn't print.
  bool ImprimirTotal(const std::string& texto, Currency total) const;
  void TrocarAnexo(int anexo);

  TPeriodicidade FTotalizacao = TPeriodicidade::Mes;
  int FTipoAnexo = 0, FOrdem = 0;
  bool FQuebrarPagina = false;
  Currency FTotalALiquota, FTotalPessoa;  // of the annex and of the party at work
  TConsulta curAnexos;
  TMapAnexo FAnexo = MapearFields<TMapAnexo>(curAnexos);
};

std::string TituloAnexo(int anexo) { return anexo == Creditos ? "Demonstrativo Anexo XIV" : "Demonstrativo Anexo XV"; }

void TRptAnnexXIVXVRS::LerParametros() {
  FTotalizacao = LerPeriodicidade(RepParamInteger("pTotalizacao", static_cast<int>(TPeriodicidade::Mes)));
  if (!ValidarDataPeriodo(FTotalizacao, FDataInicial, FDataFinal)) throw Exception("Data Inicial ou Final inválida para esta Totalização!");
  FTipoAnexo = RepParamInteger("pTipoAnexo");
  FOrdem = RepParamInteger("pOrdem");
  const int quebrar = RepParamInteger("pQuebrarPag");
  FQuebrarPagina = quebrar == 1 || quebrar == 2;
  // Any other choice takes in both annexes, so only 14 or 15 ever gets into the SQL text.
  const bool um_anexo = FTipoAnexo == Creditos || FTipoAnexo == Debitos;
  // The left join keeps entries whose party has no row in PESSOA. Their PESSOA column shows the
  // code instead of the name, and is null for code 0.
  curAnexos.SetSQL(
      "select L.DATALCTOCREDDEB, L.VALORDEBITOCREDITO, L.TIPOANEXO, LE.NUMERONF, LE.VALORCONTABIL, LE.CODIGOPESSOA, P.NOMEPESSOA,"
      " coalesce(P.NOMEPESSOA, nullif(LE.CODIGOPESSOA, 0)) PESSOA, P.INSCRFEDERAL, P.INSCRESTAD, P.SIGLAESTADO from LCTOFISENTANEXORS L"
      " join LCTOFISENT LE on L.CODIGOEMPRESA = LE.CODIGOEMPRESA and L.CHAVELCTOFISENT = LE.CHAVELCTOFISENT"
      " left join PESSOA P on P.CODIGOPESSOA = LE.CODIGOPESSOA"
      " where L.CODIGOEMPRESA = :pCodigoEmpresa and L.CODIGOESTAB = :pCodigoEstab and L.DATALCTOCREDDEB between :pDataInicial and :pDataFinal"
      " and L.TIPOANEXO in (" +
      (um_anexo ? IntToStr(FTipoAnexo) : "14, 15") + ") order by L.DATALCTOCREDDEB, LE.NUMERONF, L.CHAVELCTOFISENT");
  // The annex leads in each order, since ImprimirPeriodo finds its end by comparing neighbouring
  // rows. By party, the code after the name keeps two parties of the same name apart.
  curAnexos.SetIndexFieldNames(FOrdem == PorData     ? "TIPOANEXO;DATALCTOCREDDEB;NUMERONF"
                               : FOrdem == PorNota   ? "TIPOANEXO;NUMERONF;DATALCTOCREDDEB"
                               : FOrdem == PorPessoa ? "TIPOANEXO;NOMEPESSOA;CODIGOPESSOA;DATALCTOCREDDEB"
                                                     : "TIPOANEXO");
}

bool TRptAnnexXIVXVRS::ImprimirPeriodo() {
  MostrarTitulo(FTipoAnexo);
  curAnexos.Executar({FCodigoEmpresa, FCodigoEstab, FPeriodo.Inicial, FPeriodo.Final});
  if (curAnexos.IsEmpty()) return false;
  FTotalALiquota = FTotalPessoa = {};
  for (curAnexos.First(); !curAnexos.Eof();) {
    // Copied before Next: FAnexo reads the row the dataset stands on, while the totals below are
    // for the party and annex just left.
    const int anexo = FAnexo.TIPOANEXO.AsInteger(), pessoa = FAnexo.CODIGOPESSOA.AsInteger();
    const std::string nome = FAnexo.PESSOA.AsString();
    MostrarTitulo(anexo);
    PreencherValores(*this, curAnexos, kColunas);
    RepPrintSection(kLancamento);
    FTotalALiquota += FAnexo.VALORDEBITOCREDITO.AsCurrency();
    FTotalPessoa += FAnexo.VALORDEBITOCREDITO.AsCurrency();
    curAnexos.Next();
    const bool mudou_anexo = curAnexos.Eof() || FAnexo.TIPOANEXO.AsInteger() != anexo;
    // A change of annex also ends a party's total. std::exchange restarts the sum as the argument
    // is evaluated, printed or not: 30 and -50 make -20, which isn't printed, and the next party
    // starts from 0. The blank section follows only a printed total.
    if (FOrdem == PorPessoa && (mudou_anexo || FAnexo.CODIGOPESSOA.AsInteger() != pessoa) && ImprimirTotal(nome, std::exchange(FTotalPessoa, {})))
      ImprimirSeCouber(kEspaco);
    if (!mudou_anexo) continue;
    // The annex total comes after that of its last party, and restarts in the same way.
    ImprimirTotal(TituloAnexo(anexo), std::exchange(FTotalALiquota, {}));
    if (!curAnexos.Eof()) TrocarAnexo(FAnexo.TIPOANEXO.AsInteger());
  }
  return true;
}

// The page header shows it.
void TRptAnnexXIVXVRS::MostrarTitulo(int anexo) const { RepParam("pAnexo", TituloAnexo(anexo)); }

bool TRptAnnexXIVXVRS::ImprimirTotal(const std::string& texto, Currency total) const {
  if (total <= Currency()) return false;
  RepParam("pTotalAliquota", Dinheiro(total));
  RepParam("pTotal", "Total  " + texto);
  RepPrintSection(kTotal);
  // The parameter keeps its value between sections, so it is emptied to keep this total out of the
  // later ones.
  RepParam("pTotalAliquota", "");
  return true;
}

// The next annex begins a page, whose header names it, or follows under its title.
void TRptAnnexXIVXVRS::TrocarAnexo(int anexo) {
  // Set before a page can end, so that the new page's header names the new annex.
  MostrarTitulo(anexo);
  if (FQuebrarPagina) return RepEndOfPage(true);
  // Asks for room for both spaces, the title and one entry. If they don't fit, the page breaks and
  // its header already shows the title, so it isn't printed again.
  if (QuebrarSeNaoCouber({{kEspaco, 2}, {kTitulo}, {kLancamento}})) return;
  ImprimirSeCouber(kEspaco);
  // Held back until the next section, so that the title doesn't stand alone at the foot of a page.
  ImprimirComSeguinte(kTitulo);
  ImprimirComSeguinte(kEspaco);
}

ReportClass<TRptAnnexXIVXVRS> FClassDll;

}  // namespace RptAnnexXIVXVRS

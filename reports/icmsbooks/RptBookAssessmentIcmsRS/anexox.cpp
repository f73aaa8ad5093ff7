/*
 * Sums the tax of a period by due date and prints one line for each date, then the total. Carregar
 * runs the query, settles whether substitution tax counts and computes the due date of own tax,
 * then SomarEntradas fills the map that ImprimirVencimentos walks. The order matters, because the
 * sums use both the flag and that due date.
 */
#include "reports/icmsbooks/RptBookAssessmentIcmsRS/anexox.h"

#include "platform/taxrules/duedate.h"

namespace RptBookAssessmentIcmsRS {

constexpr int kFimPagina = 17, kMedida = 18, kLinha = 21, kTotal = 22;

// The operations of an entry, and the balance of the assessment.
enum TOperacao { kVencimentoSubst = 1571, kProprio = 1572, kSubst = 1573, kCNPJ = 1574, kSaldo = 1532 };

// Substitution tax counts where the establishment has a single kind of it in the period.
bool TAnexoX::ExisteSubTributUnica(const TDatasPeriodo& dias) const {
  const auto tem_valor = [&](int operacao) {
    return PegarTemRegistro("TOTALSUBTRIBUT", Format("CODIGOEMPRESA = %d and CODIGOESTAB = %d and DATAINICIAL between %s and %s"
                                                     " and SIGLAESTADO = 'RS' and CODIGOOPERACAOFIS = %d and VALORTOTAL <> 0",
                                                     {empresa_, estab_, ValorParaSQL(dias.Inicial), ValorParaSQL(dias.Final), operacao}));
  };
  // Works as an exclusive or: a value in 1013 alone or in 1014 alone gives true, values in both or
  // in neither give false.
  return tem_valor(1013) != tem_valor(1014);
}

bool TAnexoX::Carregar(int empresa, int estab, const TDatasPeriodo& dias) {
  empresa_ = empresa;
  estab_ = estab;
  curAnexoX.Executar({empresa, estab, dias.Inicial, dias.Final});
  // Returns before the sums are touched, so those of an earlier period remain; the caller must not
  // print after false.
  if (curAnexoX.IsEmpty()) return false;
  com_subst_ = ExisteSubTributUnica(dias);
  livro_.RepParam("pPeriodo", Copy(DateToStr(dias.Inicial), 1, 2) + "-" + DateToStr(dias.Final));
  livro_.RepParams({"pDataVcto", "pICMSProprio", "pICMSSubTribut", "pCNPJ", "pValor"});
  vencimento_proprio_ = VencimentoProprio(dias.Inicial, dias.Final);
  SomarEntradas();
  return true;
}

// The options are read as they stand at the start of the period, while the due date is counted
// from its end.
TDateTime TAnexoX::VencimentoProprio(TDateTime inicio, TDateTime fim) const {
  const TnOpcaoFiscal opcao("ControleICMSRS", empresa_, estab_, inicio), estab("ControleEstab", empresa_, estab_, inicio);
  return CalcularDataVencimento(estab.AsInteger("CodigoTabFeriado"), opcao.AsInteger("GetCodigoImposto"), opcao.AsInteger("GetVariacaoImposto"), fim);
}

void TAnexoX::SomarEntradas() {
  vencimentos_.clear();
  total_ = {};
  std::string cnpj;
  // Kept apart from zero: a balance row of 0 still makes a line for the due date of own tax, no
  // balance row does not.
  std::optional<Currency> saldo;
  std::string vencimento;  // an entry without one has that of the entry before, or that of own tax
  while (!curAnexoX.Eof()) {
    Currency proprio, subst;
    do {
      const int operacao = curAnexoX["CODIGOOPERACAOFIS"].AsInteger();
      const std::string texto = curAnexoX["VALORTEXTO"].AsString();
      const Currency valor = curAnexoX["VALORTOTAL"].AsCurrency();
      // In a do-while loop, continue goes on to the condition, so NaMesmaEntrada still moves to
      // the next row; the skipped amount also stays out of the total.
      if (operacao == kSubst && !com_subst_) continue;
      switch (operacao) {
        case kVencimentoSubst:
          if (!Trim(texto).empty()) vencimento = texto;
          break;
        case kProprio: proprio += valor; break;
        case kSubst: subst += valor; break;
        case kCNPJ: cnpj = texto; break;
        case kSaldo: saldo = saldo.value_or(Currency()) + valor; break;
      }
      // Negative amounts are left out of the total: 100, -30 and 50 add up to 150.
      total_ += std::max(valor, Currency());
    } while (curAnexoX.NaMesmaEntrada());
    if (subst > Currency()) vencimentos_[vencimento.empty() ? vencimento_proprio_ : StrToDate(vencimento)].SubTribut += subst;
    if (proprio > Currency()) {
      // Cleared after the substitution tax of this entry is booked, so a later entry without a
      // date falls back on the due date of own tax.
      vencimento.clear();
      vencimentos_[vencimento_proprio_].Proprio += proprio;
    }
  }
  if (!saldo) return;
  TVencimento& do_saldo = vencimentos_[vencimento_proprio_];
  // The balance joins the own tax already on that date and may lower it: 100 with a balance of -40
  // becomes 60.
  do_saldo.Proprio += *saldo;
  do_saldo.CNPJ = cnpj;
}

void TAnexoX::ImprimirVencimentos() const {
  // A negative amount prints as 0 in the lines, whereas a total that is not above zero prints as
  // blank.
  const auto texto = [](Currency valor) { return valor < Currency() ? "0" : Dinheiro(valor); };
  // The map is sorted by its key, so the lines come out by rising due date.
  for (const auto& [data, vencimento] : vencimentos_) {
    if (livro_.ModoGrafico()) livro_.QuebrarSeNaoCouber({{kMedida}}, kFimPagina);
    livro_.RepParam("pDataVcto", data ? DateToStr(data) : "");
    livro_.RepParam("pICMSProprio", texto(vencimento.Proprio));
    livro_.RepParam("pICMSSubTribut", texto(vencimento.SubTribut));
    livro_.RepParam("pCNPJ", vencimento.CNPJ);
    livro_.RepPrintSection(kLinha);
  }
  livro_.RepParam("pValor", total_ > Currency() ? Dinheiro(total_) : "");
  livro_.RepPrintSection(kTotal);
  if (livro_.ModoGrafico()) livro_.ImprimirSeCouber(kFimPagina);
}

}  // namespace RptBookAssessmentIcmsRS

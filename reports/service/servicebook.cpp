/*
 * Gives the service books their common steps: the ISSQN settings, the heading values of
 * establishment and period, the list of computed totals and the observations. The steps read the
 * current company, establishment and period from shared fields, so these must be set before a step
 * is called.
 */
#include "reports/service/servicebook.h"

#include "reports/shared/hiddenshapes.h"
#include "reports/shared/operations.h"

// Works on a copy and overwrites these three settings, even if the book has set them; the others
// pass through unchanged.
TConfigLivro TLivroServico::DeServico(TConfigLivro config) {
  config.ImpostosApurados = {kISSQN, kSimplesNacional};
  config.ImpostoDoAviso = "do ISSQN";
  config.PerguntarNaNuvem = false;
  return config;
}

void TLivroServico::IniciarEstab() {
  const std::string atividade = FEstab.CodigoAtivMunic.AsString();
  RepParam("pNomeEstab", FEstab.NomeEstab.AsString());
  RepParam("pInscrFed", FormatarInscrEstab(FEstab.TipoInscr, FEstab.InscrFederal));
  RepParam("pInscrMunic", "Inscrição Municipal: " + FEstab.InscrMunic.AsString());
  // A missing activity blanks the whole text, so that its label doesn't stand alone.
  RepParam("pAtivMuncipal", atividade.empty() ? "" : "Atividade Municipal: " + atividade);
}

bool TLivroServico::IniciarPeriodo() {
  RepParam("pAno", YearOf(FPeriodo.Apurado.Inicial));
  return true;
}

void TLivroServico::ImprimirApuracaoISSQN(TSeparacao separacao) {
  for (const TDatasPeriodo& apuracao : Apuracoes()) ListarTotalISSQN(apuracao.Inicial, separacao);
}

void TLivroServico::ListarTotalISSQN(TDateTime inicio, TSeparacao separacao) {
  constexpr int kTitulo = 13, kLinha = 14, kRegua = 15;
  constexpr TTituloOperacao kTitulos[] = {{440, kDebitoImposto}, {445, kCreditoImposto}, {448, kApuracaoSaldos}};
  curTotalISSQN.Executar({FCodigoEmpresa, FCodigoEstab, inicio});
  RepEndOfPage(true);
  for (; !curTotalISSQN.Eof(); curTotalISSQN.Next()) {
    // A heading comes only with a row that has one of these codes. A row with another code, such
    // as 441, prints under the heading shown last, so the order of the rows matters.
    for (const auto& [codigo, titulo] : kTitulos) {
      if (curTotalISSQN["CODIGOOPERACAOFIS"].AsInteger() != codigo) continue;
      // The rule parts a group from the one above it, which the first row doesn't have.
      if (separacao == TSeparacao::Reguas && curTotalISSQN.RecNo() > 1) ImprimirSeCouber(kRegua);
      RepParam("pTipoResumo", titulo);
      ImprimirComSeguinte(kTitulo);
    }
    RepParam("pTexto", curTotalISSQN["DESCROPERACAOFIS"].AsString());
    RepParam("pValor", Dinheiro(curTotalISSQN["VALORTOTAL"].AsFloat()));
    RepPrintSection(kLinha);
  }
  ImprimirSeCouber(kRegua);
}

void TLivroServico::ImprimirObservacoes(int secao_titulo) {
  // Without observations the heading is left out as well.
  if (!FObservacoes.Carregar(TipoLivro(), FCodigoEmpresa, FCodigoEstab, FPeriodo.Apurado)) return;
  if (ModoGrafico()) Relatorio().LabelByName("etiTexto").SetAlignment(TAlignment::Left);
  const TFormasOcultas ocultas(*this, {"etiLinhaVerticalResumo"});
  if (secao_titulo > 0) {
    // A break under the heading would close a box that hasn't begun.
    QuebrarSeNaoCouber({{secao_titulo}, {kMedidaObservacao}});
    RepParam("pTipoResumo", "O B S E R V A Ç Õ E S");
    ImprimirComSeguinte(secao_titulo);
  }
  FObservacoes.Imprimir();
}

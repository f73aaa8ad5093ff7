/*
 * Reads the other operations of an establishment from the table of its state and hands their notes
 * to a callback, line by line of the assessment. The query text is built once, in the constructor;
 * Carregar runs it for a period, and Listar then only narrows the loaded rows by operation code.
 * Carregar therefore has to run for each period before its lines are listed.
 */
#include "reports/icmsbooks/assessmentnotes.h"

// The state completes the table name: "PR" reads OUTRAOPERACAOICMSPR. The query asks config_ for
// Vazias, as the parameter has been moved from by then; this works because config_ is declared
// before curOutraOper.
TNotasApuracao::TNotasApuracao(std::string_view estado, TConfigNotas config)
    : config_(std::move(config)),
      curOutraOper("select CODIGOOPERACAOFIS, VALOROUTRAOPERACAOFIS, OBSERVOUTRAOPERACAOFIS from OUTRAOPERACAOICMS" + std::string(estado) +
                       " where CODIGOEMPRESA = :pCodigoEmpresa and CODIGOESTAB = :pCodigoEstab"
                       " and DATALCTOFIS between :pDataInicial and :pDataFinal" +
                       (config_.Vazias ? "" : " and OBSERVOUTRAOPERACAOFIS is not null") + " order by DATALCTOFIS, OBSERVOUTRAOPERACAOFIS nulls last",
                   "CODIGOOPERACAOFIS") {}

void TNotasApuracao::Carregar(int empresa, int estab, const TDatasPeriodo& dias) {
  // With no lines configured there are no notes to show, so the query is spared.
  if (!config_.Linhas.empty()) curOutraOper.Executar({empresa, estab, dias.Inicial, dias.Final});
}

void TNotasApuracao::Listar(int linha, const std::function<void(const std::string& nota, const std::string& valor)>& imprimir) {
  const auto da_linha = [linha](const TNotasLinha& notas) { return notas.Linhas.Contem(linha); };
  const auto primeira = std::find_if(config_.Linhas.begin(), config_.Linhas.end(), da_linha);
  const TField observacao = curOutraOper["OBSERVOUTRAOPERACAOFIS"], valor = curOutraOper["VALOROUTRAOPERACAOFIS"];
  for (auto notas = primeira; notas != config_.Linhas.end() && notas->Linhas == primeira->Linhas; ++notas) {
    const auto [de, ate] = notas->Operacoes.De > 0 ? notas->Operacoes : TFaixa{linha, linha};
    curOutraOper.SetRange({de}, {ate});
    for (curOutraOper.First(); !curOutraOper.Eof(); curOutraOper.Next())
      imprimir(StringOfChar(" ", config_.Recuo) + observacao.AsString(), Dinheiro(valor.AsFloat()));
  }
}

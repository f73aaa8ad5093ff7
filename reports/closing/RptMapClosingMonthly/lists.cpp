#include "reports/closing/RptMapClosingMonthly/lists.h"

namespace RptMapClosingMonthly {

namespace {

using TSequencia = TLista::TSequencia;

TField ColunaValor(const TnClientDataSet& linhas, const std::string& nome) {
  if (!nome.empty()) return linhas[nome];
  return linhas.FindField("VALOR").IsBound() ? linhas["VALOR"] : linhas.Fields(linhas.FieldCount() - 1);
}

bool Omite(TOmitir omitir, double valor) { return omitir == TOmitir::Nada ? false : omitir == TOmitir::Zerados ? valor == 0 : valor <= 0; }

void ImprimirLinhas(TImpressora& imp, TnClientDataSet& linhas, const TLista& lista) {
  const TField descricao = ColunaTexto(linhas, lista.Descricao), valor = ColunaValor(linhas, lista.Valor);
  const bool com_sequencia = lista.Sequencia != TSequencia::Nenhuma;
  const TField sequencia = com_sequencia ? linhas["SEQ"] : TField();
  std::optional<std::string> titulo;  // waits for a line to follow it
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (com_sequencia && sequencia.IsNull()) {
      titulo = descricao.AsString();
      continue;
    }
    const bool omite = Omite(lista.Omitir, valor.AsFloat());
    if (omite && lista.Omitir != TOmitir::NaoPositivosMenosTitulos) continue;
    if (titulo) imp.ImprimirComSeguinte(kLinhaValor, {*titulo});
    titulo.reset();
    const std::string numero = sequencia.AsString();
    if (omite && !numero.empty()) continue;
    std::string texto = descricao.AsString();
    if (com_sequencia) texto = (lista.Sequencia == TSequencia::EmBranco ? StringOfChar(" ", Length(numero)) : numero) + "  " + texto;
    if (lista.MostrarZero) imp.ImprimirValores(kLinhaValor, {texto, Dinheiro(valor.AsFloat())});
    else imp.ImprimirLinhaValor(texto, valor.AsFloat());
  }
}

}  // namespace

TField ColunaTexto(const TnClientDataSet& linhas, const std::string& nome) {
  if (!nome.empty()) return linhas[nome];
  return linhas[linhas.FindField("DESCRICAO").IsBound() ? "DESCRICAO" : "DESCR"];
}

void ImprimirLista(TMapa& mapa, TnClientDataSet& linhas, const TLista& lista) {
  if (linhas.IsEmpty()) return;
  const std::string titulo = lista.Titulo;
  if (!titulo.empty()) mapa.Impressora.IniciarBloco(UpperCase(titulo));
  mapa.Impressora.IniciarLista(lista.TextoColuna);
  ImprimirLinhas(mapa.Impressora, linhas, lista);
  if (!titulo.empty()) mapa.Impressora.FinalizarBloco();
}

void ImprimirListas(TMapa& mapa, TnDMPowerParam& provedor, std::span<const TLista> listas) {
  for (const TLista& lista : listas) ImprimirLista(mapa, provedor.FindComponent(lista.Dados), lista);
}

std::string NomeColunaPeriodo(TDateTime inicio, TDateTime fim) {
  constexpr struct {
    int inicio, fim;  // days; a last day of 0 is any
    const char* nome;
  } kPartes[] = {{1, 15, "1ª Qui. "}, {16, 0, "2ª Qui. "}, {1, 10, "1º Dec. "}, {11, 0, "2º Dec. "}, {21, 0, "3º Dec. "}};
  for (const auto& parte : kPartes)
    if (DayOf(inicio) == parte.inicio && (parte.fim == 0 || DayOf(fim) == parte.fim)) return parte.nome + NomeColunaMes(inicio);
  return NomeColunaMes(inicio);
}

int PartesDoMes(const TnClientDataSet& linhas) {
  const std::string ultima = linhas.Fields(linhas.FieldCount() - 1).FieldName();
  return ContainsText(ultima, "DEC") ? 3 : ContainsText(ultima, "QUI") ? 2 : 1;
}

TField ColunaDoPeriodo(const TnClientDataSet& linhas, TDateTime inicio) {
  const int partes = PartesDoMes(linhas), dias = 30 / partes;
  const int parte = std::min((DayOf(inicio) - 1) / dias, partes - 1);
  return linhas.Fields(linhas.FieldCount() - partes + parte);
}

TnClientDataSet ComValorDoMes(TnClientDataSet& linhas, const std::function<Currency(const std::string& texto)>& valor) {
  const TField texto = ColunaTexto(linhas);
  TnClientDataSet mes({{"SEQ"}, {"DESCRICAO"}, {"VALOR", ftCurrency}});
  for (linhas.First(); !linhas.Eof(); linhas.Next()) mes.AppendRecord({linhas["SEQ"].Value(), texto.Value(), valor(texto.AsString())});
  return mes;
}

bool SaldoAnterior(std::string_view texto) { return ContainsText(texto, "saldo") && ContainsText(texto, "anterior"); }

}  // namespace RptMapClosingMonthly

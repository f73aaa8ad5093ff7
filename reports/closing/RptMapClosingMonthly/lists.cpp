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

constexpr int kDiasDoMes = 30;

// How many days of the month a value column holds, by its name: "2º Dec. Mar2015", "1ª Qui. Mar2015" or "Mar2015".
int DiasDaColuna(const TField& coluna) {
  return ContainsText(coluna.FieldName(), "Dec") ? 10 : ContainsText(coluna.FieldName(), "Qui") ? 15 : kDiasDoMes;
}

// The value column, or the last ones where they are parts of the month. One that wasn't assessed can be missing.
std::vector<TField> ColunasDoMes(const TnClientDataSet& linhas) {
  std::vector<TField> colunas{ColunaValor(linhas, "")};
  if (DiasDaColuna(colunas.front()) == kDiasDoMes) return colunas;
  for (int i = colunas.front().Index() - 1; i >= 0 && DiasDaColuna(linhas.Fields(i)) < kDiasDoMes; --i)
    colunas.insert(colunas.begin(), linhas.Fields(i));
  return colunas;
}

// The parts of the month add up, but a balance that goes from one to the next counts once: as it came into the month, or as it
// leaves it, and so in the total of debits or of credits that holds it. Which of the two a line is, its text says, or the title of
// the list. A balance of which neither says it is a credit. A bare "Total" of which neither says it holds what stands under its
// heading, where that is one of debits or credits.
TnClientDataSet SomarPartes(TnClientDataSet& linhas, const std::string& titulo) {
  const std::vector<TField> partes = ColunasDoMes(linhas);
  const TField texto = ColunaTexto(linhas);
  TnClientDataSet mes({{"SEQ"}, {"DESCRICAO"}, {"VALOR", ftCurrency}});
  Currency debitos, creditos, do_cabecalho;  // balances that came from a part before
  std::string cabecalho;
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (linhas["SEQ"].IsNull()) {
      cabecalho = texto.AsString();
      do_cabecalho = {};
    }
    const std::string linha = titulo + " " + texto.AsString();
    const auto diz = [&](std::string_view palavra) { return ContainsText(linha, palavra); };
    const bool debito = diz("débito") || diz("devedor");
    Currency& entre_partes = debito ? debitos : creditos;
    Currency valor;
    for (const TField& parte : partes) valor += parte.AsCurrency();
    if (diz("total") && (debito || diz("crédito")) && !diz("recolher")) {
      valor -= entre_partes;
    } else if (SameText(Trim(texto.AsString()), "Total") && (ContainsText(cabecalho, "débito") || ContainsText(cabecalho, "crédito"))) {
      valor -= do_cabecalho;
    } else if (diz("saldo") && diz("anterior")) {
      const Currency vindo = valor - partes.front().AsCurrency();
      entre_partes += vindo;
      do_cabecalho += vindo;
      valor = partes.front().AsCurrency();
    } else if (diz("saldo") && diz("seguinte")) {
      valor = partes.back().AsCurrency();
    }
    mes.AppendRecord({linhas["SEQ"].Value(), texto.Value(), valor});
  }
  return mes;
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

// The name of a part begins with its number.
TField ColunaDoPeriodo(const TnClientDataSet& linhas, TDateTime inicio) {
  for (const TField& coluna : ColunasDoMes(linhas)) {
    const int dias = DiasDaColuna(coluna), parte = (std::min(DayOf(inicio), kDiasDoMes) - 1) / dias + 1;
    if (dias == kDiasDoMes || coluna.FieldName().starts_with(IntToStr(parte))) return coluna;
  }
  return {};
}

void ImprimirListaDoMes(TMapa& mapa, TnClientDataSet& linhas, const char* texto_coluna) {
  if (linhas.IsEmpty()) return;
  TnClientDataSet mes = SomarPartes(linhas, texto_coluna);
  ImprimirLista(mapa, mes, {.TextoColuna = texto_coluna, .Omitir = TOmitir::NaoPositivos, .Sequencia = TSequencia::Mostrada});
}

}  // namespace RptMapClosingMonthly

/*
 * Prints the rows of a result as a titled block: open the titles, walk the rows, close. The public
 * variants differ in their spacers and in where the title stands, and share ImprimirLinhas, which
 * turns each row into a TLinha, lets the report adjust it and then prints it. Titulos is state
 * shared between blocks: what is set there returns on new pages until it is ended or replaced.
 * Emptiness is tested on the result itself, so a block whose rows are all left out still shows
 * titles, unless TemLinhas is asked first or the opening is left to ImprimirLinhas.
 */
#include "reports/icmsstatements/blocks.h"

#include <utility>

namespace {

void AbrirComSeguinte(const TnrwBaseDll& report, int secao) {
  if (secao > 0) report.ImprimirComSeguinte(secao);
}

}  // namespace

void TBlocos::Imprimir(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar) {
  if (linhas.IsEmpty()) return;
  ImprimirSemEspaco(linhas, bloco, ajustar);
  ImprimirLinhaEmBranco();
}

void TBlocos::ImprimirSeparado(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar) {
  if (linhas.IsEmpty()) return;
  ImprimirLinhaEmBranco();
  ImprimirSemEspaco(linhas, bloco, ajustar);
}

void TBlocos::ImprimirSemEspaco(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar) {
  if (linhas.IsEmpty()) return;
  Abrir(bloco);
  ImprimirLinhas(linhas, bloco, ajustar);
  Fechar(bloco);
}

void TBlocos::ImprimirEntreLinhas(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar) {
  if (linhas.IsEmpty()) return;
  if (bloco.SecaoTitulos > 0) Titulos.Imprimir({{bloco.SecaoTitulos}});
  // Without this, the title line would show the amounts of the row printed before. The title then
  // takes the first column, so the block needs at least one.
  LimparValores(report_, bloco.Colunas);
  report_.RepParam(bloco.Colunas.front().Valor, bloco.Titulo);
  report_.ImprimirComSeguinteEmNegrito(bloco.SecaoLinha);
  ImprimirLinhas(linhas, bloco, ajustar);
  Fechar(bloco);
  ImprimirLinhaEmBranco();
}

void TBlocos::ImprimirSobLinha(const TTitulosRepetidos::TTitulo& titulo, TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar) {
  if (linhas.IsEmpty()) return;
  Titulos.Imprimir({titulo});
  AbrirComSeguinte(report_, bloco.SecaoTitulos);
  ImprimirLinhas(linhas, bloco, ajustar);
  Titulos.Encerrar();  // what follows must not stand under its name
  ImprimirLinhaEmBranco();
}

// Moves the result's current row. It doesn't ask a report's TAjuste, so a row which that would
// leave out still counts here.
bool TBlocos::TemLinhas(TnClientDataSet& linhas, const TBloco& bloco) const {
  for (linhas.First(); !linhas.Eof(); linhas.Next())
    if (!Omite(linhas, bloco)) return true;
  return false;
}

void TBlocos::Abrir(const TBloco& bloco) {
  // Checked before the first title, since everything opened below is held for the line that
  // follows.
  VerificarMedida();
  AbrirComSeguinte(report_, secoes_.AcimaTitulo);
  ImprimirTitulo(bloco.Titulo);
  AbrirComSeguinte(report_, secoes_.AbaixoTitulo);
  AbrirComSeguinte(report_, secoes_.Espaco);
  if (bloco.SecaoTitulos <= 0) return;
  const TTitulosRepetidos::TTitulo titulos{bloco.SecaoTitulos, {bloco.Opcoes.TitulosProprios.begin(), bloco.Opcoes.TitulosProprios.end()}};
  Titulos.Imprimir({titulos});
  // Comes after Imprimir, as it replaces what that left for new pages to repeat. For Colunas that
  // is already right.
  if (secoes_.Repeticao == TRepeticao::TituloEColunas) Titulos.Repetir({{secoes_.Titulo, {{secoes_.ValorTitulo, bloco.Titulo}}}, titulos});
  if (secoes_.Repeticao == TRepeticao::Nada) Titulos.Repetir({});
}

void TBlocos::ImprimirLinhas(TnClientDataSet& linhas, const TBloco& bloco, const TAjuste& ajustar, const TAbertura& abrir) const {
  bool primeira = true, em_aberto = false;
  const auto imprimir = [&](const TLinha& linha) {
    // Waits for the first line that really prints, so rows left out don't open the block.
    if (primeira && abrir) abrir();
    ImprimirLinha(linha, bloco, primeira);
    primeira = false;
    em_aberto = linha.ComSeguinte;
  };
  std::optional<TLinha> cabecalho;  // waits for its first line
  if (*bloco.Opcoes.Ordem) linhas.SetIndexFieldNames(bloco.Opcoes.Ordem);
  for (linhas.First(); !linhas.Eof(); linhas.Next()) {
    if (Omite(linhas, bloco)) continue;
    TLinha linha{.Secao = bloco.SecaoLinha, .Valores = ValoresDaLinha(linhas, bloco.Colunas)};
    if (ajustar) ajustar(linha);
    if (linha.Secao <= 0) continue;
    if (linha.EsperaProxima) {
      linha.ComSeguinte = true;
      // A newer heading replaces one still waiting: headings A and B followed by a row print B and
      // the row. One still waiting at the end is dropped.
      cabecalho = std::move(linha);
      continue;
    }
    // Emptied before it prints, so the heading appears once, above its first row.
    if (cabecalho) imprimir(*std::exchange(cabecalho, std::nullopt));
    imprimir(linha);
  }
  if (em_aberto) report_.Relatorio().ImprimirPendentes();  // headings that the rows end with
}

bool TBlocos::Omite(const TnClientDataSet& row, const TBloco& bloco) const {
  if (!omitir_) return false;
  // OmiteNegativos decides alone where it is set. Amounts of 0 and -5 are left out under it, but
  // stay under OmiteZerados.
  return bloco.Opcoes.OmiteNegativos ? SemValorPositivo(row, bloco.Colunas) : bloco.Opcoes.OmiteZerados && TudoZerado(row, bloco.Colunas);
}

void TBlocos::ImprimirLinha(const TLinha& linha, const TBloco& bloco, bool primeira) const {
  // The first line skips this, as a page break here would come between it and its titles.
  if (!primeira) VerificarMedida();
  if (linha.ComEspaco && !primeira) ImprimirLinhaEmBranco();
  MostrarValores(report_, linha.Valores);
  const bool secao_em_negrito = linha.Negrito && bloco.Opcoes.Etiquetas.empty();
  // Runs for plain rows too, or the labels would stay bold after a bold row.
  if (!secao_em_negrito) report_.EtiquetasEmNegrito(bloco.Opcoes.Etiquetas, linha.Negrito);
  if (linha.ComSeguinte) {
    if (secao_em_negrito) report_.ImprimirComSeguinteEmNegrito(linha.Secao);
    else report_.ImprimirComSeguinte(linha.Secao);
  } else if (secao_em_negrito) {
    report_.ImprimirEmNegrito(linha.Secao);
  } else {
    report_.RepPrintSection(linha.Secao);
  }
}

// Column titles that it shares with other blocks go on.
void TBlocos::Fechar(const TBloco& bloco) {
  if (bloco.SecaoTitulos > 0) Titulos.Encerrar();
  report_.ImprimirSeCouber(secoes_.Fecho);
}

void TBlocos::ImprimirTitulo(std::string_view texto) const {
  report_.RepParam(secoes_.ValorTitulo, texto);
  report_.ImprimirComSeguinte(secoes_.Titulo);
}

void TBlocos::ImprimirLinhaEmBranco() const { report_.ImprimirSeCouber(secoes_.Espaco); }

void TBlocos::VerificarMedida() const {
  if (secoes_.Medida > 0) report_.QuebrarSeNaoCouber({{secoes_.Medida}});
}

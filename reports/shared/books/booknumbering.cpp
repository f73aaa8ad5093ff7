/*
 * Gives each page of a legal book its book and sheet number and prints the terms at both ends of
 * the book. IniciarPassagem comes first, because the other steps use the controle_ that it sets;
 * IniciarLivro then names the book, and pages are numbered and finished in turn. Whether a term is
 * due depends on aberto_, which the first numbered page sets and Encerrar clears.
 */
#include "reports/shared/books/booknumbering.h"

TNumeracaoLivro::TNumeracaoLivro(const TnrwBaseDll& livro, std::string_view modulo_termo) : livro_(livro) {
  if (modulo_termo.empty()) return;
  try {
    termo_.emplace(modulo_termo);
  } catch (const Exception& erro) {
    ShowMessage(erro.what());  // the book prints without terms
  }
}

// Only a plain pointer is kept here, so the result must be held until the pass is over. The
// counted sheets are left alone for the drawing pass.
std::shared_ptr<TnDMControleLivro> TNumeracaoLivro::IniciarPassagem() {
  auto controle = CriarControleLivro();
  controle_ = controle.get();
  aberto_ = false;
  return controle;
}

void TNumeracaoLivro::IniciarLivro(const TLivro& livro) {
  // The book before must be closed by now: its closing term reads dados_, and while aberto_ is set
  // the new book gets no opening term.
  dados_ = livro;
  controle_->SetChave(livro.Tipo, livro.Empresa, livro.Estab);
  controle_->SetLivroPorMes(livro.PorMes);
  paginas_ = 0;
}

void TNumeracaoLivro::NumerarPagina(TDateTime periodo_final) {
  // Where only every other page is numbered, the second one is the back of a sheet.
  const bool numerada = controle_->GetImpressaoTodasPaginas() || paginas_ % 2 == 0;
  if (numerada) {
    atual_ = controle_->PegarLivroFolha(periodo_final);
    // The term comes after the number is taken, as it states the book, and before SetPageNo, so
    // that the page carries its own sheet number.
    if (termo_ && !aberto_) {
      const auto contada = folhas_contadas_.find({dados_.Empresa, dados_.Estab, atual_.Livro});
      ImprimirTermo(TTermo::Abertura, atual_.Livro, contada == folhas_contadas_.end() ? 0 : contada->second);
    }
    aberto_ = true;
    livro_.Relatorio().SetPageNo(atual_.Folha);
  }
  livro_.RepParam("pNumLivro", numerada ? Format("Livro: %.4d", {atual_.Livro}) : "");
  livro_.RepParam("pNumFolha", numerada ? controle_->RotuloFolha() + Format(": %.4d", {atual_.Folha}) : "");
  ++paginas_;
}

void TNumeracaoLivro::FinalizarPagina() {
  if (termo_ && !reservado_ && atual_.Folha == controle_->UltimaFolha()) Encerrar();
}

void TNumeracaoLivro::Encerrar() {
  if (!aberto_) return;
  aberto_ = false;
  if (!termo_) return;
  // One sheet is added for the closing term itself: last sheet 99 gives 100.
  const int folhas = atual_.Folha + 1;
  if (!livro_.IsDrawNormal()) folhas_contadas_[{dados_.Empresa, dados_.Estab, atual_.Livro}] = folhas;
  ImprimirTermo(TTermo::Encerramento, atual_.Livro, folhas);
  // The page after a closing term is a front again, and so gets a number.
  paginas_ = 0;
}

void TNumeracaoLivro::Quebrar() {
  Encerrar();
  controle_->QuebrarLivro();
}

bool TNumeracaoLivro::FaltaVerso() const {
  // Behind a full book comes its closing term, not one more numbered page.
  const bool cheio = controle_->GetImpressaoTodasPaginas() && atual_.Folha == controle_->UltimaFolha();
  // Where only fronts are numbered, a full book can still have its back filled, since that takes
  // no further number.
  return controle_->GetFrenteVerso() && paginas_ % 2 == 1 && !cheio;
}

void TNumeracaoLivro::ReiniciarContagem() {
  // With terms the count runs on through the periods, so fronts and backs keep alternating.
  if (!termo_) paginas_ = 0;
}

void TNumeracaoLivro::ImprimirTermo(TTermo termo, int livro, int folhas) {
  TnDMReport& modulo = *termo_;
  const std::pair<const char*, Variant> valores[] = {
      {"pTermo", static_cast<int>(termo)}, {"pTipoLivro", dados_.Tipo},       {"pNumeroLivro", livro},
      {"pNumeroFolha", folhas},            {"pDataInicial", dados_.Inicio},   {"pDataFinal", dados_.Fim},
      {"pCodigoEmpresa", dados_.Empresa},  {"pCodigoEstab", dados_.Estab}};
  // The module takes its values as text, and all of them must be set before RepInterno prints it.
  for (const auto& [nome, valor] : valores) modulo.Parametros().SetValues(nome, valor.AsString());
  for (const auto nome : {"pAssinCont", "pCodigoCont", "pAssinSocio", "pDataEncExercSocial"})
    modulo.Parametros().SetValues(nome, livro_.RepParam(nome));
  livro_.Relatorio().RepInterno(modulo);
}

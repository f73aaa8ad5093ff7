/*
 * Numbers the pages of a legal book and prints its opening and closing terms. A pass starts with
 * IniciarPassagem, then IniciarLivro for each book; NumerarPagina and FinalizarPagina follow page
 * by page, and Encerrar closes what is open. Page calls go through paginas_do_livro_, which is
 * this object or the composite book around it. The sheet counts in folhas_contadas_ outlive the
 * pass, since the drawing pass needs what the counting pass found.
 */
#include "reports/shared/booknumbering.h"

// Keeps references to the report and to periodo_final, so both must outlive this object. If the
// module can't be loaded, termo_ stays empty and the book is treated as one without terms.
TNumeracaoLivro::TNumeracaoLivro(const TnrwBaseDll& livro, const TDateTime& periodo_final, std::string_view modulo_termo)
    : livro_(livro), periodo_final_(periodo_final) {
  if (modulo_termo.empty()) return;
  try {
    termo_.emplace(modulo_termo);
  } catch (const Exception& erro) {
    ShowMessage(erro.what());  // the book prints without terms
  }
}

std::shared_ptr<TnDMControleLivro> TNumeracaoLivro::IniciarPassagem() {
  auto controle = CriarControleLivro();
  controle_ = controle.get();
  // The first to find no pages registered puts itself there; a register that finds some already
  // leaves its numbering to them.
  if (!controle->Paginas()) controle->SetPaginas(this);
  paginas_do_livro_ = controle->Paginas();
  aberto_ = reservado_ = false;
  deixados_.clear();
  return controle;
}

void TNumeracaoLivro::IniciarLivro(const TLivro& livro) {
  if (Embutido()) return;
  // Must come before dados_ is replaced, as the old company and establishment are the key. Going
  // from establishment 1 to 2 and back takes up book 1 at its last sheet, without a second opening
  // term.
  if (aberto_) deixados_[{dados_.Empresa, dados_.Estab}] = atual_;
  dados_ = livro;
  const auto deixado = deixados_.extract({livro.Empresa, livro.Estab});
  aberto_ = numerou_ = !deixado.empty();
  if (aberto_) atual_ = deixado.mapped();
  controle_->SetChave(livro.Tipo, livro.Empresa, livro.Estab, livro.Anexo);
  controle_->SetLivroPorMes(livro.PorMes);
  paginas_ = 0;
}

void TNumeracaoLivro::NumerarPagina(const TnrwBaseDll& relatorio) {
  // Where only every other page is numbered, the second one is the back of a sheet.
  const bool numerada = controle_->GetImpressaoTodasPaginas() || paginas_ % 2 == 0;
  if (numerada) {
    // Asked for on numbered pages only, so the back of a sheet still has the numbers of its front
    // in atual_.
    atual_ = controle_->PegarLivroFolha(periodo_final_);
    if (termo_ && !aberto_) {
      const auto contada = folhas_contadas_.find({dados_.Empresa, dados_.Estab, atual_.Livro});
      // The counting pass has no count yet and states 0 sheets; the drawing pass finds the count
      // under the same key.
      ImprimirTermo(relatorio, TTermo::Abertura, atual_.Livro, contada == folhas_contadas_.end() ? 0 : contada->second);
    }
    aberto_ = numerou_ = true;
    relatorio.Relatorio().SetPageNo(atual_.Folha);
  }
  const bool mostra = numerada || dados_.VersoNumerado;
  relatorio.RepParam("pNumLivro", mostra ? Format("Livro: %.4d", {atual_.Livro}) : "");
  relatorio.RepParam("pNumFolha", mostra ? controle_->RotuloFolha() + Format(": %.4d", {atual_.Folha}) : "");
  ++paginas_;
}

void TNumeracaoLivro::FinalizarPagina(const TnrwBaseDll& relatorio) {
  if (termo_ && !reservado_ && atual_.Folha == controle_->UltimaFolha()) Encerrar(relatorio);
}

void TNumeracaoLivro::Encerrar() {
  if (!Embutido()) Encerrar(livro_);
}

void TNumeracaoLivro::Encerrar(const TnrwBaseDll& relatorio) {
  if (!aberto_) return;
  // Cleared first, so a further call prints no second closing term.
  aberto_ = false;
  if (!termo_) return;
  // The closing term counts as one more sheet: after a last page on sheet 49 it states 50.
  const int folhas = atual_.Folha + 1;
  if (!livro_.IsDrawNormal()) folhas_contadas_[{dados_.Empresa, dados_.Estab, atual_.Livro}] = folhas;
  ImprimirTermo(relatorio, TTermo::Encerramento, atual_.Livro, folhas);
  paginas_ = 0;
}

bool TNumeracaoLivro::ComecaLivro(TDateTime periodo_anterior, TDateTime periodo_final) {
  if (Embutido()) return false;
  // The question is put as if months could begin a book, whatever the book's own setting, which is
  // put back right after.
  controle_->SetLivroPorMes(true);
  const bool comeca = controle_->ComecaLivro(periodo_anterior, periodo_final);
  controle_->SetLivroPorMes(dados_.PorMes);
  return comeca;
}

void TNumeracaoLivro::Quebrar() {
  // The old book must close while atual_ still holds its number.
  Encerrar();
  controle_->QuebrarLivro();
}

bool TNumeracaoLivro::FaltaVerso() const {
  // Behind a full book comes its closing term, not one more numbered page.
  const bool cheio = controle_->GetImpressaoTodasPaginas() && atual_.Folha == controle_->UltimaFolha();
  // An odd count means that the last page was a front: after 3 pages the second sheet has an empty
  // back.
  return controle_->GetFrenteVerso() && paginas_ % 2 == 1 && !cheio;
}

void TNumeracaoLivro::CompletarVerso(const std::function<void()>& preencher) {
  if (!paginas_do_livro_->FaltaVerso()) return;
  // Reserved before the page ends, because ending it can lead to FinalizarPagina, which would put
  // the closing term on this back.
  paginas_do_livro_->SetReservado(true);
  livro_.RepEndOfPage(true);
  preencher();
  paginas_do_livro_->SetReservado(false);
}

void TNumeracaoLivro::ReiniciarContagem() {
  if (!termo_) paginas_ = 0;
}

// A term prints among the pages of the report that is at work, and tells what the book says.
void TNumeracaoLivro::ImprimirTermo(const TnrwBaseDll& relatorio, TTermo termo, int livro, int folhas) {
  // Needs termo_ to be set; both callers check it. The signature values come from livro_, while
  // the term prints through relatorio, which may be a register inside the composite book.
  TnDMReport& modulo = *termo_;
  const std::pair<const char*, Variant> valores[] = {{"pTermo", static_cast<int>(termo)},
                                                     {"pTipoLivro", dados_.Tipo},
                                                     {"pNumeroLivro", livro},
                                                     {"pNumeroFolha", folhas},
                                                     {"pDataInicial", dados_.Inicio},
                                                     {"pDataFinal", dados_.Fim},
                                                     {"pCodigoEmpresa", dados_.Empresa},
                                                     {"pCodigoEstab", dados_.Estab}};
  for (const auto& [nome, valor] : valores) modulo.Parametros().SetValues(nome, valor.AsString());
  for (const auto nome : {"pAssinCont", "pCodigoCont", "pAssinSocio", "pDataEncExercSocial", "pModeloP1A"})
    modulo.Parametros().SetValues(nome, livro_.RepParam(nome));
  relatorio.Relatorio().RepInterno(modulo);
}

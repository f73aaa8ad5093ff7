#include "platform/printengine/report.h"

#include <algorithm>
#include <cstdint>
#include <utility>

#include "platform/appcore/host.h"
#include "platform/appcore/modules.h"
#include "platform/printengine/print.h"

TPrintOutput::~TPrintOutput() = default;
TnrwReport::~TnrwReport() = default;

void TnrwReport::ImprimirSeCouber(int section) {
  if (section <= 0) return;
  // Under a title it belongs to what the title waits for, on whichever page.
  if (!waiting_.empty()) {
    if (ImprimirComSeguinte(section) > 0) waiting_.back().dispensable = true;
  } else if (!FimPaginaPendente() && CanPrintSection(section)) {
    RepPrintSection(section);
  }
}

bool TnrwReport::QuebrarSeNaoCouber(std::initializer_list<TVezes> next, int closing) {
  if (state_ != State::Open || CanPrintSection(next)) return false;
  if (!waiting_.empty() && position_ <= header_end_) return false;
  std::vector<TWaiting> waiting = std::exchange(waiting_, {});
  if (closing > 0) {
    // What has been written is given to the next section, not to this one.
    const TnpqPowerParam::TMoment now = GetParams().TakeMoment();
    ImprimirSeCouber(closing);
    GetParams().Restore(now, now);
  }
  ClosePage();
  waiting_ = std::move(waiting);
  return true;
}

int TnrwReport::Height(int section) {
  const TLayoutSection& of = GetSections(section);
  // Reports fill a page for as long as a section fits, which would not end.
  if (of.height < 1) throw Exception("A seção " + IntToStr(section) + " não tem altura");
  constexpr int kHighest = 100'000;  // far above any page, and no sum of heights overflows
  if (of.height > kHighest) throw Exception("A seção " + IntToStr(section) + " é alta demais");
  return of.visible ? of.height : 0;
}

namespace {

// Counts itself for as long as it lives.
struct TInside {
  int& depth;
  explicit TInside(int& of) : depth(of) { ++depth; }
  TInside(const TInside&) = delete;
  TInside& operator=(const TInside&) = delete;
  ~TInside() { --depth; }
};

}  // namespace

int TnrwReport::ImprimirComSeguinte(int section) {
  // What a handler prints stands above its section, which is about to be drawn.
  if (opening_ > 0 || preparing_ > 0 || !GetSections(section).visible) {
    RepPrintSection(section);
    return 0;
  }
  waiting_.push_back({section, GetParams().TakeMoment()});
  return released_ + static_cast<int>(waiting_.size());
}

void TnrwReport::ImprimirPendentes() {
  if (!waiting_.empty()) Release(0);
}

// Prints what waits, each section with the values of its moment. `next` is the section that they wait for.
void TnrwReport::Release(int next) {
  // Blank lines at the end need no room unless something stands below them.
  std::size_t together = waiting_.size();
  while (next == 0 && together > 0 && waiting_[together - 1].dispensable) --together;
  int needed = position_ + (next > 0 ? Height(next) : 0);
  for (std::size_t i = 0; i < together; ++i) needed += Height(waiting_[i].section);
  const std::vector<TWaiting> sections = std::exchange(waiting_, {});
  const TnpqPowerParam::TMoment now = GetParams().TakeMoment();
  const TnpqPowerParam::TMoment* shown = &now;
  for (const TWaiting& waiting : sections) {
    GetParams().Restore(*shown, waiting.values);
    shown = &waiting.values;
    if (&waiting == &sections.front() && state_ == State::Open && needed > layout_.page_height && position_ > header_end_) ClosePage();
    if (!waiting.dispensable || CanPrintSection(waiting.section)) Print(waiting.section);
    ++released_;
  }
  GetParams().Restore(*shown, now);
}

void TnrwReport::RepPrintSection(int section) {
  if (!GetSections(section).visible) {
    constexpr int kPatience = 1'000'000;
    if (++hidden_ == kPatience) throw Exception("A página não se enche com a seção " + IntToStr(section) + ", que está oculta");
    return;
  }
  if (!waiting_.empty()) Release(section);
  Print(section);
}

void TnrwReport::Print(int section) {
  ReadyPage(section);
  const int ready = position_;
  {
    const TInside preparing(preparing_);
    OnBeforeSection(section);
  }
  // The handler may have printed, or closed the page.
  if (state_ == State::Closed || position_ != ready) ReadyPage(section);
  Draw(section);
  OnAfterSection(section);
}

// Brings the section to a page that takes it. A section higher than a page prints on a fresh one.
void TnrwReport::ReadyPage(int section) {
  if (state_ == State::Open && position_ + Height(section) > layout_.page_height) ClosePage();
  constexpr int kPatience = 1000;
  for (int pages = 0; state_ == State::Closed; ++pages) {
    if (pages == kPatience) throw Exception("Os eventos do relatório encerram cada página que se abre");
    OpenPage();
  }
}

void TnrwReport::OpenPage() {
  constexpr int kDeepest = 50;
  if (opening_ == kDeepest) throw Exception("O que os eventos do cabeçalho imprimem não cabe numa página");
  const TInside opening(opening_);
  const int previous_page = page_++;
  state_ = State::Opening;
  position_ = 0;
  hidden_ = 0;
  header_printed_ = false;
  try {
    OnBeforeSection(1);
    open_page_ = page_;
    Draw(1);
  } catch (...) {
    state_ = State::Closed;
    page_ = previous_page;
    throw;
  }
  header_printed_ = true;
  state_ = State::Open;
  OnAfterSection(1);
  header_end_ = position_;
}

void TnrwReport::ClosePage() {
  if (state_ != State::Open) return;
  state_ = State::Closed;
  header_printed_ = false;
  if (draws_) output_.EndOfPage(*this, open_page_);
  if (in_after_page_ > 0) return;
  const TInside inside(in_after_page_);
  OnAfterPage();
}

void TnrwReport::Draw(int section) {
  position_ += Height(section);
  StripeSection(section);
  if (draws_) output_.Section(*this, section);
}

bool TnrwReport::CanPrintSection(std::initializer_list<TVezes> sections) {
  std::int64_t needed = state_ == State::Closed ? Height(1) : position_;
  for (const TWaiting& waiting : waiting_) needed += Height(waiting.section);
  for (const auto& [section, times] : sections) needed += std::int64_t{Height(section)} * times;
  return needed <= layout_.page_height;
}

// The settings stand among the print's texts too, so that a form shows them like a moved label.
void TnrwReport::SetPagina(const TPagina& pagina) {
  layout_.landscape = pagina.Paisagem;
  layout_.paper_width = pagina.Largura;
  layout_.paper_height = pagina.Altura;
  GetParams().Param("Pagina.Paisagem").SetAsBoolean(pagina.Paisagem);
  GetParams().Param("Pagina.Largura").SetAsFloat(pagina.Largura);
  GetParams().Param("Pagina.Altura").SetAsFloat(pagina.Altura);
}

int TnrwReport::GetObjectNameIndex(std::string_view name) const {
  const auto found = std::find_if(layout_.objects.begin(), layout_.objects.end(), [&](const auto& object) { return SameText(object.name, name); });
  return found == layout_.objects.end() ? -1 : static_cast<int>(found - layout_.objects.begin());
}

void TnrwReport::SetSectionBold(int section, bool bold) {
  for (const auto& object : layout_.objects)
    if (object.section == section && object.kind != TObjectKind::Shape) LabelByName(object.name).SetBold(bold);
}

std::string TnrwReport::AvaliarTexto(std::string_view name, const TStrings& arguments) const {
  const auto found = std::find_if(layout_.texts.begin(), layout_.texts.end(), [&](const auto& text) { return SameText(text.first, name); });
  std::string result = found == layout_.texts.end() ? "" : found->second;
  for (std::size_t i = 0; i < arguments.size(); ++i) result = StringReplace(result, "%" + std::to_string(i) + ":s", arguments[i]);
  return result;
}

TStrings TnrwReport::WrapText(const TStrings& lines, const TnpqLabel& label) {
  const int width = std::max(label.Width(), 1);
  TStrings result;
  for (const std::string& line : lines) {
    std::string_view rest = line;
    for (std::string start; Length(start = Copy(rest, 1, width + 1)) > width;) {
      // The last blank that still lies on the line, or right behind it, ends it.
      const auto blank = start.rfind(' ');
      const bool at_blank = blank != std::string::npos && blank > 0;
      const std::string taken = at_blank ? start.substr(0, blank) : Copy(start, 1, width);
      result.push_back(TrimRight(taken));
      rest.remove_prefix(taken.size() + (at_blank ? 1 : 0));
    }
    result.emplace_back(rest);
  }
  return result;
}

bool TnrwReport::CSLShowProgress(int done, int total) {
  const bool cancels = HostServices().Progress(done, total);
  if (cancels) SetPrintCancelled(true);
  return cancels;
}

void TnrwReport::ExibirProgresso(const std::string& passo) { HostServices().ProgressStep(passo); }

void TnrwReport::MsgConfigurar(const TStrings&) {}

void TnrwReport::StartPass(bool draws) {
  draws_ = draws;
  state_ = State::Closed;
  header_printed_ = false;
  page_ = 0;
  position_ = 0;
  released_ += static_cast<int>(waiting_.size());  // what a broken-off print has left
  waiting_.clear();
  hidden_ = 0;
  stripe_ = false;
}

// A page that the after-page handler leaves open ends too, and calls it no more: it could open another each time.
void TnrwReport::EndPass() {
  RepEndOfPage(true);
  const TScopedSilence no_more(OnAfterPage);
  RepEndOfPage(true);
}

void TnrwReport::SetStripes(std::vector<int> striped, std::vector<int> switching) {
  striped_ = std::move(striped);
  switching_ = std::move(switching);
}

void TnrwReport::StripeSection(int section) {
  const auto among = [section](const std::vector<int>& list) { return std::find(list.begin(), list.end(), section) != list.end(); };
  if (among(switching_)) stripe_ = !stripe_;
  if (among(striped_)) GetParams().Param("Zebrado").SetAsBoolean(stripe_);
}

bool TnrwReport::ZebrarSection(bool cor) {
  GetParams().Param("Zebrado").SetAsBoolean(cor);
  return !cor;
}

void TnrwReport::RepInterno(TnDMReport& module) {
  EndPass();
  TnrwReport inner(output_);
  HostServices().SetLayout(module.ClassName(), inner);
  inner.GetParams().SetValues("ReportFor", ContainsText(module.ClassName(), "Graphic") ? "1" : "2");
  if (ContainsText(module.ClassName(), "Landscape")) inner.layout_.landscape = true;
  inner.GetParams().AssignValues(module.Parametros());
  inner.GetParams().TakeChanges();
  // The module prints the establishment that its parameters name.
  inner.selecao_ = CloneCDS(selecao_);
  if (selecao_.FindField("CodigoEmpresa").IsBound() && selecao_.FindField("CodigoEstab").IsBound()) {
    const auto code = [&](std::string_view name) { return IntToStr(StrToIntDef(module.Parametros().GetValues(name), 0)); };
    inner.selecao_.SetFilter("CodigoEmpresa = " + code("pCodigoEmpresa") + " and CodigoEstab = " + code("pCodigoEstab"));
  }
  if (draws_) output_.StartModule(module);
  PrintOnce(HostServices().ReportClass(module.ClassName()), inner, draws_);
  if (draws_) output_.EndModule();
  for (const TMensagem& mensagem : inner.mensagens_)
    if (std::find(mensagens_.begin(), mensagens_.end(), mensagem) == mensagens_.end()) mensagens_.push_back(mensagem);
}

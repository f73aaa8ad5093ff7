// The report object: parameters and values, the page model, events and messages of one print.
//
// A page is closed or open, and closed at the start. The next section opens it: the before-section
// handler for section 1, section 1, its after-section handler, then the section asked for. Handlers may
// print sections and end pages themselves.
#pragma once

#include <functional>
#include <initializer_list>
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/datalayer/dataset.h"
#include "platform/parameters/params.h"
#include "platform/printengine/layout.h"
#include "platform/rtl/object.h"

class TnDMReport;
class TnrwReport;

enum class TnTipoMensagem { Aviso = 0, Advertencia = 1 };

struct TMensagem {
  TnTipoMensagem tipo;
  std::string texto;
  bool operator==(const TMensagem&) const = default;
};

// Where a print goes. Sections of the counting pass don't reach it.
class TPrintOutput {
 public:
  virtual ~TPrintOutput();
  virtual void Section(TnrwReport& report, int section) = 0;
  virtual void EndOfPage(TnrwReport& report, int page) = 0;
  // An embedded module starts, and has ended, on pages of its own.
  virtual void StartModule(const TnDMReport& module) = 0;
  virtual void EndModule() = 0;
};

// Sections that are to fit together: a section, and how many times it will print.
struct TVezes {
  int secao;
  int vezes = 1;
};

// An event of the report. All handlers that are hooked into it run, the oldest first.
template <class... TArguments>
class TEventSlot {
 public:
  using THandler = std::function<void(TArguments...)>;

  explicit operator bool() const { return !handlers_.empty(); }
  void operator()(TArguments... arguments) const {
    if (silenced_) return;
    // A handler may unhook itself or others, which then don't run any more.
    const std::vector<std::weak_ptr<THandler>> hooked(handlers_.begin(), handlers_.end());
    for (const std::weak_ptr<THandler>& one : hooked)
      if (const std::shared_ptr<THandler> handler = one.lock()) (*handler)(arguments...);
  }

 private:
  template <class TSlot>
  friend class TScopedEvent;
  template <class TSlot>
  friend class TScopedSilence;
  std::list<std::shared_ptr<THandler>> handlers_;
  bool silenced_ = false;
};

// Hooks a handler into an event for as long as it lives.
template <class TSlot>
class TScopedEvent {
 public:
  TScopedEvent(TSlot& slot, typename TSlot::THandler handler)
      : slot_(slot), place_(slot.handlers_.insert(slot.handlers_.end(), std::make_shared<typename TSlot::THandler>(std::move(handler)))) {}
  TScopedEvent(const TScopedEvent&) = delete;
  TScopedEvent& operator=(const TScopedEvent&) = delete;
  ~TScopedEvent() { slot_.handlers_.erase(place_); }

 private:
  TSlot& slot_;
  typename decltype(TSlot::handlers_)::iterator place_;
};
template <class TSlot, class THandler>
TScopedEvent(TSlot&, THandler) -> TScopedEvent<TSlot>;

// Runs no handler of an event for as long as it lives.
template <class TSlot>
class TScopedSilence {
 public:
  explicit TScopedSilence(TSlot& slot) : slot_(slot), before_(std::exchange(slot.silenced_, true)) {}
  TScopedSilence(const TScopedSilence&) = delete;
  TScopedSilence& operator=(const TScopedSilence&) = delete;
  ~TScopedSilence() { slot_.silenced_ = before_; }

 private:
  TSlot& slot_;
  bool before_;
};

class TnpqPowerQuery : public TObject {
 public:
  TnpqPowerParam& GetParams() { return params_; }
  // The number of the present page; 0 makes the next page 1.
  void SetPageNo(int page) { page_ = page; }
  int PageNo() const { return page_; }

 private:
  TnpqPowerParam params_;

 protected:
  int page_ = 0;
};

class TnrwReport : public TnpqPowerQuery {
 public:
  using TSectionEvent = TEventSlot<int>;  // tells the section
  using TEvent = TEventSlot<>;

  explicit TnrwReport(TPrintOutput& output) : output_(output) {}
  ~TnrwReport() override;

  TnClientDataSet& DataSetSelecao() { return selecao_; }
  TnrwLayout& Layout() { return layout_; }

  // Hook handlers into these with TScopedEvent.
  TEvent OnBeforeReport, OnAfterPage, OnPageSetup;
  TSectionEvent OnBeforeSection, OnAfterSection;

  // Prints a section with the values as they stand when it is drawn.
  void RepPrintSection(int section);
  // Prints a section that belongs to the next one: a title, a heading, all lines of an item but its last. It waits with the
  // values as they stand until a further section prints, and they begin the next page together where they don't fit on
  // this one. So nobody has to make room for the lines under a title. What nothing follows prints before the page ends.
  // Its handlers, and those of a page that it begins, run only then, and see the values of the title's moment: a handler
  // that reads a member of the report finds it as it is by then. An ImprimirSeCouber behind it waits along with it.
  // The result tells AindaEspera which section is meant.
  int ImprimirComSeguinte(int section);
  bool AindaEspera(int waiting) const { return waiting > released_; }
  // Prints what still waits, though nothing follows it.
  void ImprimirPendentes();
  // Whether the sections still fit on this page; on a closed page, whether they fit on a fresh one.
  bool CanPrintSection(int section) { return CanPrintSection({{section}}); }
  bool CanPrintSection(std::initializer_list<TVezes> sections);

  // Closes an open page at once and runs the after-page handler, never from inside itself. On a closed
  // page nothing happens.
  void RepEndOfPage(bool end) {
    if (!end) return;
    ImprimirPendentes();
    ClosePage();
  }
  // Prints a section where a page is open and still takes it: it never turns the page. 0 stands for none.
  void ImprimirSeCouber(int section);
  // Makes room for what prints next: where these sections no longer fit on the open page, it ends, below the closing
  // section if there is one, and titles that wait go on to the next. Tells whether it did, so that a block can go on
  // under a title.
  bool QuebrarSeNaoCouber(std::initializer_list<TVezes> next, int closing = 0);
  // True while no page is open, and no title waits to begin one.
  bool FimPaginaPendente() const { return state_ == State::Closed && waiting_.empty(); }
  // True until section 1 of the page has printed.
  bool InicioPaginaPendente() const { return !header_printed_; }
  // True while the page header prints, its handlers included.
  bool IndicadorPagina() const { return opening_ > 0; }

  bool Paisagem() const { return layout_.landscape; }
  // Orientation and paper, in inches. An OnPageSetup handler may change them.
  struct TPagina {
    bool Paisagem;
    double Largura, Altura;
  };
  TPagina Pagina() const { return {layout_.landscape, layout_.paper_width, layout_.paper_height}; }
  void SetPagina(const TPagina& pagina);
  // A setting of the host's text printer that books make on each page header.
  void SetValorModoTexto(int value) { GetParams().Param("ValorModoTexto").SetAsInteger(value); }

  // Labels, shapes and sections are made on demand; the questions answer from the layout alone.
  TnpqLabel LabelByName(std::string_view name) { return {GetParams(), name}; }
  TnpqLabel ShapeByName(std::string_view name) { return {GetParams(), name}; }
  void SetObjCaption(std::string_view name, std::string_view caption) { GetParams().SetValues(name, caption); }
  bool ObjectNameExists(std::string_view name) const { return GetObjectNameIndex(name) >= 0; }
  int GetObjectNameIndex(std::string_view name) const;
  int GetObjectCount() const { return static_cast<int>(layout_.objects.size()); }
  const TLayoutObject& GetObjects(int index) const { return layout_.objects.at(static_cast<std::size_t>(index)); }
  TLayoutSection& GetSections(int section) { return layout_.sections[section]; }
  // Sets the labels and memos of a section bold, or plain.
  void SetSectionBold(int section, bool bold);
  // The layout's named text with the arguments in the places %0:s, %1:s and so on.
  std::string AvaliarTexto(std::string_view name, const TStrings& arguments) const;

  // Breaks the lines at blanks so that each fits the label's width. No text gives no line.
  static TStrings WrapText(const TStrings& lines, const TnpqLabel& label);

  // Shows progress; true when the user has cancelled. The second form tells how far a walk over the rows has come.
  bool CSLShowProgress(int done, int total);
  bool CSLShowProgress(const TnClientDataSet& rows) { return CSLShowProgress(rows.RecNo(), rows.RecordCount()); }
  // Shows the step at work beside it; an empty text ends that.
  void ExibirProgresso(const std::string& passo);
  // The message list shown after the print. Configuring it again keeps its entries.
  void MsgConfigurar(const TStrings& titles);
  void MsgMensagem(TnTipoMensagem tipo, std::string_view texto) { mensagens_.push_back({tipo, std::string(texto)}); }
  const std::vector<TMensagem>& Mensagens() const { return mensagens_; }

  // False while a two-pass print only counts its pages.
  bool IsDrawNormal() const { return draws_; }

  // Prints a report module on pages of its own and leaves the last one closed. This report's handlers
  // don't run for them; the module's messages join this report's, each once.
  void RepInterno(TnDMReport& module);

  // For the engine: applies the page settings, once the form's events are hooked and when a parameter changes.
  void ConfigurarPagina() { OnPageSetup(); }
  // For the engine: starts a pass with closed pages, and leaves none open behind it.
  void StartPass(bool draws);
  void EndPass();
  // The sections whose background alternates, and those that switch its colour.
  void SetStripes(std::vector<int> striped, std::vector<int> switching);
  void StripeSection(int section);
  // Prints the following sections on the background of this colour, and returns the other one.
  bool ZebrarSection(bool cor);

 private:
  enum class State { Closed, Opening, Open };
  struct TWaiting {
    int section;
    TnpqPowerParam::TMoment values;
    bool dispensable = false;  // a blank line or a rule, which never begins a page
  };

  void Print(int section);
  void Release(int next);
  void OpenPage();
  void ClosePage();
  void ReadyPage(int section);
  void Draw(int section);
  int Height(int section);

  TPrintOutput& output_;
  TnClientDataSet selecao_;
  TnrwLayout layout_;
  std::vector<TMensagem> mensagens_;
  std::vector<int> striped_, switching_;
  State state_ = State::Closed;
  int open_page_ = 0;   // the number that the open page shows
  int position_ = 0;    // lines printed on the present page
  int header_end_ = 0;  // the position behind the header of the page and what its handlers have printed
  std::vector<TWaiting> waiting_;
  int released_ = 0;  // how many sections have waited and printed
  int hidden_ = 0;    // how often a hidden section was to print since the last page opened
  bool header_printed_ = false;
  int opening_ = 0, in_after_page_ = 0, preparing_ = 0;  // how deep the engine is in these, and in before-section handlers
  bool draws_ = true;
  bool stripe_ = false;
};

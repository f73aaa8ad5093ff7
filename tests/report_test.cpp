// The page model: when pages open and close, and which handlers run then.
#include <gtest/gtest.h>

#include "frame/nrwBaseDllReg.h"
#include "platform/printengine/header.h"
#include "platform/printengine/print.h"

namespace {

// A report prints here into a log, so that a whole print reads as one string: each section leaves
// its number and each ended page a slash and the page number, as in "1 9 /1 ". The fixture gives
// every test its own log and report. The tests hook handlers to the events of the report, call its
// print methods and compare the string. Section 1, the header, appears without being asked for:
// the first section on a closed page opens the page and brings the header along. Scoped hooks
// leave the event when their block ends, so their place in a test decides which calls they see.
struct TLog : TPrintOutput {
  std::string text;
  void Section(TnrwReport&, int section) override { text += std::to_string(section) + " "; }
  // The slash keeps the end of page 1 apart from a printed section 1.
  void EndOfPage(TnrwReport&, int page) override { text += "/" + std::to_string(page) + " "; }
  void StartModule(const TnDMReport&) override {}
  void EndModule() override {}
};

class PageTest : public testing::Test {
 protected:
  TLog log;
  // Members are built in the order of their declaration, so the log has to stand above the report
  // that is given it.
  TnrwReport report{log};
};

}  // namespace

TEST_F(PageTest, EndingAClosedPageDoesNothing) {
  // True means that no page is open. That holds before the first section as well as behind the end
  // of a page.
  EXPECT_TRUE(report.FimPaginaPendente());
  report.RepEndOfPage(true);
  report.RepPrintSection(9);
  EXPECT_FALSE(report.FimPaginaPendente());
  report.RepEndOfPage(true);
  // The page was closed by the call before, so neither this one nor EndPass may log a second "/1 "
  // or open an empty page.
  report.RepEndOfPage(true);
  report.EndPass();
  EXPECT_EQ(log.text, "1 9 /1 ");
}

TEST_F(PageTest, HandlersPrintAroundTheHeader) {
  const TScopedEvent before(report.OnBeforeSection, [&](int section) {
    if (section == 1) {
      // While the handler before the header runs, the beginning of the page is still pending. It
      // is settled once the header is out.
      EXPECT_TRUE(report.InicioPaginaPendente());
      report.GetParams().SetValues("pFolha", "2");
    }
  });
  const TScopedEvent after(report.OnAfterSection, [&](int section) {
    // The handler also runs for the section 8 that it prints itself, and the test for section 1
    // ends that chain. The 8 comes before the 9 whose printing opened the page.
    if (section == 1) report.RepPrintSection(8);
  });
  report.RepPrintSection(9);
  EXPECT_FALSE(report.InicioPaginaPendente());
  EXPECT_EQ(log.text, "1 8 9 ");
}

TEST_F(PageTest, AfterPageRunsInsideTheCallAndNotInsideItself) {
  int runs = 0;
  // The handler runs inside the first RepEndOfPage, when page 1 is already closed, so its section
  // 20 opens page 2. Its own RepEndOfPage closes that page without calling the handler again,
  // which leaves runs at 1, and the 10 then opens page 3.
  const TScopedEvent after(report.OnAfterPage, [&] {
    ++runs;
    EXPECT_TRUE(report.FimPaginaPendente());
    report.RepPrintSection(20);
    report.RepEndOfPage(true);
  });
  report.RepPrintSection(9);
  report.RepEndOfPage(true);
  EXPECT_EQ(runs, 1);
  report.RepPrintSection(10);
  EXPECT_EQ(log.text, "1 9 /1 1 20 /2 1 10 ");
}

TEST_F(PageTest, APageClosedBeforeASectionTakesItToTheNext) {
  // When this handler runs for section 11, page 1 is open with its header. The 13 still goes
  // there, then the page is closed, and the waiting 11 must open page 2 with a new header. The
  // handler isn't run for the 11 a second time, or another 13 would show.
  const TScopedEvent before(report.OnBeforeSection, [&](int section) {
    if (section != 11) return;
    report.RepPrintSection(13);
    report.RepEndOfPage(true);
  });
  report.RepPrintSection(11);
  EXPECT_EQ(log.text, "1 13 /1 1 11 ");
}

TEST_F(PageTest, SectionsThatDoNotFitTurnThePage) {
  report.Layout().page_height = 5;
  report.GetSections(9).height = 2;
  report.GetSections(30).height = 40;
  EXPECT_TRUE(report.CanPrintSection({{9, 2}}));  // a fresh page, under its header
  // Each entry is a section and how often it is to come. The header takes 1 and two sections of
  // height 2 take 4, which fills the 5 exactly, so one section 8 more is too much.
  EXPECT_FALSE(report.CanPrintSection({{9, 2}, {8}}));
  // The first two fill page 1 with 1 + 2 + 2, and the third turns the page by itself. Page 2 then
  // has 3 of 5 in use: room for one more section 9, not for two.
  for (int i = 0; i < 3; ++i) report.RepPrintSection(9);
  EXPECT_TRUE(report.CanPrintSection(9));
  EXPECT_FALSE(report.CanPrintSection({{9}, {9}}));
  // It gets a page of its own, where it is printed in spite of its height, because turning the
  // page again would gain nothing. The 8 behind it finds that page full and goes to page 4.
  report.RepPrintSection(30);  // higher than any page
  report.RepPrintSection(8);
  EXPECT_EQ(log.text, "1 9 9 /1 1 9 /2 1 30 /3 1 8 ");
}

TEST_F(PageTest, PageNumbersFromTheReport) {
  report.RepPrintSection(9);
  // The open page keeps the number it began with and still ends as "/1 ". The new number is what
  // the next page counts from: 0 + 1 makes that one page 1 again.
  report.SetPageNo(0);
  report.RepEndOfPage(true);
  report.RepPrintSection(9);
  const TScopedEvent before(report.OnBeforeSection, [&](int section) {
    // Set before the header, the number belongs to the page that is just opening, which therefore
    // ends as "/40 " and not as 41.
    if (section == 1) report.SetPageNo(40);
  });
  report.RepEndOfPage(true);
  report.RepPrintSection(9);
  report.EndPass();
  EXPECT_EQ(log.text, "1 9 /1 1 9 /1 1 9 /40 ");
}

TEST_F(PageTest, HandlersThatCloseEveryPageAreStopped) {
  // Each header closes its own page, so the section 9 would ask for one new page after another.
  // The report must give up with an exception instead of looping.
  const TScopedEvent after(report.OnAfterSection, [&](int section) {
    if (section == 1) report.RepEndOfPage(true);
  });
  EXPECT_THROW(report.RepPrintSection(9), Exception);
}

TEST_F(PageTest, TitlesThatFitNoPageAreStopped) {
  // The header alone fills this page. The title printed behind it needs another page, whose header
  // prints the title again, and so on without end.
  report.Layout().page_height = 1;
  const TScopedEvent after(report.OnAfterSection, [&](int section) {
    if (section == 1) report.RepPrintSection(8);
  });
  EXPECT_THROW(report.RepPrintSection(9), Exception);
}

TEST_F(PageTest, SectionsThatWouldNeverFillAPageAreRefused) {
  // A section without height uses up no room, so a loop that prints while there is room would not
  // end. The question itself is refused already.
  report.GetSections(9).height = 0;
  EXPECT_THROW(report.CanPrintSection(9), Exception);
  report.GetSections(8).visible = false;
  // An invisible section takes no room either. This is the usual loop of a report, and one of its
  // two calls has to throw to get out of it.
  EXPECT_THROW(while (report.CanPrintSection(8)) report.RepPrintSection(8), Exception);
}

TEST_F(PageTest, HeightsBeyondAllBoundsAreRefused) {
  report.GetSections(9).height = 2'000'000'000;
  EXPECT_THROW(report.RepPrintSection(9), Exception);
  // The two counts add up to four billion, more than a 32-bit int holds. A sum that wrapped round
  // to a negative number would seem to fit.
  EXPECT_FALSE(report.CanPrintSection({{8, 2'000'000'000}, {10, 2'000'000'000}}));
}

TEST_F(PageTest, AFaultBeforeTheHeaderLeavesThePageClosed) {
  {
    // The first section to reach the handler is the header, so the fault comes before anything is
    // printed. The block unhooks the handler, and the next print then starts page 1 afresh, header
    // included.
    const TScopedEvent before(report.OnBeforeSection, [](int) { throw Exception("x"); });
    EXPECT_THROW(report.RepPrintSection(9), Exception);
  }
  EXPECT_TRUE(report.FimPaginaPendente());
  report.RepPrintSection(9);
  report.EndPass();
  EXPECT_EQ(log.text, "1 9 /1 ");
}

TEST_F(PageTest, AllHandlersRunTheOldestFirst) {
  std::string ran;
  using THook = std::unique_ptr<TScopedEvent<TnrwReport::TEvent>>;
  THook last;
  const auto hook = [&](char name) {
    // The name is captured by value because the parameter is gone when the handler runs. The hook
    // in last is captured by reference, so that a handler can remove whatever stands there at that
    // time.
    return THook(new TScopedEvent(report.OnPageSetup, [&ran, &last, name] {
      ran += name;
      if (name == 'b') last.reset();
    }));
  };
  THook first = hook('a');
  last = hook('z');
  report.ConfigurarPagina();
  EXPECT_EQ(ran, "az");
  // The new hook is made before the old one is destroyed, so 'b' joins behind 'z', and 'c' then
  // joins behind 'b'. When 'b' runs it removes 'c', whose turn was still to come in the same call
  // and must be skipped. Two calls therefore add "bb".
  first = hook('b');  // unhooks the other one
  last = hook('c');
  report.ConfigurarPagina();
  report.ConfigurarPagina();
  EXPECT_EQ(ran, "azbb");
  // The handler stays hooked but is not run while this object lives.
  const TScopedSilence silence(report.OnPageSetup);
  report.ConfigurarPagina();
  EXPECT_EQ(ran, "azbb");
}

TEST_F(PageTest, ValuesIgnoreCaseAndDeclarationsComeFromTheLayout) {
  TnpqPowerParam& values = report.GetParams();
  values.SetValues("pValorAutenticação", "1");
  // Case is ignored for accented letters too, not just for A to Z.
  EXPECT_EQ(values.GetValues("PVALORAUTENTICAÇÃO"), "1");
  // Setting a value does not declare it; that takes Declare.
  EXPECT_FALSE(values.IsDeclared("pValorAutenticação"));
  values.Declare("RTipo");
  EXPECT_TRUE(values.IsDeclared("rtipo"));
  // A caption can be read back as the value of the same name, yet setting it makes no object of
  // that name in the layout.
  report.LabelByName("eti").SetCaption("x");
  EXPECT_EQ(values.GetValues("ETI"), "x");
  EXPECT_FALSE(report.ObjectNameExists("eti"));
}

TEST_F(PageTest, WrapsAtBlanksByCharacters) {
  TnpqLabel label = report.LabelByName("eti");
  label.SetWidth(9);
  // "Crédito é" has 9 characters but 11 bytes, so counting bytes would break it too early. The
  // blank at the break is dropped, an empty line stays a line, and a word longer than the width is
  // cut after 9 characters.
  EXPECT_EQ(TnrwReport::WrapText({"Crédito é bom", "", "abcdefghijkl"}, label), (TStrings{"Crédito é", "bom", "", "abcdefghi", "jkl"}));
  EXPECT_TRUE(TnrwReport::WrapText({}, label).empty());
}

namespace {

// Counts its pages first, and shows the count on each page.
class TBook : public TnrwBaseDll {
 public:
  // The handler uses this object, so its hook is a member and goes when the object goes.
  explicit TBook(TnrwReport& report)
      : TnrwBaseDll(report), before_(report.OnBeforeReport, [this] { RepObjCaption("etiDuasPassagens", "@PageCount"); }) {}
  std::string Versao() const override { return ""; }
  void ImprimirInterno() override {
    RepParam("pPasses", ++passes_);
    // The two passes print different sections, so the log tells which of them reached the output.
    RepPrintSection(passes_ == 1 ? 8 : 9);
  }

 private:
  TScopedEvent<TnrwReport::TEvent> before_;
  // Counts the runs of one instance. A value of 2 in "pPasses" shows that both passes ran on the
  // same object.
  int passes_ = 0;
};

}  // namespace

// The frame is linked into this program as into a plug-in.
TEST_F(PageTest, TwoPassesRunOnOneInstance) {
  // This has to come before the static below, which registers the class and stays until the
  // program ends.
  EXPECT_EQ(ClassDll(), nullptr);
  EXPECT_THROW(Imprimir(&report), Exception);
  static const ReportClass<TBook> book;
  PrintReport(*ClassDll(), report);
  // No section 8 appears: the first pass leaves nothing in the output.
  EXPECT_EQ(log.text, "1 9 /1 ");
  EXPECT_EQ(report.GetParams().GetValues("pPasses"), "2");
  EXPECT_FALSE(report.OnBeforeReport);  // the instance has taken its handler with it
  Imprimir(&report);
  // The count starts from 0 again, so this was a new instance, run for a single pass.
  EXPECT_EQ(report.GetParams().GetValues("pPasses"), "1");
}

TEST_F(PageTest, APrintEndsEveryPage) {
  // The 20 opens a page after the last one was ended, and the print has to close that page too.
  // The handler is not run for it again, or pages would follow without end.
  const TScopedEvent after(report.OnAfterPage, [&] { report.RepPrintSection(20); });
  TBook book(report);
  PrintReport(book, report);
  EXPECT_EQ(log.text, "1 9 /1 1 20 /2 ");
}

TEST(Frame, RefusesWhatIsNoReport) {
  // Gives the text of the error, or an empty text if none was thrown, which fails both checks
  // below.
  const auto message = [](TObject* object) {
    try {
      Imprimir(object);
    } catch (const Exception& error) {
      return std::string(error.what());
    }
    return std::string();
  };
  EXPECT_EQ(message(nullptr), "Erro: Endereço: 00000000 nao é de relatório.");
  struct TOther : TObject {
  } other;
  // The address differs from run to run, so just the end of the message is compared.
  EXPECT_NE(message(&other).find(" nao é de relatório."), std::string::npos);
}

TEST_F(PageTest, LabelsAreAsTheyWereAfterABlock) {
  TnpqLabel title = report.LabelByName("Etiqueta4"), other = report.LabelByName("Etiqueta41");
  title.SetCaption("Valor");
  title.SetLeft(438);
  {
    // The label is found whatever the case of its name, but by the whole name: Etiqueta41 begins
    // alike, is not listed and keeps its 60 behind the block.
    const TScopedValores labels(report, {"etiqueta4"});
    title.SetCaption("Receita");
    title.SetLeft(30);
    title.SetVisible(false);
    other.SetLeft(60);
  }
  EXPECT_EQ(title.Caption(), "Valor");
  EXPECT_EQ(title.Left(), 438);
  EXPECT_TRUE(title.Visible());
  EXPECT_EQ(other.Left(), 60);
}

TEST_F(PageTest, ATitleStandsOnThePageOfWhatFollows) {
  report.Layout().page_height = 5;
  const TScopedEvent after(report.OnAfterSection, [&](int section) {
    if (section == 1) report.RepPrintSection(8);
  });
  report.RepPrintSection(9);
  report.ImprimirComSeguinte(10);
  report.ImprimirComSeguinte(11);
  // Header, title and section 9 take 3 of 5. The waiting 10 and 11 count as well, so another 9
  // would make 6. Printing it turns the page, and both titles move along to stand above it.
  EXPECT_FALSE(report.CanPrintSection(9));
  report.RepPrintSection(9);
  report.ImprimirComSeguinte(10);
  // Page 2 is full with 1, 8, 10, 11 and 9. The page is turned without the 12, and the waiting 10
  // does not stay at its foot but opens the rows of page 3.
  EXPECT_TRUE(report.QuebrarSeNaoCouber({{9}}, 12));  // no room for the closing section
  report.RepPrintSection(9);
  // EndPass still prints a waiting title that no section has fetched, so it isn't lost.
  report.ImprimirComSeguinte(10);  // nothing follows
  report.EndPass();
  EXPECT_EQ(log.text, "1 8 9 /1 1 8 10 11 9 /2 1 8 10 9 10 /3 ");
}

TEST_F(PageTest, AHeaderLeavesNoHeadingForTheNextPrint) {
  for (int print = 0; print < 2; ++print) {
    // Built inside the loop, the header ends with its print, and each print starts with a new one.
    TnCabecalhoRelatorio header(report, {.Secoes = {8, 8}});
    report.GetParams().SetValues("pCabecalhoEmpresa", "Empresa: 0001 - Acme");
    report.GetParams().SetValues("pCabecalhoEstab", print == 0 ? "Estabelecimento: 1" : "Estabelecimento: 2");
    report.RepPrintSection(9);
    EXPECT_EQ(report.GetParams().GetValues("pCabecalho"), report.GetParams().GetValues("pCabecalhoEstab"));
    report.EndPass();
  }
  // The value was filled during the prints, so it is empty here because the end of the header has
  // cleared it.
  EXPECT_EQ(report.GetParams().GetValues("pCabecalho"), "");
}

TEST_F(PageTest, ABlankLineGoesWithItsTitleAndBeginsNoPage) {
  report.Layout().page_height = 4;
  for (int i = 0; i < 2; ++i) report.RepPrintSection(9);
  report.ImprimirComSeguinte(10);
  // Page 1 has 3 of 4 in use. The blank line waits together with the title, and the next 9 takes
  // both to page 2.
  report.ImprimirSeCouber(12);
  report.RepPrintSection(9);
  // Page 2 holds 1, 10, 12 and 9. A blank line that finds no room and has no title to go with is
  // dropped, so page 3 begins with the 9.
  report.ImprimirSeCouber(12);  // the page is full
  report.RepPrintSection(9);
  report.RepPrintSection(9);
  report.ImprimirComSeguinte(10);
  report.ImprimirSeCouber(12);  // nothing follows, and only the title has room
  report.EndPass();
  EXPECT_EQ(log.text, "1 9 9 /1 1 10 12 9 /2 1 9 9 10 /3 ");
}

TEST(WaitingTest, EachSectionTellsWhatHasChangedAndWhatItWasGiven) {
  struct TTexts : TLog {
    std::string given;
    void Section(TnrwReport& report, int section) override {
      TLog::Section(report, section);
      given += std::to_string(section) + " ";
      // Fetching the changes uses them up: a value shows at the first section printed after it was
      // set and not at those behind it.
      for (const auto& [item, changed, is_given] : report.GetParams().TakeChanges()) {
        if (changed) text += item->GetAsString() + " ";
        if (is_given) given += item->GetAsString() + " ";
      }
    }
  } log;
  TnrwReport report(log);
  TnpqPowerParam& values = report.GetParams();
  report.Layout().page_height = 4;
  values.SetValues("pValor", "12,50");
  report.RepPrintSection(9);
  values.SetValues("pTexto", "title");
  report.ImprimirComSeguinte(10);
  values.SetValues("pValor", "20,00");
  // Header and 9 take 2 of 4, and the waiting title with two more sections 9 needs 3. So the page
  // is turned, and as there is still room for the closing section, 12 is printed first.
  EXPECT_TRUE(report.QuebrarSeNaoCouber({{9, 2}}, 12));
  // The header of page 2 and the title show the values from when the title was printed, hence
  // 12,50 once more. The 20,00 set later comes with the 9.
  report.RepPrintSection(9);
  values.SetValues("pTexto", "next");
  report.ImprimirComSeguinte(10);
  values.SetValues("pValor", "30,00");
  // Page 2 holds 3 of 4, so title and row go to page 3. Its header already knows "next", while
  // 30,00 waits for the row.
  report.RepPrintSection(9);
  // The closing section shows the values as they stand; those of the title return behind it.
  EXPECT_EQ(log.text, "1 12,50 9 12 title 20,00 /1 1 12,50 10 9 20,00 /2 1 next 10 9 30,00 ");
  EXPECT_EQ(log.given, "1 12,50 9 12 1 title 10 9 20,00 1 next 10 9 30,00 ");
}

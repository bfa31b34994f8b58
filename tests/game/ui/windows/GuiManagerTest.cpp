/*
 * Tests how windows are opened, stacked, refreshed and closed, using small windows whose templates
 * are written to a temporary folder. ShowPopup finds a window by its type, shows it and passes its
 * arguments on to Show, while onWindow reports openings and closings to the fixture's event
 * string. Opening and closing are reported at once, but refreshes, key presses and fading need
 * frames, so the tests let time pass before they check those. Component types and services must be
 * in place before the first window is shown.
 */
#include "game/ui/windows/GuiManager.h"

#include <fstream>

#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Group.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Popup.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/assets/Templates.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/windows/MessageWindow.h"
#include "game/ui/windows/Toast.h"
#include "tests/support/ExpectLog.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestInterface.h"

using ui::Message;
using ui::MessageWindow;

namespace {

// The common base of the test windows. It counts its refreshes and fails on an empty text, so that
// tests can see both how often a refresh happens and what a failing one does.
struct Letter : ui::Window {
  void Show(std::string newText) {
    text = std::move(newText);
    // Just asks for a refresh. Refresh itself runs in a later frame, which is why several calls of
    // Show can share one.
    Invalidate();
  }
  void Refresh() override {
    ++refreshes;
    if (text.empty()) throw std::runtime_error("an empty letter");
  }
  std::string text = "news";
  int refreshes = 0;
};
struct Bill : Letter {};  // has no visible close button
struct Note : Letter {};  // a side window
struct Poster : Letter {};
struct Placard : Letter {};
struct Desk : Letter {  // opens below the others
  // One below the order of a Letter, so even a Desk that is opened last lies under it.
  int LowestOrder() const override { return Letter::LowestOrder() - 1; }
};

// Templates of these windows
struct Screens : TempFolder {
  // Write has to come before WriteFramed, because it creates the folder. An ofstream doesn't
  // create folders, and would drop the text without an exception.
  Screens() {
    Write("Letter", "<object name='Close'/>");
    Write("Desk", "");
    // The button exists but is inactive, so looking for an object named Close isn't enough to
    // decide whether Escape may close the window.
    Write("Bill", "<object name='Close' active='false'/>");
    WriteFramed("Note", "SideWindow");
    WriteFramed("Poster", "Window");
    WriteFramed("Placard", "Window");
  }
  // Builds on a frame template that isn't in the temporary folder, so it has to come from the
  // content folder that the fixture's assets also search. The element called like the window type
  // adds the window component to that frame.
  void WriteFramed(const std::string& name, const std::string& frame) const {
    std::ofstream(path / "templates/Prefabs/UI/Screens" / (name + ".xml"))
        << fmt::format("<object template='Prefabs/UI/{}'><{}/></object>", frame, name);
  }
  void Write(const std::string& name, const std::string& closeButton) const {
    const auto screens = path / "templates/Prefabs/UI/Screens";
    std::filesystem::create_directories(screens);
    std::ofstream(screens / (name + ".xml")) << fmt::format(
        "<object active='false'><Canvas/><Popup/><{}/>"
        "<object name='Content'><Element/>{}</object></object>",
        name, closeButton);
  }
};

struct GuiManagerTest : testing::Test {
  GuiManagerTest() {
    RegisterComponents();
    engine::Register<Letter, Bill, Note, Poster, Placard, Desk>();
    app::Services& services = app::App::Services();
    services.Make<app::Gates>();
    services.Make<presentation::SoundHandler>();
    services.Make<assets::Templates>(content);
    connection = gui.onWindow.Connect(
        [this](std::string_view name, bool isOpening) { events += fmt::format("{}{} ", isOpening ? "+" : "-", name); });
  }
  ~GuiManagerTest() override { app::App::Services().Clear(); }

  // Sends the press and the release, then waits long enough for a closing window to disappear.
  void PressEscape() {
    engine::Input::AddKey(engine::Key::Escape, true);
    engine::Input::AddKey(engine::Key::Escape, false);
    world.Seconds(0.3);
  }
  // Empties the string as well, so the next check sees just what has happened since this one.
  std::string TakeEvents() { return std::exchange(events, {}); }

  // The assets need the folder's path, so the folder must be declared before them.
  Screens folder;
  TestInterface world;
  engine::Assets content{{folder.path, engine::ContentFolder()}};
  ui::GuiManager& gui = world.Add("Gui").Add<ui::GuiManager>();
  std::string events;
  // Declared last and therefore destroyed first, since its callback appends to the events above.
  engine::Connection connection;
};

}  // namespace

TEST_F(GuiManagerTest, OpeningAndClosingOfEachWindowIsReported) {
  Letter& letter = gui.ShowPopup<Letter>("one");
  gui.ShowPopup<Bill>("two");
  EXPECT_EQ(TakeEvents(), "+Letter +Bill ") << "reported before the call returns";
  // There is one window for a type: showing it again gives the same object with a new text.
  EXPECT_EQ(&gui.ShowPopup<Letter>("three"), &letter);
  EXPECT_EQ(TakeEvents(), "") << "it was already open, and only moved to the top";
  EXPECT_EQ(gui.Top(), &letter);

  letter.Close();
  EXPECT_EQ(TakeEvents(), "-Letter ");
  // The Letter is already closed and must not be reported a second time.
  gui.CloseAll();
  EXPECT_EQ(TakeEvents(), "-Bill ");
}

TEST_F(GuiManagerTest, WindowOpenedBelowAnotherLeavesItOnTop) {
  Letter& letter = gui.ShowPopup<Letter>("news");
  gui.ShowPopup<Desk>("an empty one");
  EXPECT_EQ(gui.Top(), &letter);
}

TEST_F(GuiManagerTest, EscapeClosesOnlyTheTopWindowIfItHasACloseButton) {
  gui.ShowPopup<Bill>("to be paid");
  gui.ShowPopup<Letter>("news");
  TakeEvents();
  PressEscape();
  EXPECT_EQ(TakeEvents(), "-Letter ");
  PressEscape();
  EXPECT_EQ(TakeEvents(), "") << "windows behind it must not get the key";
  EXPECT_TRUE(gui.GetWindow<Bill>().IsOpen());
}

TEST_F(GuiManagerTest, WindowIsRefreshedOnceForAllChangesInAFrame) {
  // ShowPopup has already called Show once, so the next line is the second change before any frame
  // has passed.
  Letter& letter = gui.ShowPopup<Letter>("one");
  letter.Show("two");
  world.Seconds(1);
  EXPECT_EQ(letter.refreshes, 1);
  engine::OnLanguageChanged().RaiseSafely();
  world.Frames(2);
  EXPECT_EQ(letter.refreshes, 2);

  letter.Close();
  letter.Show("three");
  world.Seconds(1);
  EXPECT_EQ(letter.refreshes, 2) << "a closing window isn't refreshed";
}

TEST_F(GuiManagerTest, FailedRefreshIsLoggedOnceAndTheWindowCanBeClosed) {
  // The refresh fails in the first frame. If it were tried again in the following ones, the second
  // that passes here would log it many times.
  ExpectLog("an empty letter");
  gui.ShowPopup<Letter>("");
  world.Seconds(1);
  PressEscape();
  EXPECT_FALSE(gui.GetWindow<Letter>().Owner().Active());
}

TEST_F(GuiManagerTest, ClickOutsideASideWindowClosesItAndStillReachesItsTarget) {
  engine::Panel& behind = world.AddElement<engine::Panel>("behind");
  // Positions count from the centre of the screen, which the pointer reaches at {640, 360}. The
  // panel is therefore clicked at 640 - 400 = 240.
  behind.SetPosition({-400, 0});
  int clicks = 0;
  const auto clicked = behind.Owner().Add<engine::Button>().onPressed.Connect([&] { ++clicks; });
  const Note& note = gui.ShowPopup<Note>("strong, for its size");
  world.Seconds(0.3);
  const auto click = [&](engine::Vector2 position) {
    world.Point(position);
    world.Press(true);
    world.Press(false);
    world.Seconds(0.5);  // otherwise, the next one could be a double click
  };
  click({640, 360});
  EXPECT_TRUE(note.IsOpen());
  auto& gates = app::App::Service<app::Gates>();
  gates.Set(app::LessonRule::ScreenIsDark, true);
  click({240, 360});
  EXPECT_TRUE(note.IsOpen()) << "the tutorial still needs it";
  gates.Set(app::LessonRule::ScreenIsDark, false);
  click({240, 360});
  EXPECT_FALSE(note.IsOpen());
  // The first click landed on the note. The other two reached the button: the one that the note
  // survived and the one that closed it.
  EXPECT_EQ(clicks, 2);
}

TEST_F(GuiManagerTest, StackedWindowsDarkenTheWorldOnce) {
  const engine::Object& lower = gui.ShowPopup<Poster>("wanted").Owner();
  const auto darkness = [&] { return lower.Find("Shade")->Need<engine::Group>().Alpha(); };
  world.Seconds(0.3);
  EXPECT_EQ(darkness(), 1);

  Placard& upper = gui.ShowPopup<Placard>("dead or alive");
  world.Seconds(0.3);
  // The upper window brings its own shade, so the lower one has to fade out or the world would be
  // darkened twice.
  EXPECT_NEAR(darkness(), 0, 0.001f);
  upper.Close();
  // Looks into the middle of the change: the lower shade must return while the upper window is
  // still closing, not after it has gone.
  world.Seconds(0.07);
  EXPECT_GT(darkness(), 0.2f) << "the screen must not flicker while the window closes";
  EXPECT_LT(darkness(), 1);
  world.Seconds(0.3);
  EXPECT_EQ(darkness(), 1);
}

TEST_F(GuiManagerTest, MessageClosesUnlessItsAnswerOpensTheNext) {
  std::string answers;
  // Waits until the window can be clicked, presses the button and tells whether the window is
  // still open one frame later.
  const auto press = [&](const char* button) {
    world.Seconds(0.3);
    engine::Click(*gui.GetWindow<MessageWindow>().Owner().Find(button));
    world.Frames();
    return gui.GetWindow<MessageWindow>().IsOpen();
  };
  const Message last{.description = "Sure?", .onConfirm = [&] { answers += "sold "; }};
  // The first answer shows the next message in the same window, from within its own callback. The
  // window must notice that and stay open instead of closing after the answer.
  gui.ShowPopup<MessageWindow>(Message{.title = "Sell?",
                                       .onConfirm = [&] { gui.ShowPopup<MessageWindow>(last); },
                                       .onClose = [&] { answers += "closed "; }});
  EXPECT_TRUE(press("Content/Buttons/Confirm"));
  EXPECT_FALSE(press("Content/Buttons/Confirm"));
  EXPECT_EQ(answers, "sold ");

  gui.ShowPopup<MessageWindow>(last);
  EXPECT_FALSE(press("Content/Close"));
  EXPECT_EQ(answers, "sold ") << "closing must not run the callback of an earlier message";
}

TEST_F(GuiManagerTest, FirstQuestionReturnsAfterTheOneThatHasCoveredIt) {
  std::string answers;
  // The callbacks run long after this call, so they keep their own copy of the question and refer
  // only to the answers, which outlive them.
  const auto ask = [&](const std::string& question) {
    gui.ShowPopup<MessageWindow>(Message{.title = question,
                                         .onConfirm = [&answers, question] { answers += "yes:" + question + " "; },
                                         .onClose = [&answers, question] { answers += "closed:" + question + " "; }});
  };
  // Returns the title of the question that is visible after the click, or an empty text if the
  // window has closed.
  const auto press = [&](const char* button) {
    world.Seconds(0.5);
    engine::Click(*gui.GetWindow<MessageWindow>().Owner().Find(button));
    world.Seconds(0.3);
    const auto* title = gui.GetWindow<MessageWindow>().Owner().Find("Content/Title");
    return gui.GetWindow<MessageWindow>().IsOpen() ? title->Need<engine::Label>().Text() : "";
  };
  // All three share one window, with the last on top. Confirming "Really?" uncovers "Quit?",
  // closing that uncovers "Unlock?", and the answer to that closes the window.
  for (const char* question : {"Unlock?", "Quit?", "Really?"}) ask(question);
  EXPECT_EQ(press("Content/Buttons/Confirm"), "Quit?");
  EXPECT_EQ(press("Content/Close"), "Unlock?");
  EXPECT_EQ(press("Content/Buttons/Confirm"), "");
  EXPECT_EQ(std::exchange(answers, ""), "yes:Really? closed:Quit? yes:Unlock? ");

  for (const char* question : {"Unlock?", "Quit?"}) ask(question);
  // Covered questions are closed too, from the top down, so each asker gets its answer.
  gui.CloseAll();
  EXPECT_EQ(answers, "closed:Quit? closed:Unlock? ");
  ask("Again?");
  EXPECT_EQ(press("Content/Buttons/Confirm"), "");
}

TEST_F(GuiManagerTest, MessageWindowGrowsWithItsText) {
  // Returns the height of the content that isn't taken by the text. It is the same for short and
  // long texts only if the window grows exactly as much as its label.
  const auto margin = [&](const std::string& text) {
    gui.ShowPopup<MessageWindow>(Message{.description = text, .onConfirm = [] {}});
    world.Frames();
    const engine::Object& content = *gui.GetWindow<MessageWindow>().Owner().Find("Content");
    const auto& label = content.Find("Description")->Need<engine::Label>();
    EXPECT_GE(label.Local().height, label.VisibleText().Size().y);
    return content.Need<engine::Panel>().Size().y - label.Local().height;
  };
  std::string longPath;
  // Gives 20 * 15 = 300 characters without a space, so the label can't rely on spaces to break its
  // lines.
  for (int i = 0; i < 20; ++i) longPath += "/a_folder_in_it";
  EXPECT_EQ(margin("Sure?"), margin(longPath));
}

TEST_F(GuiManagerTest, ToastIsTranslatedAndFades) {
  engine::Object& toast =
      engine::Instantiate(app::App::Service<assets::Templates>().Load("Prefabs/UI/Toast"), &gui.Owner());
  gui.Notify("uilabel_textnotification_sellsuccess");
  EXPECT_EQ(toast.Find("Content/Text")->Need<engine::Label>().Text(), "Sold");
  EXPECT_TRUE(toast.Active());
  world.Seconds(2.5);
  EXPECT_FALSE(toast.Active());
}

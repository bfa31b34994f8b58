// The cost of the interface per frame while nothing on it changes, and the cost of opening a window and of filling a
// bag.
#include "engine/ui/Interface.h"
#include "bench/Limits.h"
#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/app/Session.h"
#include "game/assets/Templates.h"
#include "game/config/Tables.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/items/Bag.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/ItemFactory.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/common/CellView.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/screens/bosses/InvasionPortalsScreen.h"
#include "game/ui/screens/bosses/MazeScreen.h"
#include "game/ui/screens/items/AllItemOperationWindow.h"
#include "game/ui/screens/items/InventoryScreen.h"
#include "game/ui/screens/shop/ShopScreen.h"
#include "game/ui/screens/tower/TowerScreen.h"
#include "game/ui/windows/GuiManager.h"
#include "game/ui/windows/MessageWindow.h"
#include "tests/bots/GameDriver.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/support/TestWorld.h"

namespace {

// Runs for several seconds, to include any text that changes every second.
template <class Frame>
void Measure(Limits& limits, const std::string& what, double limit, Frame frame) {
  constexpr int frames = 300;
  // The first frames may still fill buffers that are then reused. As the limit for allocations is
  // 0, a single one of these would fail the bench.
  for (int i = 0; i < 3; ++i) frame();
  // Allocations are counted in a loop of their own, before the times are taken, because MedianOf
  // itself allocates while it collects its times. `frame` therefore runs 603 times in all.
  const long before = Allocations();
  for (int i = 0; i < frames; ++i) frame();
  const auto allocations = static_cast<double>(Allocations() - before);
  limits.AtMost(what, MedianOf(frames, frame), limit, "ms");
  limits.AtMost("  allocations in 300 frames", allocations, 0, "allocations");
}

void MeasureInGameDisplay(Limits& limits) {
  GameDriver game({.offscreen = true, .start = {.dungeon = 1}});
  game.EnterLocation();
  game.Play(1);
  engine::Interface& interface = engine::Interface::Current();
  // One painter serves all frames. After the last one it still holds the vertices, three to a
  // triangle, from which the triangles are worked out below.
  engine::Painter painter;
  Measure(limits, "layout of the in-game display", 0.005, [&] { interface.UpdateLayouts(); });
  Measure(limits, "painting the in-game display", 0.3, [&] {
    painter.Start({1280, 720});
    interface.Paint(painter);
  });
  limits.AtMost("  triangles", static_cast<double>(painter.Vertices().size()) / 3, 3000, "triangles");
}

// The first time that something is shown, its template has to be read and copied.
enum class Visit { First, Repeated };

// The time from opening a window until its content is filled in.
double OpenWindow(Visit visit) {
  TestWorld world;
  engine::Interface interface(world);
  // The services belong to the app and not to this world, so they outlive this function unless
  // they are cleared at its end.
  app::App::Services().Make<presentation::SoundHandler>();
  app::App::Services().Make<app::Gates>();
  std::unique_ptr<engine::Assets> assets;
  engine::Ref<ui::GuiManager> gui;
  engine::Ref<ui::MessageWindow> window;
  // Not measured. For a first visit, the assets, templates and GUI are made anew before each of
  // the 50 runs. For a repeated visit, this happens only before the first run, when `gui` is still
  // empty; that one slow opening doesn't affect the median.
  const auto prepare = [&] {
    if (window) window->Close();
    world.Frame(1);
    if (gui && visit == Visit::Repeated) return;
    // The old GUI goes before its assets are replaced, so the next window can't be one that is
    // left from the run before.
    if (gui) gui->Owner().DestroyNow();
    assets = std::make_unique<engine::Assets>(std::vector{engine::ContentFolder()});
    app::App::Services().Make<assets::Templates>(*assets);
    gui = world.Main().AddObject("Gui").Add<ui::GuiManager>();
  };
  const ui::Message message{.title = "ok", .description = "ok", .onConfirm = [] {}};
  const double time = MedianOf(50, prepare, [&] {
    window = gui->ShowPopup<ui::MessageWindow>(message);
    // Called directly instead of running a frame of the world, so that only the window's own work
    // is timed.
    window->OnLateUpdate();
  });
  // The assets and the world are about to be destroyed, so no service may stay behind that was
  // made from them.
  app::App::Services().Clear();
  return time;
}

// 900 pieces of gear in a grid that shows about thirty of them.
struct Bag {
  Bag() {
    app::App::Services().Make<presentation::SoundHandler>();
    world.Main().AddObject("Canvas").Add<engine::Canvas>();
    // Varies the gear, so that the pieces differ when they are compared: piece 100 has slot 100 %
    // 8 = 4, value 100 % 77 = 23 and level 1 + 100 % 4 = 1.
    for (int i = 0; i < 900; ++i) {
      const auto gear = std::make_shared<model::Gear>();
      gear->slot = static_cast<config::GearTypeEnum>(i % 8);
      gear->implicit.value = static_cast<float>(i % 77);
      gear->tier = {.level = 1 + i % 4, .resourceID = "any_ring"};
      bag.Put(gear);
    }
  }
  ~Bag() { app::App::Services().Clear(); }

  ui::ScrolledGrid& MakeGrid() {
    // The cell comes from a prefab of its own. This puts it under View/Things in the copy of the
    // list that Instantiate hands over.
    const auto addCellTemplate = [this](engine::Object& copy) {
      engine::Instantiate(*assets.Template("Prefabs/UI/Cell"), copy.Find("View/Things"));
    };
    // Relies on the canvas, which the constructor adds, being the first root of the scene.
    engine::Object& canvas = *world.Main().Roots().front();
    engine::Object& list = engine::Instantiate(*assets.Template("Prefabs/UI/ScrolledGrid"), &canvas, addCellTemplate);
    return *list.GetInSubtree<ui::ScrolledGrid>();
  }
  // Collecting the items and setting up the comparison with the worn gear are part of the time
  // that FillBag measures.
  void Fill(ui::ScrolledGrid& grid) const {
    std::vector<std::shared_ptr<model::Item>> items;
    for (const auto& cell : bag.Cells()) items.push_back(cell->Held());
    const model::BetterGear better(bag, worn);
    // `better` is captured by value because the grid may call this after Fill has returned, when
    // scrolling brings other pieces into view.
    grid.ShowEach<ui::CellView>(std::move(items), [better](ui::CellView& cell, const auto& item) {
      cell.Show(item.get(), better.Has(item.get()));
    });
  }

  // The order matters: the interface is built on the world and the equipment on the tables, so
  // these must be declared first. They are then also destroyed last.
  TestWorld world;
  engine::Interface interface{world};
  engine::Assets assets{{engine::ContentFolder()}};
  config::Tables tables;
  model::Equipment worn{tables};
  model::Bag bag{model::Item::TypeEnum::Equipment, 900};
};

// A first visit gets a new grid before each run, but the bag and its assets stay the same. So it
// measures filling a grid that has no cells in use yet, not loading the prefabs. A repeated visit
// fills the same grid 50 times.
double FillBag(Visit visit) {
  Bag bag;
  ui::ScrolledGrid* grid = &bag.MakeGrid();
  const auto prepare = [&] {
    if (visit == Visit::Repeated) return;
    // From here until MakeGrid returns, `grid` points into a list that is being removed and
    // mustn't be used.
    bag.world.Main().Roots().front()->DestroyChildren();
    bag.world.Frame(1);
    grid = &bag.MakeGrid();
  };
  return MedianOf(50, prepare, [&] { bag.Fill(*grid); });
}

void MeasureBag(Limits& limits) {
  Bag bag;
  ui::ScrolledGrid& grid = bag.MakeGrid();
  bag.Fill(grid);
  engine::Painter painter;
  Measure(limits, "frame with a bag of 900 pieces", 0.4, [&] {
    bag.world.Frames();
    painter.Start({1280, 720});
    bag.interface.Paint(painter);
  });
  int row = 0;
  // The grid shows about thirty pieces, so a step of 31 brings in new ones each time. `row` keeps
  // growing and only the remainder is used: after 899 comes 930 % 900 = 30. Scrolling is the
  // uncounted part, and the frame that follows it is timed.
  const double scrolled = MedianOf(300, [&] { grid.ScrollIntoView((row += 31) % 900); }, [&] { bag.world.Frames(); });
  limits.AtMost("scrolling the bag, without painting", scrolled, 0.2, "ms");
}

// The hero's own bag with 300 pieces. The dungeon behind it is empty, so that nobody fights there.
struct Inventory : GameDriver {
  Inventory() : GameDriver({.offscreen = true, .seed = 1, .start = {.emptyDungeon = config::Theme::Mineshaft}}) {
    EnterLocation();
    Fill();
    // The inventory is opened from the equipment, so the second event is sent only once the first
    // state has been reached.
    app::App::FSM().Event(app::Event::ShowEquipment);
    WaitForState("EquipmentState");
    app::App::FSM().Event(app::Event::ShowInventory);
    WaitForState("InventoryState");
    Play(1);
  }
  static ui::GuiManager& Gui() { return app::Session<ui::GuiManager>(); }

  // Fills up to 300 pieces, so it can be called again after a sale and does nothing if the bag is
  // full enough. All pieces it adds are Common, the rarity that MeasureInventory sells.
  static void Fill() {
    model::Hero& hero = app::App::SavedGame().Hero();
    engine::Random& random = hero.Context().random;
    const model::ItemFactory items(hero.Context().tables);
    while (hero.inventory.Count() < 300) {
      const auto slot = items.GetRandomGearType(random);
      hero.Gain(items.GetRandomGear(slot, config::RarityEnum::Common, 1, {hero.playerClass, hero.sex}, random), "gift");
    }
  }
};

void MeasureInventory(Limits& limits) {
  Inventory game;
  auto& window = Inventory::Gui().GetWindow<ui::InventoryScreen>();
  // The window is already open when the game has been set up, so there is something to close
  // before the first run too. The half second lets the closing finish outside the measured time.
  const auto close = [&] {
    window.Close();
    game.Play(0.5);
  };
  const double opening = MedianOf(20, close, [&] {
    window.Open();
    game.Frame();
  });
  limits.AtMost("opening the hero's own bag", opening, 1.5, "ms");

  // Each run needs a full bag and an open question, as the run before has sold everything. Only
  // the answer and the frame after it are timed.
  const auto ask = [&] {
    Inventory::Fill();
    Inventory::Gui()
        .ShowPopup<ui::AllItemOperationWindow>(ui::AllItemOperationWindow::OperationType::Sell)
        .Ask(config::RarityEnum::Common);
    game.Play(0.5);
  };
  const double selling = MedianOf(20, ask, [&] {
    Inventory::Gui().GetWindow<ui::MessageWindow>().PressYes();
    game.Frame();
  });
  limits.AtMost("selling 300 pieces", selling, 3, "ms");

  app::App::Game().PauseIngame();  // otherwise the run continues in the background
  game.Play(5);                    // wait for the save that follows a sale
  Measure(limits, "frame with the hero's own bag", 0.1, [&] { game.Frame(); });
}

// The cost of opening one of the places in the hall, which is created from scratch each time, and its cost per frame
// while nobody touches it.
template <class Place>
void MeasurePlace(Limits& limits, const std::string& name) {
  Inventory game;
  // Also runs before the first opening, so GetWindow has to provide the place even if it hasn't
  // been shown yet. `place` is no longer valid after DestroyNow.
  const auto close = [&] {
    Place& place = Inventory::Gui().GetWindow<Place>();
    place.Close();
    place.Owner().DestroyNow();
    game.Play(0.5);
  };
  const double opening = MedianOf(20, close, [&] {
    Inventory::Gui().ShowPopup<Place>();
    game.Frame();
  });
  limits.AtMost("opening " + name, opening, 4, "ms");
  app::App::Game().PauseIngame();
  game.Play(1);
  // `close` runs before each opening and not after it, so the place from the last run is still
  // open here.
  Measure(limits, name, 0.1, [&] { game.Frame(); });
}

}  // namespace

int main() {
  // OpenWindow and Bag make objects from prefabs without starting a game, so the components are
  // registered up front.
  RegisterComponents();
  Limits limits;
  MeasureInGameDisplay(limits);
  limits.AtMost("opening a window for the first time", OpenWindow(Visit::First), 1, "ms");
  limits.AtMost("opening it again", OpenWindow(Visit::Repeated), 0.05, "ms");
  limits.AtMost("filling a bag of 900 pieces for the first time", FillBag(Visit::First), 0.5, "ms");
  limits.AtMost("filling it again", FillBag(Visit::Repeated), 0.2, "ms");
  MeasureBag(limits);
  MeasureInventory(limits);
  MeasurePlace<ui::TowerScreen>(limits, "the tower");
  MeasurePlace<ui::MazeScreen>(limits, "the maze");
  MeasurePlace<ui::InvasionPortalsScreen>(limits, "the portals");
  MeasurePlace<ui::ShopScreen>(limits, "the shop");
  return limits.ExitCode();
}

// What the interface costs in each frame, with the display of a run on the screen and nothing on it changing; and what
// it costs to open a window and to fill a bag.
#include <benchmark/benchmark.h>

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Gates.h"
#include "game/assets/ResourceManager.h"
#include "game/config/StuffTables.h"
#include "game/foundation/StateMachine.h"
#include "game/model/Context.h"
#include "game/model/account/Data.h"
#include "game/model/items/BetterGear.h"
#include "game/model/items/EquipmentInfo.h"
#include "game/model/items/InventoryInfo.h"
#include "game/model/items/ItemFactory.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/framework/CellView.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/MessageWindowView.h"
#include "game/ui/framework/ScrolledGrid.h"
#include "game/ui/screens/items/AllItemOperationView.h"
#include "game/ui/screens/items/InventoryInterface.h"
#include "game/ui/screens/places/InvasionPortalsInterface.h"
#include "game/ui/screens/places/MazeInterface.h"
#include "game/ui/screens/shop/ShopInterface.h"
#include "game/ui/screens/tower/TowerInterface.h"
#include "tests/journeys/support/Allocations.h"
#include "tests/support/PlayedGame.h"

namespace {

template <class Frame>
void Measure(benchmark::State& state, Frame frame) {
  for (int i = 0; i < 3; ++i) frame();
  const long before = Allocations();
  for (auto _ : state) frame();
  state.counters["allocations"] = static_cast<double>(Allocations() - before);
}

void Show(benchmark::State& state, bool isPainted) {
  PlayedGame game({.offscreen = true, .start = {.dungeon = 1}});
  game.EnterLocation();
  game.Play(1);
  engine::Interface& interface = engine::Interface::Current();
  engine::Painter painter;
  Measure(state, [&] {
    interface.Layout();
    if (!isPainted) return;
    painter.Start({1280, 720});
    interface.Paint(painter);
  });
  state.counters["triangles"] = static_cast<double>(painter.Vertices().size()) / 3;
}
BENCHMARK_CAPTURE(Show, settled, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Show, painted, true)->Unit(benchmark::kMicrosecond);

// A window from the press that opens it until it is written. The first time its template is read and copied.
void OpenWindow(benchmark::State& state, bool isFirst) {
  engine::World world(true);
  engine::Interface interface(world);
  RegisterComponents();
  app::App::Services().Make<presentation::SoundHandler>();
  app::App::Services().Make<app::Gates>();
  std::unique_ptr<engine::Assets> assets;
  engine::Ref<ui::GuiManager> gui;
  const auto begin = [&] {
    if (gui) gui->Owner().DestroyNow();
    assets = std::make_unique<engine::Assets>(std::vector{engine::ContentFolder()});
    app::App::Services().Make<assets::ResourceManager>(*assets);
    gui = world.Main().AddObject("Gui").Add<ui::GuiManager>();
  };
  const ui::MessageWindow message{.Title = "ok", .Description = "ok", .OnConfirm = [] {}};
  begin();
  for (auto _ : state) {
    state.PauseTiming();
    if (isFirst) begin();
    state.ResumeTiming();
    auto& window = gui->ShowPopup<ui::MessageWindowView>(message);
    window.OnLateUpdate();
    state.PauseTiming();
    window.Close();
    world.Frame(1);
    state.ResumeTiming();
  }
  app::App::Services().Clear();
}
BENCHMARK_CAPTURE(OpenWindow, first, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(OpenWindow, again, false)->Unit(benchmark::kMicrosecond);

// 900 pieces of gear in a grid that shows some thirty of them.
struct Bag {
  Bag() {
    RegisterComponents();
    app::App::Services().Make<presentation::SoundHandler>();
    world.Main().AddObject("Canvas").Add<engine::Canvas>();
    for (int i = 0; i < 900; ++i) {
      const auto gear = std::make_shared<model::Gear>();
      gear->Slot = static_cast<config::GearTypeEnum>(i % 8);
      gear->Implicit.Value = static_cast<float>(i % 77);
      bag.CramItemViolently(gear);
    }
  }
  ~Bag() { app::App::Services().Clear(); }

  ui::ScrolledGrid& Make() {
    const auto addPattern = [this](engine::Object& copy) {
      engine::Instantiate(*assets.Template("Prefabs/UI/Cell"), copy.Find("View/Things"));
    };
    engine::Object& canvas = *world.Main().Roots().front();
    engine::Object& list = engine::Instantiate(*assets.Template("Prefabs/UI/ScrolledGrid"), &canvas, addPattern);
    return *list.GetBelow<ui::ScrolledGrid>();
  }
  void Fill(ui::ScrolledGrid& grid) const {
    std::vector<std::shared_ptr<model::Item>> things;
    for (const auto& cell : bag.Cells()) things.push_back(cell->Held());
    const model::BetterGear better(bag, worn);
    grid.ShowEach<ui::CellView>(std::move(things), [better](ui::CellView& cell, const auto& thing) {
      cell.Show(thing.get(), better.Has(thing.get()));
    });
  }

  engine::World world{true};
  engine::Interface interface { world };
  engine::Assets assets{{engine::ContentFolder()}};
  config::StuffTables tables;
  model::EquipmentInfo worn{tables};
  model::InventoryInfo bag{model::Item::TypeEnum::Equipment, 900};
};

void FillBag(benchmark::State& state, bool isFirst) {
  Bag bag;
  ui::ScrolledGrid* grid = &bag.Make();
  for (auto _ : state) {
    state.PauseTiming();
    if (isFirst) {
      bag.world.Main().Roots().front()->DestroyChildren();
      bag.world.Frame(1);
      grid = &bag.Make();
    }
    state.ResumeTiming();
    bag.Fill(*grid);
  }
  state.counters["cells"] = grid->Owner().ChildCount();
}
BENCHMARK_CAPTURE(FillBag, first, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(FillBag, again, false)->Unit(benchmark::kMicrosecond);

// With nothing changing, or scrolled by some rows in each frame.
void ShowBag(benchmark::State& state, bool isScrolled, bool isPainted) {
  Bag bag;
  ui::ScrolledGrid& grid = bag.Make();
  bag.Fill(grid);
  engine::Painter painter;
  int row = 0;
  const auto frame = [&] {
    if (isScrolled) grid.BringIntoSight((row += 31) % 900);
    bag.world.Frame(1.0 / 60);
    painter.Start({1280, 720});
    if (isPainted) bag.interface.Paint(painter);
  };
  frame();
  frame();
  const long before = Allocations();
  for (auto _ : state) frame();
  if (!isScrolled) state.counters["allocations"] = static_cast<double>(Allocations() - before);
}
BENCHMARK_CAPTURE(ShowBag, still, false, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ShowBag, painted, false, true)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ShowBag, scrolled, true, false)->Unit(benchmark::kMicrosecond);

// The hero's own bag with 300 pieces.
struct Inventory : PlayedGame {
  Inventory() : PlayedGame({.offscreen = true, .seed = 1, .start = {.dungeon = 1}}) {
    EnterLocation();
    Fill();
    app::App::FSM().UIEvent("equipment_button");
    WaitForState("EquipmentState");
    app::App::FSM().UIEvent("inventory_button");
    WaitForState("InventoryState");
    Play(1);
  }
  static ui::GuiManager& Gui() { return *app::App::Game().Gui(); }

  static void Fill() {
    model::Character& hero = app::App::Data().Hero();
    engine::Random& random = hero.Context().random;
    const model::ItemFactory items(hero.Context().stuff);
    while (hero.Inventory.Count() < 300) {
      const auto slot = items.GetRandomGearType(random);
      hero.Gain(items.GetRandomGear(slot, config::RarityEnum::Common, 1, {hero.Class, hero.Sex}, random), "gift");
    }
  }
};

void ShowInventory(benchmark::State& state) {
  Inventory game;
  Measure(state, [&] { game.Frame(); });
}
BENCHMARK(ShowInventory)->Unit(benchmark::kMicrosecond);

void OpenInventory(benchmark::State& state) {
  Inventory game;
  auto& window = Inventory::Gui().Screen<ui::InventoryInterface>();
  for (auto _ : state) {
    state.PauseTiming();
    window.Close();
    game.Play(0.5);
    state.ResumeTiming();
    window.Open();
    game.Frame();
  }
}
BENCHMARK(OpenInventory)->Unit(benchmark::kMicrosecond);

// Places of the hall, made anew each time, or while nobody touches them.
template <class Place>
void OpenPlace(benchmark::State& state) {
  Inventory game;
  for (auto _ : state) {
    state.PauseTiming();
    Inventory::Gui().Screen<Place>().Owner().DestroyNow();
    game.Play(0.5);
    state.ResumeTiming();
    Inventory::Gui().ShowPopup<Place>();
    game.Frame();
  }
}
BENCHMARK(OpenPlace<ui::TowerInterface>)->Unit(benchmark::kMicrosecond);
BENCHMARK(OpenPlace<ui::MazeInterface>)->Unit(benchmark::kMicrosecond);
BENCHMARK(OpenPlace<ui::InvasionPortalsInterface>)->Unit(benchmark::kMicrosecond);
BENCHMARK(OpenPlace<ui::ShopInterface>)->Unit(benchmark::kMicrosecond);

template <class Place>
void ShowPlace(benchmark::State& state) {
  Inventory game;
  app::App::Game().PauseIngame();
  Inventory::Gui().ShowPopup<Place>();
  game.Play(1);
  Measure(state, [&] { game.Frame(); });
}
BENCHMARK(ShowPlace<ui::TowerInterface>)->Unit(benchmark::kMicrosecond);
BENCHMARK(ShowPlace<ui::MazeInterface>)->Unit(benchmark::kMicrosecond);
BENCHMARK(ShowPlace<ui::InvasionPortalsInterface>)->Unit(benchmark::kMicrosecond);
BENCHMARK(ShowPlace<ui::ShopInterface>)->Unit(benchmark::kMicrosecond);

void SellAll(benchmark::State& state) {
  Inventory game;
  using Window = ui::AllItemOperationView;
  for (auto _ : state) {
    state.PauseTiming();
    Inventory::Fill();
    Inventory::Gui().ShowPopup<Window>(Window::OperationType::Sell).Ask(config::RarityEnum::Common);
    game.Play(0.5);
    state.ResumeTiming();
    Inventory::Gui().Screen<ui::MessageWindowView>().PressYes();
    game.Frame();
  }
}
BENCHMARK(SellAll)->Unit(benchmark::kMicrosecond);

}  // namespace

int main(int count, char** arguments) {
  RegisterComponents();
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
}

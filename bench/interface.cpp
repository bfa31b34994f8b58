// What the interface costs in each frame, with the display of a run on the screen and nothing on it changing; and what
// it costs to open a window.
#include <benchmark/benchmark.h>

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/Components.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/assets/ResourceManager.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/MessageWindowView.h"
#include "tests/journeys/support/Allocations.h"

namespace {

struct Screen {
  explicit Screen(const char* name) : shown(engine::Instantiate(*assets.Template(name))) {
    for (auto* label : shown.AllBelow<engine::Label>()) label->SetText("1 842 / 2 710");
  }

  engine::World world{true};
  engine::Interface interface { world };
  engine::Assets assets{{engine::ContentFolder()}};
  engine::Object& shown;
};

template <class Frame>
void Measure(benchmark::State& state, Frame frame) {
  for (int i = 0; i < 3; ++i) frame();
  const long before = Allocations();
  for (auto _ : state) frame();
  state.counters["allocations"] = static_cast<double>(Allocations() - before);
}

void LayOut(benchmark::State& state, const char* name) {
  Screen screen(name);
  Measure(state, [&] { screen.interface.Layout(); });
  state.counters["elements"] = static_cast<double>(screen.shown.AllBelow<engine::Element>().size());
}
BENCHMARK_CAPTURE(LayOut, run, "Prefabs/UI/IngameInterface")->Unit(benchmark::kMicrosecond);

void Show(benchmark::State& state, const char* name) {
  Screen screen(name);
  engine::Painter painter;
  Measure(state, [&] {
    screen.interface.Layout();
    painter.Start({1280, 720});
    screen.interface.Paint(painter);
  });
  state.counters["triangles"] = static_cast<double>(painter.Vertices().size()) / 3;
  state.counters["calls"] = static_cast<double>(painter.Runs().size());
}
BENCHMARK_CAPTURE(Show, run, "Prefabs/UI/IngameInterface")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Show, loading, "Prefabs/UI/Loading")->Unit(benchmark::kMicrosecond);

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

}  // namespace

int main(int count, char** arguments) {
  RegisterComponents();
  benchmark::Initialize(&count, arguments);
  benchmark::RunSpecifiedBenchmarks();
}

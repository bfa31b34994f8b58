// What the interface costs in each frame, with the display of a run on the screen and nothing on it changing.
#include <benchmark/benchmark.h>

#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "game/Components.h"
#include "tests/journeys/support/Allocations.h"

namespace {

void Show(benchmark::State& state, const char* screen) {
  engine::World world(true);
  engine::Interface interface(world);
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  engine::Object& shown = engine::Instantiate(*assets.Template(screen));
  for (auto* label : shown.AllBelow<engine::Label>()) label->SetText("1 842 / 2 710");

  engine::Painter painter;
  const auto frame = [&] {
    interface.Layout();
    painter.Start({1280, 720});
    interface.Paint(painter);
  };
  frame();
  frame();
  const long before = Allocations();
  for (auto _ : state) frame();
  state.counters["allocations"] = static_cast<double>(Allocations() - before);
  state.counters["elements"] = static_cast<double>(shown.AllBelow<engine::Element>().size());
  state.counters["triangles"] = static_cast<double>(painter.Vertices().size()) / 3;
  state.counters["calls"] = static_cast<double>(painter.Runs().size());
}
BENCHMARK_CAPTURE(Show, run, "Prefabs/UI/IngameInterface")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Show, loading, "Prefabs/UI/Loading")->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();

// What it costs the game to have a furnished floor of five rooms drawn, while the hero walks through it. The driver
// draws on threads of its own: what counts is how long the calling thread is held up.
#include <benchmark/benchmark.h>

#include <cstdlib>

#include "engine/assets/Assets.h"
#include "engine/assets/Models.h"
#include "engine/data/Folders.h"
#include "engine/render/CameraView.h"
#include "engine/render/Drawn.h"
#include "engine/render/ModelView.h"
#include "engine/render/Renderer.h"
#include "engine/render/Window.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "game/world/FloorPlan.h"
#include "game/world/RoomTemplate.h"

namespace {

size_t allocations = 0;

}

// Replaces the global operator new of the whole program, so what the engine allocates with new
// counts as well. The default array form ends up here too. On failure it has to throw, because
// callers of this form don't expect null.
[[gnu::noinline]] void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
  std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}

namespace {

using engine::Vector2;
using engine::Vector3;

class Floor {
 public:
  explicit Floor(const std::string& kind) {
    // A static initializer runs once per process, while a Floor is built for every kind, so only
    // the first one registers the components.
    static const bool registered = (RegisterComponents(), true);
    benchmark::DoNotOptimize(registered);
    Add("Prefabs/Levels/Light/" + kind + "/static_env_0");
    hero = &Add("Prefabs/Levels/Light/" + kind + "/walking_env_0");
    AddModel(*hero, "heroes/dwarf");
    camera = &world.Main().AddObject("Camera").Add<engine::CameraView>();
    AddRooms(kind);
    world.Frame(1.0 / 60);
  }

  // From the middle of the first room to that of the last, and on from there.
  void Walk(float share) {
    // A share of 0 is the first middle and 1 the last. With four middles, 0.5 gives a way of 1.5,
    // halfway between middles 1 and 2. At share 1, way is 3 and from is held at 2, so that from +
    // 1 stays in range. There must be at least two middles, since the subtraction is unsigned.
    const float way = share * static_cast<float>(middles.size() - 1);
    const auto from = std::min(static_cast<size_t>(way), middles.size() - 2);
    const Vector2 place = engine::Lerp(middles[from], middles[from + 1], way - static_cast<float>(from));
    hero->SetPosition({place.x, 0, place.y});
    camera->Owner().SetRotation(engine::Rotation::Euler(55, 45, 0));
    // Needs the rotation set just before, because Forward follows from it. The camera ends up 14.5
    // units behind the hero along its line of sight.
    camera->Owner().SetPosition(hero->Position() - camera->Owner().Forward() * 14.5f);
    camera->focus = hero->Position();
    world.Frame(1.0 / 60);
  }

 private:
  void AddRooms(const std::string& kind) {
    constexpr size_t wanted = 5;
    world::FloorPlan::Rooms common;
    std::shared_ptr<const world::RoomFile> smallest;
    for (const auto& entry : std::filesystem::directory_iterator(engine::BuiltContentFolder() / "rooms" / kind)) {
      if (entry.path().extension() != ".room") continue;
      auto file = world::ReadRoomFile(entry.path());
      if (file->Type != world::RoomTypes::Common) continue;
      if (file->Name.find("MIN") != std::string::npos) smallest = file;
      common.push_back(std::move(file));
    }
    // Directories are listed in no particular order. Sorting by name gives the plan the same input
    // each time, to go with the fixed seed.
    std::ranges::sort(common, {}, &world::RoomFile::Name);
    files = std::make_shared<world::FloorPlan::Rooms>(common);
    engine::Random chance(7);
    world::FloorPlan plan(common, smallest, chance);
    plan.PrepareInitialRoom();
    for (size_t i = 0; i < wanted; ++i) plan.PrepareRoom();
    // Branches count as rooms, but the number is only checked between rooms of the main way. If
    // there are four and the next one has a branch, the floor ends up with six. Each pass adds at
    // least one, so at most five are taken.
    while (rooms < wanted) {
      const auto info = plan.TakePreparedRoom();
      middles.push_back(plan.CenterOf(*info));
      AddRoom(plan, *info);
      for (const world::RoomInfo* branch : info->GetBranchChildren()) AddRoom(plan, *branch);
    }
  }

  void AddRoom(const world::FloorPlan& plan, const world::RoomInfo& info) {
    ++rooms;
    // Points to one room file but shares ownership of the whole list, so the file stays alive
    // after the plan, a local of AddRooms, is gone.
    const std::shared_ptr<const world::RoomFile> file(files, info.RoomRotation->Room);
    const auto find = [this](std::string_view path) { return assets.Template(path); };
    const engine::Object& made = world::MakeRoomTemplate(templates, file, find).Owner();
    world::Room& room = engine::Instantiate(made).Need<world::Room>();
    room.Place(*info.RoomRotation, plan.CenterOf(info), 0);
    for (const world::RoomItemPlaceholder& item : room.items) AddItem(room, item);
  }

  // As many things as the game would put there.
  void AddItem(world::Room& room, const world::RoomItemPlaceholder& item) {
    constexpr const char* models[] = {"props/common/barrel", "props/common/crate", "props/common/rocks",
                                      "props/common/rocks_large", "props/interactive/chest"};
    engine::Object& object = room.Owner().AddChild("item");
    object.SetLocalPosition(item.position);
    object.SetLocalRotation(item.rotation);
    // The remainder keeps the index within the five models, whatever the type: 7 becomes 2, which
    // is rocks.
    AddModel(object, models[static_cast<size_t>(item.itemType) % std::size(models)]);
  }

  engine::Object& Add(const std::string& path) { return engine::Instantiate(*assets.Template(path)); }

  static void AddModel(engine::Object& object, const char* model) {
    object.Add<engine::ModelView>().SetModel(engine::Models::Shipped().Get(model));
  }

  engine::World world{true};
  engine::Assets assets{{engine::ContentFolder()}};
  engine::Scene templates{"Rooms", false};
  std::shared_ptr<world::FloorPlan::Rooms> files;
  engine::Object* hero;
  engine::CameraView* camera;
  std::vector<Vector2> middles;  // of the main way's rooms
  size_t rooms = 0;
};

constexpr int steps = 40;

void Draw(benchmark::State& state, const std::string& kind) {
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("mesa_glthread", "true", true);
  const engine::Window window("Floor");
  engine::Renderer renderer;
  engine::Target target(1280, 720);
  engine::DrawList list;
  Floor floor(kind);

  // Returns the seconds spent on ShowScenes and Draw. Walk, which also advances the world by a
  // frame, comes before the clock starts. Step 10 of 40 puts the hero at a share of 0.25, and step
  // 50 does so again.
  const auto draw = [&](int step) {
    floor.Walk(static_cast<float>(step % steps) / steps);
    const auto start = std::chrono::steady_clock::now();
    engine::ShowScenes(list);
    renderer.Draw(list, target);
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
  };
  for (int step = 0; step < steps; ++step) {  // everything is seen once, and reaches the graphics card
    draw(step);
    target.Read();  // the driver catches up
  }

  int step = 0, calls = 0;
  size_t triangles = 0, allocated = 0;
  for (auto _ : state) {
    renderer.ResetCost();
    // Read before draw, so the allocations of Walk count although its time doesn't.
    const size_t before = allocations;
    state.SetIterationTime(draw(step++));
    allocated += allocations - before;
    calls = std::max(calls, renderer.Spent().calls);
    triangles = std::max(triangles, renderer.Spent().triangles);
    target.Read();
  }
  // Calls and triangles are the highest of a single frame, as the cost is reset before each. The
  // allocations are the sum over all 40.
  state.counters["draw calls"] = calls;
  state.counters["triangles"] = static_cast<double>(triangles);
  state.counters["allocations"] = static_cast<double>(allocated);
}
// Fixing the iterations at steps makes the timed loop one full walk, over the same places as the
// warm-up. With manual time, the seconds given to SetIterationTime are what is reported.
#define FLOOR(kind) \
  BENCHMARK_CAPTURE(Draw, kind, #kind)->Iterations(steps)->UseManualTime()->Unit(benchmark::kMillisecond)
FLOOR(mineshaft);
FLOOR(catacomb);
FLOOR(sewers);
FLOOR(icecave);

}  // namespace

BENCHMARK_MAIN();

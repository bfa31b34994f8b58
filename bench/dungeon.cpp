// The cost of a dungeon in the real game, while the hero walks through it and while fighting 30 monsters: CPU time per
// frame, without drawing and for drawing. The graphics driver has threads of its own, whose work isn't counted. Also
// checks that no memory is kept for rooms that the hero has left.
#include <malloc.h>

#include <cstdlib>

#include "bench/Limits.h"
#include "engine/input/Input.h"
#include "engine/render/components/Drawable.h"
#include "engine/render/device/Window.h"
#include "engine/render/drawing/Renderer.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/combat/CreatureStats.h"
#include "game/config/DungeonThemes.h"
#include "game/config/Tables.h"
#include "game/creatures/hero/HeroBody.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/foundation/geometry/Ground.h"
#include "game/run/MonsterSpawner.h"
#include "game/run/Run.h"
#include "game/run/pools/MonsterPool.h"
#include "game/run/pools/RoomItemPool.h"
#include "game/run/pools/RoomPool.h"
#include "tests/bots/GameDriver.h"

namespace {

using config::Theme;

struct Dungeon {
  explicit Dungeon(const app::StartOptions& start) : game({.offscreen = true, .seed = 1, .start = start}) {
    game.EnterLocation();
  }

  GameDriver game;
};

// Makes the hero walk on without stopping.
class Walk : public Dungeon {
 public:
  // The base class enters the location first, so the hero already exists when the body below asks
  // the session for him.
  explicit Walk(Theme theme) : Dungeon({.emptyDungeon = theme}) {
    // The handler keeps `this`, so a Walk must stay at one address. As a member of the derived
    // class, the connection is destroyed before the game in the base class.
    roomChanged =
        app::Session<creatures::HeroBody>().roomChanged.Connect([this](world::Room*, world::Room*) { ++rooms; });
    engine::Input::AddKey(engine::Key::W, true);
  }
  // The key is set through a static call and not on this game, so it is released here, before the
  // next scene starts.
  ~Walk() { engine::Input::AddKey(engine::Key::W, false); }

  // Counts from the rooms passed so far: after 2 rooms, PassRooms(200) runs frames until `rooms`
  // is 202.
  void PassRooms(int count) {
    for (const int end = rooms + count; rooms < end;) game.Frame();
  }

 private:
  engine::Connection roomChanged;
  int rooms = 0;
};

// Everyone is invulnerable, so that the fight never ends.
class Fight : public Dungeon {
 public:
  explicit Fight(int count) : Dungeon({.dungeon = 1}) {
    using enum config::MonsterType;
    // Repeats every six monsters: 30 of them are 10 Melee, 10 Zerg, 5 Heavy and 5 Range.
    constexpr config::MonsterType pack[] = {Melee, Zerg, Heavy, Range, Zerg, Melee};
    app::Game& session = app::App::Game();
    hero.Stats().invulnerable = true;
    const engine::Object& location = *app::Session<run::Run>().Owner().Parent();
    run::MonsterSpawner monsters({session, app::App::Service<assets::Templates>(), app::App::Service<config::Tables>(),
                                  app::App::Service<app::Gates>(), app::App::Service<presentation::SoundHandler>(),
                                  location.Need<run::RoomPool>(), location.Need<run::RoomItemPool>(),
                                  location.Need<run::MonsterPool>()});
    engine::Random random(1);
    for (int i = 0; i < count; ++i) {
      // In steps of 12 degrees, 30 monsters form one full circle around the hero. With more, the
      // places repeat: monster 30 starts where monster 0 did.
      const engine::Vector2 position =
          hero.LocalPosition() + foundation::AngleToDir(12.0f * static_cast<float>(i)) * 2.5f;
      auto& monster = monsters.Spawn(pack[i % std::size(pack)], *hero.CurrentRoom(), position, random);
      monster.Stats().invulnerable = true;
    }
    // Lets the fight get going. This happens in the constructor, so it is never part of a measured
    // time.
    for (int i = 0; i < 300; ++i) game.Frame();
  }

 private:
  // Initialized after the base class has entered the location and before the constructor's body,
  // which already uses it.
  creatures::HeroBody& hero = app::Session<creatures::HeroBody>();
};

// Takes a function that makes the scene, not the scene itself, so that the window and the renderer
// exist before the game starts and are destroyed after it.
template <class Scene>
void Measure(Limits& limits, const std::string& name, Scene make) {
  // Gives 9 * 30 = 270 times for frames and 9 for drawing.
  constexpr int drawnFrames = 9, framesBetween = 30;
  const engine::Window window("Dungeon");
  engine::Renderer renderer;
  engine::RenderTarget target(1280, 720);
  engine::DrawList list;
  const auto dungeon = make();

  std::vector<double> frames, drawing;
  for (int i = 0; i < drawnFrames; ++i) {
    for (int k = 0; k < framesBetween; ++k) frames.push_back(TimeOf([&] { dungeon->game.Frame(); }));
    // Starts the count again for each drawing, so the draw calls and triangles reported at the end
    // are those of the last one only.
    renderer.ResetCost();
    drawing.push_back(TimeOf([&] {
      engine::BuildDrawList(list);
      renderer.Draw(list, target);
    }));
    target.Read();  // wait for the driver to finish
  }
  std::ranges::sort(frames);
  std::ranges::sort(drawing);
  // With 270 sorted times, the median is at index 135 and the 99th percentile at 270 * 99 / 100 =
  // 267, which leaves out the two slowest frames.
  limits.AtMost(name + ", frame without drawing", frames[frames.size() / 2], 0.3, "ms");
  limits.AtMost("  99th percentile", frames[frames.size() * 99 / 100], 4, "ms");
  limits.AtMost("  drawing the frame", drawing[drawing.size() / 2], 2, "ms");
  limits.AtMost("  draw calls", renderer.TotalCost().calls, 90, "calls");
  limits.AtMost("  triangles", static_cast<double>(renderer.TotalCost().triangles), 150'000, "triangles");
}

// Returns a pointer because the walk's handler refers to its address. Two rooms are passed first,
// so that entering the dungeon isn't measured.
std::unique_ptr<Walk> WalkThrough(Theme theme) {
  auto walk = std::make_unique<Walk>(theme);
  walk->PassRooms(2);
  return walk;
}

double FrameOfACrowd() {
  Fight fight(1000);
  return MedianOf(60, [&] { fight.game.Frame(); });
}

// Large blocks that malloc maps separately are counted in hblkhd and not in uordblks, so the sum
// of both is needed.
double KilobytesInUse() {
  const struct mallinfo2 memory = mallinfo2();
  return static_cast<double>(memory.uordblks + memory.hblkhd) / 1024;
}

// The result can be negative if memory was released in the meantime, which also meets the limit. A
// limit of 50 KB for 200 rooms allows 256 bytes for each.
double KilobytesKept() {
  Walk walk(Theme::Mineshaft);
  walk.PassRooms(2000);  // until the pools have reached their final size
  const double before = KilobytesInUse();
  walk.PassRooms(200);
  return KilobytesInUse() - before;
}

}  // namespace

int main() {
  // Both variables have to be set before the first window is created, since SDL and the driver
  // read them when they start. `true` replaces a value that is already set.
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  setenv("mesa_glthread", "true", true);  // a thread for the driver, so that its work isn't counted
  Limits limits;
  for (const Theme theme : config::dungeonThemes)
    Measure(limits, std::string(engine::NameOf(theme)), [theme] { return WalkThrough(theme); });
  Measure(limits, "30 monsters", [] { return std::make_unique<Fight>(30); });
  limits.AtMost("1,000 monsters, frame without drawing", FrameOfACrowd(), 12, "ms");
  limits.AtMost("memory still in use after leaving 200 rooms", KilobytesKept(), 50, "KB");
  return limits.ExitCode();
}

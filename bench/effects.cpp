// The cost per frame of the effects in a fight: twelve monsters and the hero each strike about once a second, and all
// of them are burning. Drawing takes three draw calls, no matter how many effects there are.
#include "bench/Limits.h"
#include "engine/assets/Assets.h"
#include "engine/core/Time.h"
#include "engine/data/Folders.h"
#include "engine/render/components/CameraView.h"
#include "engine/render/components/Drawable.h"
#include "game/Components.h"
#include "game/assets/Templates.h"
#include "game/presentation/effects/ParticlesManager.h"
#include "tests/support/TestWorld.h"

namespace {

struct Fight {
  Fight() {
    RegisterComponents();
    particles.Init(templates);
    world.Main().AddObject("Camera").Add<engine::CameraView>();
    for (int i = 0; i < 13; ++i) {
      fighters.push_back(&world.Main().AddObject("Fighter"));
      fighters.back()->SetPosition({i * 0.7f, 0, i % 3 * 1.0f});
    }
    for (int i = 0; i < 120; ++i) Frame();  // fill the pools
  }

  void Frame() {
    Strike();
    world.Frames();
  }

  void Strike() {
    engine::Object& fighter = *fighters[static_cast<size_t>(count) % fighters.size()];
    if (++count % 5 != 0) return;
    particles.PlayHit(fighter, "effect/swing/ember", {});
    particles.PlayHit(fighter, "effect/hit/blow", {});
    particles.PlayOn(fighter, "effect/others/vfx_others_standartblood");
    if (!particles.HasEffect(fighter, "effect/state/burn")) particles.PlayOn(fighter, "effect/state/burn", 5);
  }

  TestWorld world;
  engine::Assets assets{{engine::ContentFolder()}};
  assets::Templates templates{assets};
  presentation::ParticlesManager& particles = world.Main().AddObject("Game").Add<presentation::ParticlesManager>();
  std::vector<engine::Object*> fighters;
  int count = 0;
};

void MeasureAFight(Limits& limits) {
  Fight fight;
  engine::DrawList list;
  size_t sprites = 0;
  const double time = MedianOf(600, [&] {
    fight.Frame();
    engine::BuildDrawList(list);
    sprites = std::max(sprites, list.sprites.size());
  });
  limits.AtMost("frame with the effects of a fight", time, 0.05, "ms");
  limits.AtMost("  sprites", static_cast<double>(sprites), 500, "sprites");
}

// The first time that an effect appears, its template has to be read.
double FirstUseOfAnEffect() {
  Fight fight;
  const auto effects = fight.assets.TemplatesIn("Prefabs/Common/effect/");
  const double total = MedianOf(10, [&] {
    engine::Assets newAssets({engine::ContentFolder()});
    assets::Templates templates(newAssets);
    for (const std::string& path : effects) templates.GetFromPool<presentation::ParticlesControl>(path);
  });
  return total / static_cast<double>(effects.size());
}

}  // namespace

int main() {
  Limits limits;
  MeasureAFight(limits);
  limits.AtMost("first use of an effect", FirstUseOfAnEffect(), 0.4, "ms");
  return limits.ExitCode();
}

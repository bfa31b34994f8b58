#include <set>

#include "engine/animation/Animator.h"
#include "engine/animation/WeaponTrail.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Models.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/creatures/BaseCreature.h"
#include "game/foundation/geometry/Ground.h"
#include "tests/support/TestWorld.h"

namespace {

using engine::TrailInfo;
using engine::Vector3;

// Plays every attack animation that a template's creature has.
struct AttackPlayback {
  AttackPlayback(TestWorld& world, const engine::Object& creature)
      : animator(world.Add("AttackPlayback").Add<engine::Animator>()),
        model(engine::Models::Shipped().Get(creature.AllInSubtree<engine::ModelView>().at(0)->path)) {
    animator.plan = "creature";  // the state machine that chooses the clips
    animator.clips = creature.Need<engine::Animator>().clips;
    animator.OnEnable();
  }

  template <class Visit>
  void ForEachAttack(Visit visit) {
    std::set<const engine::Clip*> seen;
    for (int type = 0; type <= 8; ++type) {  // the last clip is attack8
      for (const int subtype : {0, 1}) {
        animator.Set("attack_type", type);
        animator.Set("attack_subtype", subtype);
        animator.Play("base.attack", 0);
        if (seen.insert(animator.CurrentClip()).second) visit(*animator.CurrentClip());
      }
    }
  }

  // The weapon's transform at this point of the attack animation.
  engine::Matrix WeaponTransform(const std::string& weapon, float time) {
    animator.Play("base.attack", time);
    std::vector<engine::PartPose> pose;
    animator.Pose(model, pose);
    std::vector<engine::Matrix> transforms;
    PlaceParts(model.Skeleton(), pose, {}, transforms);
    return transforms.at(static_cast<size_t>(FindPart(model.Skeleton(), weapon)));
  }

  engine::Animator& animator;
  const engine::Model& model;
};

float LengthOf(const TrailInfo& trail) {
  float length = 0;
  for (size_t i = 1; i < trail.poses.size(); ++i)
    length += engine::Distance(trail.poses[i - 1].outer, trail.poses[i].outer);
  return length;
}

void ExpectTrailsOnTheBlade(AttackPlayback& playback, const engine::WeaponTrail& weaponTrail) {
  playback.ForEachAttack([&](const engine::Clip& clip) {
    SCOPED_TRACE(weaponTrail.weapon + ", " + clip.name);
    const TrailInfo trail(clip, playback.model, weaponTrail);
    ASSERT_TRUE(trail.IsAssigned());
    const bool isHeld = trail.timeEnd >= 1;  // in a dash, only the body moves, not the weapon
    if (!isHeld) {
      EXPECT_GT(LengthOf(trail), 0.8f);
    }

    for (const float fraction : {0.0f, 0.3f, 0.8f, 1.0f}) {
      const float time = engine::Lerp(trail.timeStart, trail.timeEnd, fraction);
      // Blades are on the y axis of their weapon. Some point down.
      const Vector3 tip =
          playback.WeaponTransform(weaponTrail.weapon, time).Inverse().TransformPoint(trail.At(time).outer);
      EXPECT_NEAR(tip.x, 0, 0.05f) << time;
      EXPECT_NEAR(tip.z, weaponTrail.forwardOffset, 0.05f) << time;
      EXPECT_GT(std::abs(tip.y), 0.4f) << time;
    }
  });
}

}  // namespace

TEST(TrailsTest, TrailsFollowTheBladeInEveryAttack) {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  const std::pair<const char*, int> folders[] = {{"Prefabs/Players/Bases/", 2}, {"Prefabs/Monsters/", 12}};
  for (const auto& [folder, fewestArmed] : folders) {
    int armed = 0;
    for (const std::string& path : assets.TemplatesIn(folder)) {
      const engine::Object& creature = *assets.Template(path);
      const auto weaponTrails = creature.AllInSubtree<engine::WeaponTrail>();
      if (weaponTrails.empty()) continue;
      SCOPED_TRACE(path);
      ++armed;
      AttackPlayback playback(world, creature);
      for (const engine::WeaponTrail* weaponTrail : weaponTrails) ExpectTrailsOnTheBlade(playback, *weaponTrail);
    }
    EXPECT_GE(armed, fewestArmed) << folder;
  }
}

// Arrows start at the height of the bow, but above the centre of the drow instead of at the bow itself, because what
// they hit depends on where on the floor they start.
TEST(ArrowsTest, LeaveFromTheHeightOfTheBow) {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  for (const char* path : {"Prefabs/Players/Bases/Drow/drow_female", "Prefabs/Monsters/arena_drow"}) {
    const engine::Object& drow = *assets.Template(path);
    const engine::Object* start = drow.Need<creatures::BaseCreature>().ProjectileHolder();
    ASSERT_TRUE(start) << path;
    const Vector3 bow = AttackPlayback(world, drow).WeaponTransform("bow", 0.5f).TransformPoint({});
    EXPECT_NEAR(start->LocalPosition().y, bow.y, 0.1f);
    EXPECT_EQ(foundation::To2(start->LocalPosition()), engine::Vector2());
  }
}

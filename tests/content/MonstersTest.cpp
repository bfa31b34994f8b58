/*
 * Loads and instantiates the template of each monster in the tables, then compares it with its
 * row, its animations and its model. The walking speed is checked against one measured from the
 * model: the lowest corner of each leg is followed through the walk clip, and the longest step
 * gives the speed.
 */
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/data/Folders.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "game/config/MonsterRecords.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "tests/support/GameTables.h"
#include "tests/support/TestWorld.h"

using engine::Vector3;

namespace {

// The corner of a part's bounding box that is lowest in the model, in the part's own space.
Vector3 FootOf(const engine::Box& box, const engine::Matrix& transform) {
  Vector3 lowest;
  // Higher than any corner, so that the first one is taken.
  float height = 1e9f;
  for (int corner = 0; corner < 8; ++corner) {
    // Each bit of the number chooses one side of the box: corner 5, binary 101, has the lowest x
    // and z and the highest y.
    const Vector3 point{corner & 1 ? box.Min().x : box.Max().x, corner & 2 ? box.Min().y : box.Max().y,
                        corner & 4 ? box.Min().z : box.Max().z};
    // A corner must be clearly lower to replace an earlier one. Otherwise, rounding would decide
    // between the corners of a level sole.
    if (transform.TransformPoint(point).y >= height - 0.001f) continue;
    lowest = point;
    height = transform.TransformPoint(point).y;
  }
  return lowest;
}

// The speed at which a creature must move so that its feet don't slide: each foot is on the ground for half of the
// cycle and moves back meanwhile. 0 for creatures without feet.
float SpeedOfFeet(const engine::Model& model, const engine::Clip& walk) {
  std::vector<engine::Matrix> transforms;
  float longestStep = 0;
  for (const engine::Clip::Track& track : walk.tracks) {
    const int part = engine::FindPart(model.Skeleton(), track.part);
    if (part < 0 || !track.part.starts_with("leg")) continue;
    const auto leg = static_cast<size_t>(part);
    // The foot is chosen once, with the model at rest. The same point is then followed through the
    // clip, even if another corner is lower for a while.
    engine::PlaceParts(model.Skeleton(), {}, {}, transforms);
    const Vector3 foot = FootOf(model.Bounds(part), transforms[leg]);
    float front = -1e9f, back = 1e9f;
    for (int step = 0; step < 40; ++step) {
      std::vector<engine::PartPose> pose(model.Skeleton().size());
      pose[leg] = track.At(static_cast<float>(step) / 40);
      engine::PlaceParts(model.Skeleton(), pose, {}, transforms);
      const float z = transforms[leg].TransformPoint(foot).z;
      front = std::max(front, z), back = std::min(back, z);
    }
    longestStep = std::max(longestStep, front - back);
  }
  // The step is made in half of the cycle, hence the 2: a step of 0.5 in a clip of length 0.8
  // needs a speed of 1.25.
  return 2 * longestStep / walk.length;
}

}  // namespace

// Each can be loaded, matches its row, has all animations, and walks without sliding.
TEST(ContentTest, EveryMonsterHasAMatchingTemplate) {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder(), engine::BuiltContentFolder()});
  for (const config::MonsterParametersRow& row : GameTables().monstersParameters) {
    SCOPED_TRACE(row.Id);
    const auto address = assets.Locate(row.ResourcesPath);
    // The result of the request is read only after the world has run some frames, here and after
    // loading.
    world.Frames(2);
    ASSERT_EQ(address.Value().size(), 1u);
    const auto found = assets.Load(address.Value().front());
    world.Frames(2);
    engine::Object& body = engine::Instantiate(*found.Value(), &world.Add());

    auto& monster = body.Need<creatures::BaseMonster>();
    EXPECT_EQ(monster.MonsterClass(), row.Class);
    EXPECT_EQ(monster.MonsterType(), row.Type);
    if (row.Type == config::MonsterType::Range) {
      EXPECT_TRUE(monster.ProjectileHolder()) << "otherwise it would shoot from its belly";
    }

    const auto& animator = body.Need<engine::Animator>();
    for (const char* clip : {"spawn", "idle", "walk", "attack", "hit", "stun", "dead"})
      EXPECT_TRUE(animator.FindClip(clip)) << clip;

    const auto& view = *body.GetInSubtree<engine::ModelView>();
    const engine::Model& model = *view.CurrentModel();
    for (const std::string& piece : view.pieces) EXPECT_GE(FindPart(model.Skeleton(), piece), 0) << piece;
    const float feet = SpeedOfFeet(model, *animator.FindClip("walk"));
    if (feet > 0) {
      // The speeds may differ by a tenth: feet with a speed of 2 allow about 1.8 to 2.2. The check
      // above also keeps creatures without feet from dividing by 0.
      EXPECT_NEAR(monster.AnimatorMoveSpeed() / feet, 1, 0.1f) << "the feet's speed is " << feet;
    }
    body.DestroyNow();
  }
}

#include <map>
#include <numeric>

#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ModelReader.h"
#include "engine/assets/Models.h"
#include "engine/data/Folders.h"
#include "game/Components.h"
#include "game/creatures/hero/GearLook.h"
#include "tests/support/TestWorld.h"

namespace {

using config::GearTypeEnum;
using engine::Clip;
using engine::Matrix;
using engine::Solid;
using engine::Vector3;

// A hero in one of their looks, or a companion.
class Figure {
 public:
  explicit Figure(const std::string& path)
      : look(path), model(engine::ReadModel(engine::ContentFolder() / "models", path)), skeleton(model.Skeleton()) {
    PlaceParts(skeleton, {}, {}, atRest);
  }

  void Pose(const Clip& clip, float time) {
    std::vector<engine::PartPose> pose(skeleton.size());
    clip.Pose(skeleton, time, pose);
    PlaceParts(skeleton, pose, {}, posed);
  }

  const std::string& Look() const { return look; }
  size_t PartCount() const { return skeleton.size(); }
  const std::string& PartName(size_t part) const { return skeleton[part].name; }

  float LowestPoint(size_t part) const {
    float lowest = 1e9f;
    for (const Solid& solid : model.parts[part].solids) {
      for (const Solid::Facet& facet : solid.facets)
        for (const Vector3 corner : facet) lowest = std::min(lowest, posed[part].TransformPoint(corner).y);
    }
    return lowest;
  }

  // Legs can stand still while the body moves, because they aren't attached to it. Returns how far the joint of such a
  // part is from where it would be if it were attached. 0 for all other parts.
  float DistanceFromBody(size_t part) const {
    constexpr int root = 0;
    if (skeleton[part].parent != root) return 0;
    const auto body = static_cast<size_t>(FindPart(skeleton, "body"));
    const Vector3 besideBody = atRest[body].Inverse().TransformPoint(atRest[part].Position());
    return Distance(posed[part].Position(), posed[body].TransformPoint(besideBody));
  }

  // The gear in this slot, including the part of the body that belongs to it
  std::vector<Solid> Gear(GearTypeEnum slot) const {
    std::vector<Solid> gear;
    for (size_t part = 0; part < skeleton.size(); ++part) {
      if (creatures::SlotOf(model, static_cast<int>(part)) != slot) continue;
      for (const Solid& solid : model.parts[part].solids) gear.push_back(solid.Transformed(posed[part]));
    }
    return gear;
  }

 private:
  std::string look;  // its path
  engine::ModelSource model;
  std::vector<engine::ModelPart> skeleton;
  std::vector<Matrix> atRest, posed;
};

// A hero's template shows one look, such as heroes/dwarf/1a. The others are in the same folder, except for the default
// clothes, heroes/dwarf. A companion has only one look.
std::vector<std::string> LooksOf(const std::string& shown) {
  if (!shown.starts_with("heroes/")) return {shown};
  const std::string hero = shown.substr(0, shown.rfind('/'));
  std::vector<std::string> looks = engine::Models::Shipped().Paths();
  std::erase_if(looks, [&](const std::string& path) { return path != hero && !path.starts_with(hero + "/"); });
  return looks;
}

// If several folders have a clip of the same name, the animator plays that of the first folder.
std::map<std::string, Clip> ClipsOf(const engine::Animator& animator) {
  std::map<std::string, Clip> clips;
  for (const std::string& folder : animator.clips) {
    for (const auto& file : std::filesystem::directory_iterator(engine::ContentFolder() / "animations" / folder))
      clips.emplace(file.path().stem(), engine::ReadClip(file));
  }
  return clips;
}

void ExpectSoundPoses(Figure& figure, const Clip& clip, float floor) {
  constexpr float deepest = 0.12f;  // the tip of a boot may dig in a little
  constexpr float farthest = 0.4f;  // in a lunge, clothes hide the gap between body and leg
  constexpr int moments = 20;
  std::vector<float> depths(figure.PartCount()), distances(figure.PartCount());
  for (int moment = 0; moment <= moments; ++moment) {
    figure.Pose(clip, static_cast<float>(moment) / moments);
    for (size_t part = 0; part < figure.PartCount(); ++part) {
      depths[part] = std::max(depths[part], floor - figure.LowestPoint(part));
      distances[part] = std::max(distances[part], figure.DistanceFromBody(part));
    }
  }
  for (size_t part = 0; part < figure.PartCount(); ++part) {
    EXPECT_LT(depths[part], deepest) << figure.PartName(part) << " sinks into the floor";
    EXPECT_LT(distances[part], farthest) << figure.PartName(part) << " stays behind when the body moves";
  }
}

// A convex solid, described by the planes around it. A point is inside if it is behind all of them.
struct Hull {
  explicit Hull(const Solid& solid) {
    for (const Solid::Facet& facet : solid.facets) {
      const Vector3 normal = NormalOf(facet);
      planes.push_back({normal, Dot(normal, facet.front())});
    }
  }

  float DepthOf(Vector3 point) const {  // 0 outside
    float depth = 1e9f;
    for (const Plane& plane : planes) {
      depth = std::min(depth, plane.distance - Dot(plane.normal, point));
      if (depth <= 0) return 0;
    }
    return depth;
  }

  struct Plane {
    Vector3 normal;
    float distance;  // from the origin
  };
  std::vector<Plane> planes;
};

// Points all over the surface of a solid
std::vector<Vector3> PointsOn(const Solid& solid) {
  std::vector<Vector3> points;
  for (const Solid::Facet& facet : solid.facets) {
    const Vector3 middle = std::accumulate(facet.begin(), facet.end(), Vector3()) / static_cast<float>(facet.size());
    points.push_back(middle);
    for (const Vector3 corner : facet) {
      points.push_back(corner);
      points.push_back((corner + middle) / 2);
    }
  }
  return points;
}

void ExpectWeaponsClearOfClothes(std::vector<Figure>& figures, const Clip& clip, float time) {
  std::vector<Hull> clothes;
  for (Figure& figure : figures) {
    figure.Pose(clip, time);
    for (const GearTypeEnum slot : {GearTypeEnum::Helmet, GearTypeEnum::BodyArmor})
      for (const Solid& solid : figure.Gear(slot))
        if (solid.convex) clothes.emplace_back(solid);
  }

  constexpr float barelyVisible = 0.03f;
  for (const Figure& figure : figures) {
    float deepest = 0;
    for (const Solid& solid : figure.Gear(GearTypeEnum::Weapon))
      for (const Vector3 point : PointsOn(solid))
        for (const Hull& hull : clothes) deepest = std::max(deepest, hull.DepthOf(point));
    EXPECT_LT(deepest, barelyVisible) << "the weapon of " << figure.Look() << " is stuck in the hero";
  }
}

}  // namespace

TEST(PosesTest, HeroesAndCompanionsStayAboveTheFloorAndInOnePiece) {
  TestWorld world;
  RegisterComponents();
  engine::Assets assets({engine::ContentFolder()});
  constexpr float lowestFlight = 0.4f;  // of companions, above the floor
  const std::pair<const char*, float> folders[] = {{"Prefabs/Players/Bases/", 0},
                                                   {"Prefabs/Companions/Figures/", lowestFlight}};
  for (const auto& [folder, height] : folders) {
    const std::vector<std::string> paths = assets.TemplatesIn(folder);
    EXPECT_FALSE(paths.empty()) << folder;
    for (const std::string& path : paths) {
      const engine::Object& creature = *assets.Template(path);
      const engine::ModelView& view = *creature.AllInSubtree<engine::ModelView>().at(0);
      const float floor = -height / view.Owner().LocalScale().y;
      const std::map<std::string, Clip> clips = ClipsOf(creature.Need<engine::Animator>());
      for (const std::string& look : LooksOf(view.path)) {
        Figure figure(look);
        for (const auto& [name, clip] : clips) {
          if (name == "spawn") continue;  // rises out of the floor
          SCOPED_TRACE(look + ", " + name);
          ExpectSoundPoses(figure, clip, floor);
        }
      }
    }
  }
}

// Players combine the gear of all looks.
TEST(PosesTest, HeroesOnDisplayHoldEveryWeaponClearOfEveryHelmetAndArmour) {
  for (const std::string hero : {"dwarf", "drow"}) {
    std::vector<Figure> figures;
    for (const std::string& look : LooksOf("heroes/" + hero + "/1a")) figures.emplace_back(look);
    for (const std::string clip : {"stand", "triumph"}) {
      SCOPED_TRACE(hero + "/" + clip);
      const auto file = engine::ContentFolder() / "animations" / hero / (clip + ".txt");
      for (const float time : {0.0f, 0.5f}) ExpectWeaponsClearOfClothes(figures, engine::ReadClip(file), time);
    }
  }
}

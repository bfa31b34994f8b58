#include "game/creatures/hero/GearLook.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace creatures {

using config::GearTypeEnum;
using engine::ModelSource;
using engine::Vector3;

namespace {

// The hero's own body, and the cape, which would hide the rest.
bool IsExcluded(std::string_view part) {
  constexpr std::string_view names[] = {"root", "head", "armR", "armL", "cape"};
  return std::ranges::count(names, part) > 0;
}

std::vector<engine::Matrix> RestPose(const ModelSource& model) {
  std::vector<engine::ModelPart> skeleton = model.Skeleton();
  skeleton.front().scale = 1;
  std::vector<engine::Matrix> transforms;
  PlaceParts(skeleton, {}, {}, transforms);
  return transforms;
}

Vector3 MiddleOf(const ModelSource& model) {
  const std::vector<engine::Matrix> transforms = RestPose(model);
  Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
  for (size_t i = 0; i < transforms.size(); ++i) {
    for (const engine::Solid& solid : model.parts[i].solids) {
      for (Vector3 corner : solid.facets | std::views::join) {
        const Vector3 p = transforms[i].TransformPoint(corner);
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
      }
    }
  }
  return (low + high) * 0.5f;
}

}  // namespace

// Parts not listed here belong to the same slot as their parent.
GearTypeEnum SlotOf(const ModelSource& look, int part) {
  static const std::map<std::string, GearTypeEnum> slots = {
      {"root", GearTypeEnum::BodyArmor}, {"head", GearTypeEnum::Helmet},    {"armR", GearTypeEnum::Armguard},
      {"armL", GearTypeEnum::Armguard},  {"legR", GearTypeEnum::Pants},     {"legL", GearTypeEnum::Pants},
      {"hips", GearTypeEnum::Pants},     {"axe", GearTypeEnum::Weapon},     {"bow", GearTypeEnum::Weapon},
      {"shield", GearTypeEnum::Offhand}, {"quiver", GearTypeEnum::Offhand}, {"amulet", GearTypeEnum::Amulet},
      {"ring", GearTypeEnum::Ring}};
  for (; part >= 0; part = look.parts[static_cast<size_t>(part)].parent) {
    const auto found = slots.find(look.parts[static_cast<size_t>(part)].name);
    if (found != slots.end()) return found->second;
  }
  return GearTypeEnum::BodyArmor;
}

ModelSource ExtractGear(const ModelSource& look, GearTypeEnum slot) {
  const bool isHeld = slot == GearTypeEnum::Weapon || slot == GearTypeEnum::Offhand;
  const std::vector<engine::Matrix> atRest = RestPose(look);
  ModelSource piece;
  piece.parts.push_back({{"root"}, {}});
  for (size_t i = 0; i < look.parts.size(); ++i) {
    ModelSource::Part part = look.parts[i];
    if (IsExcluded(part.name) || SlotOf(look, static_cast<int>(i)) != slot) continue;
    part.parent = engine::FindPart(piece.Skeleton(), look.parts[static_cast<size_t>(part.parent)].name);
    if (part.parent <= 0) {
      part.parent = 0;
      part.joint = atRest[i].Position();
      if (isHeld) part.rotation = {};
      if (slot == GearTypeEnum::Armguard) part.joint.x *= 0.4f;  // moves the two closer together
    }
    piece.parts.push_back(std::move(part));
  }
  piece.parts.front().joint = -MiddleOf(piece);
  return piece;
}

}  // namespace creatures

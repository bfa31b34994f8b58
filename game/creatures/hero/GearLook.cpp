#include "game/creatures/hero/GearLook.h"

#include <algorithm>
#include <map>
#include <ranges>

namespace creatures {

using config::GearTypeEnum;
using engine::ModelSource;
using engine::Vector3;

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

// Extracting gear

namespace {

// These parts aren't shown with the gear: the hero's own body, and the cape, which would hide the rest.
bool IsLeftOut(std::string_view part) {
  constexpr std::string_view names[] = {"root", "head", "armR", "armL", "cape"};
  return std::ranges::count(names, part) > 0;
}

// Returns where each part is while the model stands still.
std::vector<engine::Matrix> RestPose(const ModelSource& model) {
  std::vector<engine::ModelPart> skeleton = model.Skeleton();
  skeleton.front().scale = 1;  // the size of the hero doesn't matter for their gear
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

ModelSource ExtractGear(const ModelSource& look, GearTypeEnum slot) {
  const std::vector<engine::Matrix> atRest = RestPose(look);
  ModelSource piece;
  piece.parts.push_back({{"root"}, {}});
  constexpr int root = 0;

  for (size_t i = 0; i < look.parts.size(); ++i) {
    ModelSource::Part part = look.parts[i];
    if (IsLeftOut(part.name) || SlotOf(look, static_cast<int>(i)) != slot) continue;

    const std::string& parentName = look.parts[static_cast<size_t>(part.parent)].name;
    const int parent = engine::FindPart(piece.Skeleton(), parentName);
    const bool isAttachedToGear = parent > root;
    if (isAttachedToGear) {
      part.parent = parent;
    } else {
      // It was attached to the hero's body. Without the body, it stays where it was.
      part.parent = root;
      part.joint = atRest[i].Position();
      // Held items stand upright.
      if (slot == GearTypeEnum::Weapon || slot == GearTypeEnum::Offhand) part.rotation = {};
      // The two armguards are closer together than the hero's arms.
      if (slot == GearTypeEnum::Armguard) part.joint.x *= 0.4f;
    }
    piece.parts.push_back(std::move(part));
  }

  const Vector3 middle = MiddleOf(piece);
  piece.parts[root].joint = -middle;  // moves the whole piece
  return piece;
}

}  // namespace creatures

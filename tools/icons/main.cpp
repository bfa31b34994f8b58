// Renders the icons of gear that item cells show:
//
//   icons_tool FOLDER
//
// Each look of a piece gets its own icon in three sizes: 128/dwarf_helmet_3a.png, 64/any_ring_1a.png.
#include <fmt/format.h>

#include "engine/assets/ModelReader.h"
#include "engine/core/Enumeration.h"
#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "game/creatures/hero/GearLook.h"
#include "tools/icons/Drawing.h"

using config::GearTypeEnum;

namespace {

// A kind of gear, and the pose in which its outline is easiest to recognise.
struct Kind {
  // Also names the folder below heroes that the looks are read from, even for "any".
  std::string_view wearer;
  GearTypeEnum slot;
  engine::Vector3 angles;  // degrees: pitch, yaw and roll
  engine::Vector3 stretch = engine::one;
  float legAngle = 0;  // degrees by which each leg is spread

  std::string Name() const { return fmt::format("{}_{}", wearer, engine::Lowered(engine::NameOf(slot))); }
  std::string ModelFolder() const { return fmt::format("heroes/{}", wearer); }
};

// Rows that end early keep a stretch of one and legs that aren't spread.
constexpr Kind kinds[] = {
    {"dwarf", GearTypeEnum::Helmet, {12, 205, 0}, {0.88f, 1.1f, 1}},
    {"dwarf", GearTypeEnum::BodyArmor, {16, 203, 0}, {0.92f, 1.1f, 1}},
    {"dwarf", GearTypeEnum::Armguard, {10, 205, -8}, {1, 1.15f, 1}},
    {"dwarf", GearTypeEnum::Pants, {14, 200, 0}, {0.9f, 1.3f, 0.9f}, 8},
    {"dwarf", GearTypeEnum::Weapon, {0, 115, -42}, {1, 1, 1.15f}},
    {"dwarf", GearTypeEnum::Offhand, {6, 205, 0}},
    {"drow", GearTypeEnum::Helmet, {16, 200, 0}},
    {"drow", GearTypeEnum::BodyArmor, {16, 203, 0}},
    {"drow", GearTypeEnum::Armguard, {24, 205, -16}},
    {"drow", GearTypeEnum::Pants, {14, 200, 0}, {1.25f, 1, 1.25f}, 9},
    {"drow", GearTypeEnum::Weapon, {0, 115, -42}, {1, 1, 1.6f}},
    {"drow", GearTypeEnum::Offhand, {6, 205, -24}, {1.6f, 1, 1.6f}},
    {"any", GearTypeEnum::Amulet, {0, 180, 0}},
    {"any", GearTypeEnum::Ring, {14, 210, 0}},
};

// Spreads the legs, and keeps only one of two gloves.
std::vector<engine::PartPose> Pose(engine::ModelSource& piece, const Kind& kind) {
  // Parts must go before the pose gets its size, because pose[i] belongs to parts[i].
  if (kind.slot == GearTypeEnum::Armguard) {
    std::erase_if(piece.parts, [](const auto& part) { return part.name.ends_with('L'); });
  }
  std::vector<engine::PartPose> pose(piece.parts.size());
  for (size_t i = 0; i < pose.size(); ++i) {
    // The legs turn by opposite angles. Pieces without parts of these names keep their pose.
    if (piece.parts[i].name == "legR") pose[i].turn = engine::Rotation::Euler(0, 0, kind.legAngle);
    if (piece.parts[i].name == "legL") pose[i].turn = engine::Rotation::Euler(0, 0, -kind.legAngle);
  }
  return pose;
}

// The piece is taken by value because it is changed here: it gets its own shading and may lose
// parts. Pose has to run before the skeleton and the mesh are made, so that the part numbers in
// the vertices match the transforms.
engine::Mesh PosedMesh(engine::ModelSource piece, const Kind& kind) {
  piece.shading = {.variation = 0.03f, .atFeet = 0.9f, .atHeight = 1.06f};
  const std::vector<engine::PartPose> pose = Pose(piece, kind);
  // Separate factors fix the order of the three turns. Pitch enters with the opposite sign: 12 in
  // the table turns by -12 about x.
  const engine::Rotation turn = engine::Rotation::Euler(0, 0, kind.angles.z) *
                                engine::Rotation::Euler(-kind.angles.x, 0, 0) *
                                engine::Rotation::Euler(0, kind.angles.y, 0);
  std::vector<engine::Matrix> transforms;
  PlaceParts(piece.Skeleton(), pose, engine::Matrix::FromTransform({}, turn, kind.stretch), transforms);
  engine::Mesh mesh = piece.ToMesh();
  // Moving the positions is enough, since Drawing works out the normal of each facet from its
  // corners.
  for (engine::Vertex& v : mesh.vertices) v.position = transforms[v.part].TransformPoint(v.position);
  return mesh;
}

// Draws every look for every kind of the same wearer, so a hero's model is read again for each
// slot. The first error ends the run, and icons written until then remain.
void DrawAll(const std::filesystem::path& folder) {
  const std::filesystem::path models = engine::ContentFolder() / "models";
  for (const Kind& kind : kinds) {
    for (const auto& file : std::filesystem::directory_iterator(models / kind.ModelFolder())) {
      // The name without its extension serves twice: to find the model and as the end of the
      // icon's name.
      const std::string look = file.path().stem();
      const engine::ModelSource hero = engine::ReadModel(models, kind.ModelFolder() + "/" + look);
      // The costly part happens once per look and slot; the three sizes are averaged from the same
      // drawing.
      const icons::Drawing drawing(PosedMesh(creatures::ExtractGear(hero, kind.slot), kind));
      for (const int size : {128, 64, 32}) {
        const std::filesystem::path sizeFolder = folder / std::to_string(size);
        // Does nothing if the folder is already there.
        create_directories(sizeFolder);
        drawing.Sized(size).WritePng(sizeFolder / fmt::format("{}_{}.png", kind.Name(), look));
      }
    }
  }
}

}  // namespace

int main(int count, char** arguments) {
  try {
    // The count includes the name of the program.
    if (count != 2) throw std::invalid_argument("usage: icons_tool FOLDER");
    DrawAll(arguments[1]);
    return 0;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
  }
}

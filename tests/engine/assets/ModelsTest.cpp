/*
 * Checks solids by their signed volume, the text format by reading small model descriptions, and
 * the shipped models by loading them through engine::Models. The reader tests pass their text to
 * ReadModelFrom, which writes it to a fixed file in the test folder and reads it back, so a call
 * overwrites the model of the call before. ErrorOf takes the same path and turns an exception into
 * its message, so that a table of bad inputs can be compared as text.
 */
#include "engine/assets/Models.h"

#include <gmock/gmock.h>

#include <fstream>

#include "engine/assets/ModelReader.h"
#include "engine/data/Folders.h"

using engine::Mesh;
using engine::ModelSource;
using engine::Solid;
using engine::Vector3;
using testing::HasSubstr;

namespace {

// The volume of a solid. Only correct if it is closed and all facets are clockwise from outside.
float Volume(const Solid& solid) {
  float sum = 0;
  for (const Solid::Facet& facet : solid.facets) {
    // Splits the facet into a fan of triangles around its first corner and adds the signed volume
    // of the tetrahedron between each triangle and the origin. Parts outside the solid cancel out,
    // so the origin may lie anywhere, and so do the overlaps of a fan in a notched facet. A facet
    // that faces inwards subtracts, which pushes the sum out of the expected range. Facets with
    // fewer than three corners add nothing.
    for (size_t i = 2; i < facet.size(); ++i) sum += Dot(facet[0], Cross(facet[i - 1], facet[i])) / 6;
  }
  return sum;
}

ModelSource ReadModelFrom(const std::string& text) {
  const std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "models";
  std::filesystem::create_directories(folder);
  // The stream is a temporary that is closed at the end of this statement, so the text is on disk
  // before ReadModel opens the file.
  std::ofstream(folder / "model.txt") << text;
  return engine::ReadModel(folder, "model");
}

std::string ErrorOf(const std::string& text) {
  try {
    ReadModelFrom(text);
  } catch (const std::exception& error) {
    return error.what();
  }
  // Empty means that the text was read without an error. The table below expects some text in
  // every case, so a model that is wrongly accepted fails there.
  return "";
}

int Part(const ModelSource& model, std::string_view name) {
  // The result is an index into model.parts and can be compared with the parent of a part.
  return engine::FindPart(model.Skeleton(), name);
}

}  // namespace

TEST(SolidTest, SolidsAreClosedAndFaceOutwards) {
  const engine::Vector2 square[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  // Four by two, less two notches of area 1, leaves an area of 6. A plate of thickness 2 therefore
  // has a volume of 12.
  const engine::Vector2 crown[] = {{0, 0}, {4, 0}, {4, 2}, {3, 1}, {2, 2}, {1, 1}, {0, 2}};
  constexpr int manySides = 64;  // so that round shapes have nearly their exact volume
  const struct {
    const char* name;
    Solid solid;
    // Flat facets cut into round shapes, so these come out slightly below the exact volume. The
    // ring with radii 2 and 0.5 would have 2 * pi^2 * 2 * 0.5^2, about 9.87.
    float low, high;  // range of its volume
  } cases[] = {
      // Boxes take their size, balls, gems and rings their radii, and cylinders two radii and their height.
      {"plain box", Solid::Box({1, 2, 3}, 0), 6, 6},
      {"bevelled box", Solid::Box({1, 1, 1}, 0.1f), 0.93f, 0.96f},
      {"box without width at the top", Solid::Box({1, 1, 1}, 0, {0.0f, 1}), 0.5f, 0.5f},
      {"cylinder", Solid::Cylinder(1, 1, 1, manySides), 3.1f, 3.15f},
      {"cone", Solid::Cylinder(1, 0, 3, manySides), 3.1f, 3.15f},
      {"cone on its tip", Solid::Cylinder(0, 1, 3, manySides), 3.1f, 3.15f},
      {"ball", Solid::Ball({1, 1, 1}), 3.6f, 4.19f},
      {"gem", Solid::Gem({1, 1, 1}, 4, 0.5f), 1.33f, 1.34f},
      {"ring", Solid::Ring(2, 0.5f, manySides, manySides), 9.7f, 9.87f},
      {"half a ring", Solid::Ring(2, 0.5f, manySides, manySides, 0, 180), 4.85f, 4.94f},
      {"plate", Solid::Plate(2, square), 2, 2},
      {"plate with notches", Solid::Plate(2, crown), 12, 12},
      {"a mirrored gem", Solid::Gem({1, 1, 1}, 4, 0.5f).Mirrored(), 1.33f, 1.34f},
  };
  for (const auto& [name, solid, low, high] : cases) {
    // The margin absorbs rounding and lets low equal high: the plain box has to lie between 5.9999
    // and 6.0001.
    EXPECT_GT(Volume(solid), low - 1e-4f) << name;
    EXPECT_LT(Volume(solid), high + 1e-4f) << name;
  }
}

TEST(ModelSourceTest, HiddenSolidsAreSkipped) {
  const Solid parcel = Solid::Box({1, 1, 1}, 0), crumb = Solid::Box({0.1f, 0.1f, 0.1f}, 0);
  // Six faces of two triangles make 12. The crumb lies inside the parcel, and keeping it would
  // give 24.
  EXPECT_EQ(engine::MeshOf(std::vector{parcel, crumb}, {}).TriangleCount(), 12u);
}

TEST(ModelReaderTest, LeftSideMirrorsTheRightUnlessDefined) {
  const ModelSource model = ReadModelFrom(
      "body @0 1 0:\n"
      "  box 1 1 1 #FF0000\n"
      "armR @.5 0 0 r0 0 30:\n"
      "  box .2 .6 .2 @.1 -.3 0\n"
      "axe in armR @0 -.6 0:\n"
      "  box .1 1 .1\n"
      "hornR @.2 .5 0:\n"
      "hornL @-.3 .5 0:\n");
  // The text defines five parts, and the reader adds the root and armL. The axe gets no mirrored
  // twin although it hangs on armR. This is an assertion because the lines below index the parts.
  ASSERT_EQ(model.parts.size(), 7u) << "root, body, axe, two arms and two horns";
  const auto& armL = model.parts[static_cast<size_t>(Part(model, "armL"))];
  EXPECT_EQ(armL.joint, (Vector3{-0.5f, 0, 0}));
  // Mirroring negates the joint's x and the turn around z, so 30 degrees become -30.
  EXPECT_EQ(armL.rotation, engine::Rotation::Euler(0, 0, -30));
  // Mirroring alone would turn the facets inside out and make the volume negative, so this shows
  // that their corners were reversed as well.
  EXPECT_GT(Volume(armL.solids[0]), 0);
  // A mirrored hornR would be at -0.2, so -0.3 shows that the defined hornL was kept.
  EXPECT_EQ(model.parts[static_cast<size_t>(Part(model, "hornL"))].joint.x, -0.3f);
  EXPECT_EQ(model.parts[static_cast<size_t>(Part(model, "axe"))].parent, Part(model, "armR"));
}

TEST(ModelReaderTest, ErrorsNameTheLineAndWhatWasExpected) {
  // The line number is matched together with its colons, as it appears in the message. An empty
  // one matches anything, so the last case checks just the description. The case "like model"
  // relies on ReadModelFrom, which names its file model.txt, so that the model refers to itself.
  const struct {
    const char *text, *line, *expected;
  } cases[] = {
      {"box 1 1 1\nbox 1 one 1", ":2: ", "expected a number, found \"one\""},
      {"box 1 nan 1", ":1: ", "expected a number, found \"nan\""},
      {"box 1 1", ":1: ", "expected a number at the end"},
      {"bxo 1 1 1", ":1: ", "expected box, cyl, ball"},
      {"box 1 1 1 @0 0 0 z4", ":1: ", "expected an option"},
      {"box 1 1 1 #12345", ":1: ", "expected #RRGGBB"},
      {"plate .1 p0,0 2,2 2,0 0,1", ":1: ", "crosses itself"},
      {"like model", ":1: ", "contains itself"},
      {"900000000x box 1 1 1", ":1: ", "expected 1 to 100 copies"},
      {"2x props/lamp", ":1: ", "only shapes can have several copies"},
      {"cyl 1 1 1 n900000000", ":1: ", "expected 3 to 64 sides"},
      {"gem 1 1 1 n-6", ":1: ", "expected 3 to 64 sides"},
      {"ring 1 1 q0", ":1: ", "expected 3 to 64 sides"},
      {"armR:\nwithout armR\nbox 1 1 1", ":3: ", "there is no part \"armR\""},
      {"without root", ":1: ", "the root of a model can't be removed"},
      {"box 1 1 1 #FF0000\nrepaint #FF0001 #00FF00", ":2: ", "nothing has the colour #FF0001"},
      {"horn in head @0 0 0:", "", "attached to \"head\""},
  };
  for (const auto& [text, line, expected] : cases) {
    EXPECT_THAT(ErrorOf(text), testing::AllOf(HasSubstr(line), HasSubstr(expected))) << text;
  }
}

TEST(ContentTest, EveryModelCanBeReadAndHasASensibleTriangleCount) {
  engine::Models models(engine::ContentFolder() / "models");
  // These are the shipped files, so a change to the content can fail this test without any change
  // to the code.
  for (const std::string& path : models.Paths()) {
    const engine::Model& model = models.Get(path);
    EXPECT_GT(model.TriangleCount(), 0u) << path;
    EXPECT_LT(model.TriangleCount(), 6000u) << path;
  }
}

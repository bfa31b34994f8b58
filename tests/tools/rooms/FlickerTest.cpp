#include <fstream>

#include "tests/support/TempFolder.h"
#include "tools/rooms/RoomBuilder.h"

using engine::Vector3;

namespace {

constexpr float tolerance = 0.0005f;  // between two planes that count as the same

struct Triangle {
  std::array<Vector3, 3> corners;
  Vector3 normal;
  float distance;  // of its plane from the origin
};

std::vector<Triangle> TrianglesByDistance(const engine::Mesh& mesh) {
  std::vector<Triangle> triangles;
  for (size_t i = 0; i + 2 < mesh.vertices.size(); i += 3) {
    const engine::Vertex* v = &mesh.vertices[i];
    triangles.push_back({{v[0].position, v[1].position, v[2].position}, v->normal, Dot(v->normal, v->position)});
  }
  std::ranges::sort(triangles, {}, &Triangle::distance);
  return triangles;
}

bool AreInSamePlane(const Triangle& a, const Triangle& b) {
  return Dot(a.normal, b.normal) > 0 && std::ranges::all_of(b.corners, [&](Vector3 corner) {
           return std::abs(Dot(a.normal, corner) - a.distance) < tolerance;
         });
}

// Cuts off whatever is outside one side of a triangle in the same plane.
std::vector<Vector3> Cut(const std::vector<Vector3>& shape, Vector3 begin, Vector3 inwards) {
  std::vector<Vector3> rest;
  for (size_t i = 0; i < shape.size(); ++i) {
    const Vector3 from = shape[i], to = shape[(i + 1) % shape.size()];
    const float depth = Dot(inwards, from - begin), nextDepth = Dot(inwards, to - begin);
    if (depth >= 0) rest.push_back(from);
    if ((depth >= 0) != (nextDepth >= 0)) rest.push_back(from + (to - from) * (depth / (depth - nextDepth)));
  }
  return rest;
}

float OverlappingArea(const Triangle& a, const Triangle& b) {
  std::vector<Vector3> shape(a.corners.begin(), a.corners.end());
  for (size_t i = 0; i < 3; ++i)
    shape = Cut(shape, b.corners[i], Cross(b.normal, b.corners[(i + 1) % 3] - b.corners[i]));
  Vector3 sum;
  for (size_t i = 2; i < shape.size(); ++i) sum += Cross(shape[i - 1] - shape[0], shape[i] - shape[0]);
  return Length(sum) / 2;
}

struct FlickerTest : testing::TestWithParam<const char*> {};

}  // namespace

// If two surfaces are in the same plane, rounding decides which of them is visible, and the smallest movement of the
// camera changes that.
TEST_P(FlickerTest, SurfacesInTheSamePlaneDontOverlap) {
  constexpr float tooSmallToSee = 0.005f;
  const TempFolder folder;
  const auto file = folder.path / GetParam() / "hall.txt";
  std::filesystem::create_directories(file.parent_path());
  // Two floors with a free-standing wall on each, and stairs between them.
  std::ofstream(file) << "###11###\n"
                         "#111111#\n"
                         "#1111#1#\n"
                         "##//####\n"
                         "#000000#\n"
                         "#00#000#\n"
                         "#000000#\n"
                         "###00###\n"
                         "type Common\n";
  const auto triangles = TrianglesByDistance(rooms::BuildRoom(rooms::ReadBlueprint(file)).stone);
  for (auto a = triangles.begin(); a != triangles.end(); ++a) {
    for (auto b = a + 1; b != triangles.end() && b->distance < a->distance + tolerance; ++b) {
      if (!AreInSamePlane(*a, *b)) continue;
      const auto [x, y, z] = a->corners[0];
      ASSERT_LT(OverlappingArea(*a, *b), tooSmallToSee) << fmt::format("at {}, {}, {}", x, y, z);
    }
  }
}

INSTANTIATE_TEST_SUITE_P(, FlickerTest, testing::Values("mineshaft", "catacomb", "sewers", "icecave"),
                         [](const auto& kind) { return std::string(kind.param); });

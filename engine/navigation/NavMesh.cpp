#include "engine/navigation/NavMesh.h"

#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <DetourNavMeshQuery.h>
#include <Recast.h>

#include <cstring>
#include <numeric>
#include <stdexcept>

#include "engine/data/Binary.h"

namespace engine {

namespace {

// The ground is divided into cells. Those on which characters can walk form regions, and the outlines of these become
// polygons. All lengths are in metres, unless they are in cells.
constexpr float cellSize = 0.1f, cellHeight = 0.1f;
constexpr float highestStep = 0.5f, bodyHeight = 2;
constexpr float steepestSlope = 50;  // degrees
constexpr int mergeStep = 2;         // cells; where surfaces this close to each other merge, characters can walk
constexpr int smallestIsland = 100;  // cells; smaller regions without neighbours are removed
constexpr int smallestRegion = 400;  // cells; smaller regions are merged with a neighbour
constexpr float maxError = 1;        // of an outline, in cells
constexpr int longestSide = 0;       // of an outline; 0 means any length
constexpr int maxCorners = 6;        // of a polygon

// Queries
constexpr int longestPath = 256, maxSearchNodes = 2048;
constexpr float onMeshTolerance = 0.02f;  // points this close to the mesh are on it

void Require(bool success, const char* step) {
  if (!success) throw std::runtime_error(std::string("Can't build the navigation mesh: ") + step);
}

template <class T, void (*free)(T*)>
struct Deleter {
  void operator()(T* pointer) const { free(pointer); }
};
using Heightfield = std::unique_ptr<rcHeightfield, Deleter<rcHeightfield, rcFreeHeightField>>;
using Compact = std::unique_ptr<rcCompactHeightfield, Deleter<rcCompactHeightfield, rcFreeCompactHeightfield>>;
using Contours = std::unique_ptr<rcContourSet, Deleter<rcContourSet, rcFreeContourSet>>;
using Polygons = std::unique_ptr<rcPolyMesh, Deleter<rcPolyMesh, rcFreePolyMesh>>;

struct Bounds {
  float min[3] = {INFINITY, INFINITY, INFINITY}, max[3] = {-INFINITY, -INFINITY, -INFINITY};
  explicit Bounds(const std::vector<Vector3>& points) {
    for (const Vector3& point : points) {
      rcVmin(min, &point.x);
      rcVmax(max, &point.x);
    }
    max[1] += bodyHeight;
  }
};

class Baker {
 public:
  Baker(const NavGround& ground, float radius) : ground(ground), radius(radius), bounds(ground.triangles) {}

  std::vector<std::byte> Bake() {
    const Polygons polygons = FindPolygons(Erode(Rasterise()));
    for (int i = 0; i < polygons->nverts; ++i) polygons->verts[i * 3 + 1] = 0;  // makes the mesh flat
    return Pack(*polygons);
  }

 private:
  Heightfield Rasterise() {
    int width = 0, depth = 0;
    rcCalcGridSize(bounds.min, bounds.max, cellSize, &width, &depth);
    Heightfield field(rcAllocHeightfield());
    Require(rcCreateHeightfield(&context, *field, width, depth, bounds.min, bounds.max, cellSize, cellHeight),
            "creating the heightfield failed");

    const int count = static_cast<int>(ground.triangles.size() / 3);
    std::vector<int> corners(ground.triangles.size());
    std::iota(corners.begin(), corners.end(), 0);
    std::vector<unsigned char> areas(static_cast<size_t>(count), RC_NULL_AREA);
    const float* points = &ground.triangles.front().x;
    const int pointCount = static_cast<int>(ground.triangles.size());
    rcMarkWalkableTriangles(&context, steepestSlope, points, pointCount, corners.data(), count, areas.data());
    Require(rcRasterizeTriangles(&context, points, pointCount, corners.data(), areas.data(), count, *field, mergeStep),
            "rasterising the triangles failed");
    return field;
  }

  Compact Erode(const Heightfield& field) {
    const int height = static_cast<int>(bodyHeight / cellHeight), step = static_cast<int>(highestStep / cellHeight);
    Compact compact(rcAllocCompactHeightfield());
    Require(rcBuildCompactHeightfield(&context, height, step, *field, *compact), "building the spans failed");
    for (const Box& obstacle : ground.obstacles) {
      const Vector3 min = obstacle.Min(), max = obstacle.Max();
      rcMarkBoxArea(&context, &min.x, &max.x, RC_NULL_AREA, *compact);
    }
    Require(rcErodeWalkableArea(&context, static_cast<int>(std::ceil(radius / cellSize)), *compact),
            "eroding the edges failed");
    return compact;
  }

  Polygons FindPolygons(const Compact& compact) {
    Require(rcBuildDistanceField(&context, *compact), "building the distance field failed");
    Require(rcBuildRegions(&context, *compact, 0, smallestIsland, smallestRegion), "building the regions failed");
    Contours contours(rcAllocContourSet());
    Require(rcBuildContours(&context, *compact, maxError, longestSide, *contours), "building the contours failed");
    Polygons polygons(rcAllocPolyMesh());
    Require(rcBuildPolyMesh(&context, *contours, maxCorners, *polygons) && polygons->npolys > 0,
            "there is no walkable area");
    for (int i = 0; i < polygons->npolys; ++i) polygons->flags[i] = 1;  // queries skip polygons without flags
    return polygons;
  }

  std::vector<std::byte> Pack(const rcPolyMesh& polygons) {
    dtNavMeshCreateParams params{};
    params.verts = polygons.verts;
    params.vertCount = polygons.nverts;
    params.polys = polygons.polys;
    params.polyAreas = polygons.areas;
    params.polyFlags = polygons.flags;
    params.polyCount = polygons.npolys;
    params.nvp = polygons.nvp;
    params.walkableHeight = bodyHeight;
    params.walkableRadius = radius;
    params.walkableClimb = highestStep;
    rcVcopy(params.bmin, polygons.bmin);
    rcVcopy(params.bmax, polygons.bmax);
    params.bmin[1] = 0;
    params.bmax[1] = 1;
    params.cs = cellSize;
    params.ch = cellHeight;
    params.buildBvTree = true;

    unsigned char* data = nullptr;
    int size = 0;
    Require(dtCreateNavMeshData(&params, &data, &size), "creating the mesh data failed");
    BinaryWriter file;
    file.Bytes(data, static_cast<size_t>(size));
    dtFree(data);
    const std::string packed = file.Take();
    const auto bytes = std::as_bytes(std::span(packed));
    return {bytes.begin(), bytes.end()};
  }

  const NavGround& ground;
  const float radius;
  const Bounds bounds;
  rcContext context{false};
};

}  // namespace

std::vector<std::byte> BakeNavMesh(const NavGround& ground, float radius) {
  Require(!ground.triangles.empty(), "there are no triangles");
  return Baker(ground, radius).Bake();
}

struct NavMesh::Parts {
  dtNavMesh mesh;
  dtNavMeshQuery query;
  dtQueryFilter filter;

  // These find the polygon that is nearest to a point, and its nearest point. They return 0 if there is none. Heights
  // don't matter, because the mesh is flat.

  // Up to this far away.
  dtPolyRef FindWithin(float distance, Vector3 point, Vector3& nearest) const {
    point.y = 0;
    const float extents[] = {distance, 1, distance};
    dtPolyRef polygon = 0;
    query.findNearestPoly(&point.x, extents, &filter, &polygon, &nearest.x);
    return polygon;
  }

  // Up to 2.5 m away. Most points are on the mesh, so this checks the one or two polygons there first.
  dtPolyRef FindNear(Vector3 point, Vector3& nearest) const {
    const dtPolyRef closest = FindWithin(onMeshTolerance, point, nearest);
    const bool isOnMesh = closest && std::hypot(nearest.x - point.x, nearest.z - point.z) < onMeshTolerance;
    return isOnMesh ? closest : FindWithin(2.5f, point, nearest);
  }

  // Up to 50 m away, for characters that have ended up inside a wall and must be able to find their way out.
  dtPolyRef FindFar(Vector3 point, Vector3& nearest) const {
    const dtPolyRef polygon = FindNear(point, nearest);
    return polygon ? polygon : FindWithin(50, point, nearest);
  }
};

NavMesh::NavMesh(std::span<const std::byte> baked) : parts(std::make_unique<Parts>()) {
  // Verifies the checksum, because Detour trusts its input.
  BinaryReader file({reinterpret_cast<const char*>(baked.data()), baked.size()});
  const std::string_view bytes = file.Rest();
  auto* data = static_cast<unsigned char*>(dtAlloc(bytes.size(), DT_ALLOC_PERM));
  std::memcpy(data, bytes.data(), bytes.size());
  if (dtStatusFailed(parts->mesh.init(data, static_cast<int>(bytes.size()), DT_TILE_FREE_DATA))) {
    dtFree(data);
    throw std::runtime_error("The navigation mesh is damaged");
  }
  if (dtStatusFailed(parts->query.init(&parts->mesh, maxSearchNodes))) throw std::bad_alloc();
}

NavMesh::~NavMesh() = default;

Vector3 NavMesh::Nearest(Vector3 point) const {
  Vector3 nearest = point;
  parts->FindNear(point, nearest);
  return nearest;
}

bool NavMesh::Contains(Vector3 point) const {
  point.y = 0;
  Vector3 nearest;
  return parts->FindNear(point, nearest) != 0 && Distance(point, nearest) < onMeshTolerance;
}

std::optional<Vector3> NavMesh::Raycast(Vector3 from, Vector3 to) const {
  Vector3 start;
  const dtPolyRef polygon = parts->FindNear(from, start);
  if (!polygon) return from;
  to.y = 0;
  float fraction = 0, normal[3];
  int count = 0;
  dtPolyRef visited[longestPath];
  parts->query.raycast(polygon, &start.x, &to.x, &parts->filter, &fraction, normal, visited, &count, longestPath);
  if (fraction >= 1) return {};  // Detour returns FLT_MAX if nothing is in the way
  return start + (to - start) * fraction;
}

Vector3 NavMesh::Slide(Vector3 from, Vector3 to) const {
  Vector3 start, reached;
  const dtPolyRef polygon = parts->FindNear(from, start);
  if (!polygon) return from;
  to.y = 0;
  dtPolyRef visited[longestPath];
  int count = 0;
  parts->query.moveAlongSurface(polygon, &start.x, &to.x, &parts->filter, &reached.x, visited, &count, longestPath);
  return reached;
}

void NavMesh::FindPath(Vector3 from, Vector3 to, std::vector<Vector3>& corners) const {
  corners.clear();
  Vector3 start, end;
  const dtPolyRef first = parts->FindFar(from, start), last = parts->FindFar(to, end);
  if (!first || !last) return;

  dtPolyRef polygons[longestPath];
  int length = 0;
  parts->query.findPath(first, last, &start.x, &end.x, &parts->filter, polygons, &length, longestPath);
  if (length == 0 || polygons[length - 1] != last) return;

  Vector3 points[longestPath];
  int count = 0;
  parts->query.findStraightPath(&start.x, &end.x, polygons, length, &points[0].x, nullptr, nullptr, &count,
                                longestPath);
  corners.assign(points + std::min(count, 1), points + count);
}

}  // namespace engine

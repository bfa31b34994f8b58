/*
 * Fills a RoomFile with items, decorations and their colliders, and adds small props straight to
 * the room's stone mesh. Place() runs the steps in a fixed order: what the blueprint names comes
 * first, and later steps look through room.Items and room.Decorations to find out what space is
 * left. There is no separate map of occupied places, so moving a step changes what the others can
 * see. Most steps draw from one shared random generator, so an extra draw also changes what
 * follows. Directions called inwards point from a wall into the room.
 */
#include "tools/rooms/Furniture.h"

#include "engine/assets/ModelReader.h"
#include "engine/data/Folders.h"
#include "game/config/DungeonThemes.h"
#include "game/world/scenery/dressing/Dressing.h"
#include "tools/rooms/Props.h"
#include "tools/rooms/Scan.h"

namespace rooms {

using engine::Rotation;
using engine::Vector2;
using engine::Vector3;
using world::ItemType;

namespace {

constexpr float postDistance = 4.5f, nearestPost = 3, postDepth = 0.35f;
constexpr float torchDistance = 6, torchHeight = 2.1f;
constexpr float hangingHeight = 3.3f;
constexpr float lightDistance = 8;
constexpr float scatterDistance = 4, daisSize = 7.5f;
constexpr float heapSize = 2.4f;
// Each x counts along a corner's first axis, and each y along its second. At a wall, these run
// along it and into the room, so {-1, 0.8} lies 1 back along the wall and 0.8 in front of it.
// AddHeap() treats the first offset differently, so the order matters.
constexpr Vector2 heapInCorner[] = {{0.8f, 0.8f}, {1.95f, 0.75f}, {0.75f, 1.95f}},
                  heapAtWall[] = {{-1, 0.8f}, {0.15f, 0.75f}, {-0.45f, 1.8f}};

// The list must not be empty, as there would be nothing to return. The result refers into the list
// and doesn't outlive it.
template <class T>
const T& AnyOf(const std::vector<T>& choice, engine::Random& random) {
  return choice[static_cast<size_t>(random.Next(static_cast<int>(choice.size())))];
}

// Rounds down, but even the shortest face gets one post. PlacePosts() and PlaceBetweenPosts() must
// agree on this number. On a face of length 12 it is 2: the posts stand at 3 and 9, and the gap
// between them is at 6.
int PostsOn(const WallFace& face) {
  return std::max(1, static_cast<int>(face.Length() / postDistance));
}

// Facing away from the wall, at this height above the floor.
engine::Matrix AtWall(const WallFace& face, Vector2 position, float height) {
  return engine::Matrix::FromTransform({position.x, face.height + height, position.y},
                                       Rotation::Look({-face.inwards.x, 0, -face.inwards.y}));
}

// Returns a point beside a decoration at a wall. Its x axis runs along the wall, and its z axis into it.
Vector3 Beside(const world::RoomDecoration& decoration, float x, float z) {
  return decoration.position + decoration.rotation * Vector3{x, 0, z};
}

}  // namespace

// Keeps references, so all four arguments must outlive this object. The faces are found just once,
// so the grid's walls must not change afterwards.
Furniture::Furniture(const Blueprint& blueprint, world::RoomFile& room, engine::Mesh& stone, engine::Random& random)
    : blueprint(blueprint), room(room), stone(stone), random(random), faces(FindWallFaces(room.Grid)) {}

void Furniture::Place() {
  for (const auto& entry : blueprint.items) PlaceItem(entry);
  for (const auto& entry : blueprint.decoration) PlaceDecoration(entry);
  const bool hasWalls = !config::HasRivers(room.Theme);  // otherwise, rivers take their place
  for (const WallFace& face : faces) {
    // Torches hang only at posts, so a low wall without posts stays dark until LightLowWalls()
    // puts beacons on it. In themes with rivers, low faces get posts as well.
    if (!face.isInDoor && !(hasWalls && face.isLow)) PlacePosts(face);
  }
  if (hasWalls && !Has(room.Type, world::RoomTypes::Boss)) LightLowWalls();
  FillCorners();
  for (const WallFace& face : faces) PlaceBetweenPosts(face);
  HangTorches();
  Scatter();
  if (hasWalls) {
    // This and the next two steps run last because they avoid everything placed so far, while
    // nothing looks out for what they add to the mesh. Each copies the generator in the same
    // state, as none of them advances the original.
    HangOnWalls(random);
    LineWalls(random);
  }
  AddFloorPatches(random);
}

void Furniture::PlaceItem(const Blueprint::Entry& entry) {
  const Vector2 position = PositionOf(entry), inwards = NearestFace(position).inwards;
  // Interactive types are tried first, so a name that exists in both enums becomes an interactive
  // item.
  if (const auto kind = engine::TryParse<config::InteractiveType>(entry.name)) {
    AddItem(ItemType::Interactive, position, {2, 2}, inwards);
    // AddItem() appends, so the last item is the new one.
    room.Items.back().interactiveType = *kind;
  } else if (const auto type = engine::TryParse<ItemType>(entry.name)) {
    AddItem(*type, position, {1, 1}, inwards);
  } else {
    blueprint.Fail(entry.line, fmt::format("expected a kind of item, not \"{}\"", entry.name));
  }
}

void Furniture::PlaceDecoration(const Blueprint::Entry& entry) {
  // Decorate() doesn't check the name itself, so an unknown one has to be caught here, where the
  // blueprint's line is still known.
  if (FindDecoration(room.Theme, entry.name).empty())
    blueprint.Fail(entry.line, fmt::format("expected the name of a decoration, not \"{}\"", entry.name));
  const Vector2 position = PositionOf(entry);
  Decorate(entry.name, position, room.Grid.GetHeightAtLocalPosition(position), NearestFace(position).inwards);
}

// Places a post every few metres.
void Furniture::PlacePosts(const WallFace& face) {
  const int count = PostsOn(face);
  for (int i = 0; i < count; ++i) {
    const Vector2 position = face.At(face.Length() * (static_cast<float>(i) + 0.5f) / static_cast<float>(count));
    // Matters most at corners. Two faces of length 2 that meet there would have their posts 1 from
    // the corner each, only about 1.4 apart, so the second is left out. Posts from the blueprint
    // count, too.
    if (!HasDecoration("/Post", position, nearestPost)) Decorate("Post", position, face.height, face.inwards);
  }
}

// Hangs a torch on about every second post. When a wall sinks, its torches come down almost to the floor, and would
// burn inside a barrel there. That's why some torches hang on the wall beside their post, or on the next post. If
// nothing else lights a post, it gets a torch anyway.
void Furniture::HangTorches() {
  constexpr float besidePost = 0.8f, reachOfLight = 10;
  // A copy, because HangTorch() appends to room.Decorations, which may move its elements while
  // they are being visited.
  std::vector<world::RoomDecoration> posts;
  std::ranges::copy_if(room.Decorations, std::back_inserter(posts),
                       [](const world::RoomDecoration& decoration) { return decoration.path.ends_with("/Post"); });
  // All posts are tried at their own position before any torch moves aside, so the later rounds
  // only fill gaps. With four posts 4.5 apart on one wall, the first gets a torch, the second is
  // too close to it, the third is 9 away and gets one, and the fourth is too close again.
  for (const float x : {0.0f, -besidePost, besidePost}) {
    for (const world::RoomDecoration& post : posts) {
      if (HasSpaceForTorch(post, x)) HangTorch(post, x);
    }
  }
  for (const world::RoomDecoration& post : posts) {
    // This reach is longer than torchDistance, so HangTorch() never declines here.
    const bool isDark = !HasDecoration("/Torch", {post.position.x, post.position.z}, reachOfLight);
    if (isDark) HangTorch(post, 0);
  }
}

bool Furniture::HasSpaceForTorch(const world::RoomDecoration& post, float x) const {
  constexpr float torchDepth = 0.6f, torchWidth = 0.5f, intoWall = 0.5f;
  // One point lies in front of the wall, where a sinking torch would end up, and one lies inside
  // the wall. The second one fails if moving sideways has gone past the wall's end.
  const Vector3 floor = Beside(post, x, -torchDepth), wall = Beside(post, x, intoWall);
  return IsFree({floor.x, floor.z}, torchWidth / 2) && room.Grid.IsWall(room.Grid.CellAt({wall.x, wall.z}));
}

// Does nothing if there is another torch near.
void Furniture::HangTorch(const world::RoomDecoration& post, float x) {
  // On the post itself, the torch moves out to the front of the post. Beside it, the torch hangs
  // directly on the wall.
  const Vector3 position = Beside(post, x, x == 0 ? -postDepth : 0);
  if (HasDecoration("/Torch", {position.x, position.z}, torchDistance)) return;
  room.Decorations.push_back(
      {FindDecoration(room.Theme, "Torch"), position + engine::up * torchHeight, post.rotation, 1});
}

// Torches hang along the sides of a room. These beacons light the middle, where most fights take place.
void Furniture::LightLowWalls() {
  const std::vector<bool> isLow = LowWalls(room.Grid);
  for (const CellBlock& block : WallBlocks(room.Grid)) {
    const Vector2 position = block.Centre(room.Grid);
    // The first cell of a block stands for the whole block. The beacon stands on top of the wall,
    // not at its foot.
    if (isLow[room.Grid.Index(block.first)] && !HasDecoration("/Beacon", position, lightDistance))
      Decorate("Beacon", position, NearestFace(position).height + lowWallHeight, {0, 1});
  }
}

void Furniture::PlaceBetweenPosts(const WallFace& face) {
  const int count = PostsOn(face);
  const Props& props = PropsOf(room.Theme);
  // Starts at 1 because the gaps lie between posts. A face with a single post has none and gets
  // nothing.
  for (int i = 1; i < count; ++i) {
    const Vector2 position = face.At(face.Length() * static_cast<float>(i) / static_cast<float>(count));
    const Vector2 along = engine::Normalized(face.end - face.begin);
    if (!face.isLow && !props.hanging.empty() && random.Next(2) == 0)
      Decorate(AnyOf(props.hanging, random), position, face.height + hangingHeight, face.inwards);
    // The place at the wall is passed as if it were a corner, with one axis along the wall and the
    // other into the room, so AddHeap() serves both cases.
    if (IsFree(position + face.inwards, heapSize / 2))
      AddHeap({position, along, face.inwards, face.height}, heapAtWall);
  }
}

// Puts something here and there on floors that are far from any wall.
void Furniture::Scatter() {
  const world::RoomGrid& grid = room.Grid;
  for (const world::Cell cell : grid.Cells()) {
    if (grid.FloorAt(cell) < 0) continue;
    const Vector2 position = grid.Center(cell) + random.InsideCircle();
    const auto isNear = [&](const WallFace& face) {
      return engine::Distance(face.Nearest(position), position) < scatterDistance;
    };
    if (HasDecoration("", position, scatterDistance) || HasDecoration("/Dais", position, daisSize)) continue;
    if (std::ranges::any_of(faces, isNear)) continue;
    Decorate(AnyOf(PropsOf(room.Theme).scattered, random), position, grid.GetHeightAtLocalPosition(position), {0, 1});
    // There is no wall to face away from here, so a random direction replaces the one that
    // Decorate() has set.
    room.Decorations.back().rotation = Rotation::Euler(0, random.Range(0, 360), 0);
  }
}

void Furniture::HangOnWalls(engine::Random localRandom) {
  constexpr float step = world::RoomGrid::cellSize, postWidth = 1.4f, space = 0.9f, intoWall = 0.5f;
  const std::vector<std::string>& models = PropsOf(room.Theme).onWalls;
  const std::vector<int> walls = WallNumbers(room.Grid);
  for (const WallFace& face : faces) {
    if (models.empty() || face.isInDoor || face.isLow) continue;
    for (float offset = step / 2; offset < face.Length(); offset += step) {
      const Vector2 position = face.At(offset);
      if (localRandom.Next(2) == 0 || HasPostOrTorch(position, postWidth) || !IsFree(position + face.inwards, space))
        continue;
      // The position lies on the face, right between two cells. Half a unit further back is surely
      // inside the wall.
      const world::Cell wall = room.Grid.CellAt(position - face.inwards * intoWall);
      engine::Mesh mesh = engine::ReadModel(engine::ContentFolder() / "models", AnyOf(models, localRandom)).ToMesh();
      // Gives the vertices the same part as the stones of this wall, so that they move together.
      for (engine::Vertex& v : mesh.vertices) v.part = PartOfWall(walls[room.Grid.Index(wall)]);
      stone.Add(mesh, AtWall(face, position, hangingHeight));
    }
  }
}

void Furniture::LineWalls(engine::Random localRandom) {
  constexpr float step = 1.5f, depth = 0.6f, space = 0.9f, postWidth = 1.1f;
  const world::Dressing dressing(room.Theme);
  for (const WallFace& face : faces) {
    if (face.isInDoor) continue;
    for (float offset = step / 2; offset < face.Length(); offset += step) {
      if (localRandom.Next(4) == 0) continue;
      const Vector2 position = face.At(offset);
      const bool isFree = IsFree(position + face.inwards * depth, space) && !HasPostOrTorch(position, postWidth);
      // Where there is room, about 30% of the places get supplies, 45% litter and 25% stay empty:
      // a quarter is skipped above, and two fifths of the rest are supplies. Litter needs no room,
      // so it also goes behind props and beside posts.
      stone.Add(isFree && localRandom.Next(5) < 2 ? dressing.WallSupplies(localRandom.Next())
                                                  : dressing.WallLitter(localRandom.Next()),
                AtWall(face, position, 0));
    }
  }
}

void Furniture::AddFloorPatches(engine::Random localRandom) {
  constexpr float pathWidth = 2, space = 1;
  const world::Dressing dressing(room.Theme);
  if (!dressing.HasPatches()) return;
  for (const world::Cell cell : room.Grid.Cells()) {
    const Vector2 position = room.Grid.Center(cell);
    if (room.Grid.FloorAt(cell) < 0 || localRandom.Next(2) > 0) continue;
    // The room's middle is at the origin, so this keeps a strip of 2 units on both sides of each
    // axis free.
    if (std::abs(position.x) < pathWidth || std::abs(position.y) < pathWidth || !IsFree(position, space)) continue;
    if (HasDecoration("/Dais", position, daisSize)) continue;
    // A quarter turn, then up to 5 degrees of disorder. In a single sum, C++ would leave open
    // which of the two numbers is drawn first, and the result could depend on the compiler.
    float yaw = 90.0f * static_cast<float>(localRandom.Next(4));
    yaw += localRandom.Range(-5, 5);
    stone.Add(dressing.Patch(localRandom.Next()),
              engine::Matrix::FromTransform({position.x, room.Grid.GetHeightAtLocalPosition(position), position.y},
                                            Rotation::Euler(0, yaw, 0)));
  }
}

// Alternates between heaps, single large props and small lights, so that neighbouring corners look different.
void Furniture::FillCorners() {
  constexpr float lightToWalls = 0.8f;
  const Props& props = PropsOf(room.Theme);
  std::vector<WallCorner> corners = FindWallCorners(room.Grid);
  int next = random.Next(3);
  for (; !corners.empty(); ++next) {
    const auto chosen = corners.begin() + random.Next(static_cast<int>(corners.size()));
    // A copy, since erasing the element would make a reference to it invalid.
    const WallCorner corner = *chosen;
    corners.erase(chosen);
    // A corner that is skipped still uses up its turn in the cycle.
    if (!IsFree(corner.position + (corner.a + corner.b) * (heapSize / 2), heapSize / 2)) continue;

    const std::string& light = AnyOf(props.lights, random);
    // If the cycle starts at 2, the order is light, large prop, heap, light and so on. A large
    // prop in a narrow corner, or a light with one of its kind near, becomes a heap instead.
    const bool isLargeNext = next % 3 == 0, isLightNext = next % 3 == 2;
    if (isLargeNext && corner.isWide)
      AddLarge(corner, AnyOf(props.large, random));
    else if (isLightNext && !HasDecoration("/" + light, corner.position, lightDistance))
      Decorate(light, corner.position + (corner.a + corner.b) * lightToWalls, corner.height, corner.a);
    else
      AddHeap(corner, heapInCorner);
  }
}

// The game never puts items in dead ends, so their props are permanent decorations.
void Furniture::AddHeap(const WallCorner& corner, std::span<const Vector2> offsets) {
  for (Vector2 offset : offsets) {
    const Vector2 position = corner.position + corner.a * offset.x + corner.b * offset.y;
    if (IsDeadEnd()) {
      Decorate(AnyOf(PropsOf(room.Theme).heap, random), position, corner.height, corner.a);
      room.Decorations.back().rotation = Rotation::Euler(0, random.Range(0, 360), 0);
    } else {
      ItemType type = corner.isWide && offset == offsets.front() ? ItemType::Obstacle : ItemType::Destructible;
      // Overrides either type, so even the first place in a wide corner holds an obstacle only
      // three times out of four.
      if (random.Next(4) == 0) type = ItemType::NonObstacle;
      AddItem(type, position, {1, 1}, corner.b);
    }
  }
}

void Furniture::AddLarge(const WallCorner& corner, const std::string& name) {
  constexpr float gap = 0.4f;                               // to the walls
  const bool isItem = !IsDeadEnd() && random.Next(2) == 0;  // the game puts a different prop there in each run
  const Vector2 size = isItem ? Vector2(2, 2) : FootprintOf(name);
  // The prop faces along a, so its depth counts along a and its width along b. A footprint of 3 by
  // 1 is centred 0.9 along a and 1.9 along b, which leaves the gap at both walls.
  const Vector2 position = corner.position + corner.a * (size.y / 2 + gap) + corner.b * (size.x / 2 + gap);
  if (isItem)
    AddItem(ItemType::Obstacle, position, size, corner.a);
  else
    Decorate(name, position, corner.height, corner.a);
}

void Furniture::AddItem(ItemType type, Vector2 position, Vector2 size, Vector2 inwards) {
  room.Items.push_back({.position = {position.x, room.Grid.GetHeightAtLocalPosition(position), position.y},
                        .rotation = Rotation::Look({-inwards.x, 0, -inwards.y}),
                        .size = size,
                        .itemType = type});
}

void Furniture::Decorate(const std::string& name, Vector2 position, float height, Vector2 inwards) {
  room.Decorations.push_back({FindDecoration(room.Theme, name), Vector3(position.x, height, position.y),
                              Rotation::Look({-inwards.x, 0, -inwards.y}), 1});
  const Vector2 size = FootprintOf(name);
  if (size.x == 0) return;
  // Colliders have no rotation, so width and depth change places for a prop that faces along the x
  // axis: 3 by 1 becomes 1 by 3. The box is 2 high and centred 1 above the given height, so it
  // starts exactly there.
  const bool isTurned = std::abs(inwards.x) > 0.5f;
  room.WallColliders.push_back(
      {{position.x, height + 1, position.y}, {isTurned ? size.y : size.x, 2, isTurned ? size.x : size.y}});
}

Vector2 Furniture::PositionOf(const Blueprint::Entry& entry) const {
  return room.Grid.Offset() + entry.cell * world::RoomGrid::cellSize;
}

const WallFace& Furniture::NearestFace(Vector2 position) const {
  const auto distance = [&](const WallFace& face) { return engine::Distance(position, face.Nearest(position)); };
  // Needs at least one face. At equal distances, as in a corner, the first face in the list wins.
  return *std::ranges::min_element(faces, {}, distance);
}

// Compares circles on the floor and ignores height and walls. With a radius of 1.2, an item of
// size 2 must be at least 2.2 away. Only the item's x size counts, which is enough for the square
// ones added here.
bool Furniture::IsFree(Vector2 position, float radius) const {
  const auto isNear = [&](Vector3 other, float size) {
    return engine::Distance(position, {other.x, other.z}) < radius + size / 2;
  };
  return std::ranges::none_of(room.Items, [&](auto& item) { return isNear(item.position, item.size.x); }) &&
         std::ranges::none_of(room.Decorations, [&](const world::RoomDecoration& decoration) {
           const std::string name = decoration.path.substr(decoration.path.rfind('/') + 1);
           const Vector2 size = FootprintOf(name);
           // Posts and torches take up no floor, so callers that must avoid them ask
           // HasPostOrTorch() as well. Other decorations count as at least 1 wide, even those
           // without a footprint.
           return name != "Post" && name != "Torch" && isNear(decoration.position, std::max({1.0f, size.x, size.y}));
         });
}

// Compares the end of the path. The slash that callers put before a name makes it match the whole
// name, not just its last letters.
bool Furniture::HasDecoration(std::string_view kind, Vector2 position, float distance) const {
  return std::ranges::any_of(room.Decorations, [&](const world::RoomDecoration& decoration) {
    return decoration.path.ends_with(kind) &&
           engine::Distance(position, {decoration.position.x, decoration.position.z}) < distance;
  });
}

}  // namespace rooms

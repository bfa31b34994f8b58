#include "tools/rooms/Furniture.h"

#include "engine/assets/FigureReader.h"
#include "engine/data/Folders.h"
#include "game/config/FloorKinds.h"
#include "game/world/workshop/dressing/Dressing.h"
#include "tools/rooms/Props.h"
#include "tools/rooms/Scan.h"

namespace rooms {

using engine::Rotation;
using engine::Vector2;
using engine::Vector3;
using world::ItemType;

namespace {

constexpr float postDistance = 4.5f, nearestPost = 3, postDepth = 0.35f;
constexpr float torchDistance = 7, torchHeight = 2.1f;
constexpr float hangingHeight = 3.3f;
constexpr float lightDistance = 8;
constexpr float emptiness = 4, daisSize = 7.5f;
constexpr float heapSize = 2.4f;
constexpr Vector2 heapInCorner[] = {{0.8f, 0.8f}, {1.95f, 0.75f}, {0.75f, 1.95f}},
                  heapAtWall[] = {{-1, 0.8f}, {0.15f, 0.75f}, {-0.45f, 1.8f}};

template <class T>
const T& AnyOf(const std::vector<T>& choice, engine::Random& random) {
  return choice[static_cast<size_t>(random.Next(static_cast<int>(choice.size())))];
}

int PostsOn(const WallFace& face) {
  return std::max(1, static_cast<int>(face.Length() / postDistance));
}

// Facing away from the wall, at this height above the floor.
engine::Matrix AtWall(const WallFace& face, Vector2 place, float height) {
  return engine::Matrix::Placed({place.x, face.height + height, place.y},
                                Rotation::Look({-face.inwards.x, 0, -face.inwards.y}));
}

}  // namespace

Furniture::Furniture(const Blueprint& blueprint, world::RoomFile& room, engine::Random& random)
    : blueprint(blueprint), room(room), random(random), faces(FindWallFaces(room.Grid)) {}

void Furniture::Place() {
  for (const auto& thing : blueprint.items) PlaceItem(thing);
  for (const auto& thing : blueprint.decoration) PlaceDecoration(thing);
  for (const WallFace& face : faces) {
    if (!face.isInDoor && (!face.isLow || config::HasRivers(room.LevelTheme))) PlacePosts(face);
  }
  if (!config::HasRivers(room.LevelTheme) && !Has(room.Type, world::RoomTypes::Boss)) LightLowWalls();
  FillCorners();
  for (const WallFace& face : faces) PlaceBetweenPosts(face);
  Scatter();
  if (config::HasRivers(room.LevelTheme)) return;
  HangOnWalls(random);
  LineWalls(random);
  Wear(random);
}

void Furniture::PlaceItem(const Blueprint::Thing& thing) {
  const Vector2 place = PlaceOf(thing), inwards = NearestFace(place).inwards;
  if (const auto kind = engine::TryParse<config::InteractiveType>(thing.name)) {
    AddItem(ItemType::Interactive, place, {2, 2}, inwards);
    room.Items.back().interactiveType = *kind;
  } else if (const auto type = engine::TryParse<ItemType>(thing.name)) {
    AddItem(*type, place, {1, 1}, inwards);
  } else {
    blueprint.Fail(thing.line, fmt::format("expected a kind of item, not \"{}\"", thing.name));
  }
}

void Furniture::PlaceDecoration(const Blueprint::Thing& thing) {
  if (FindDecoration(room.LevelTheme, thing.name).empty())
    blueprint.Fail(thing.line, fmt::format("expected the name of a decoration, not \"{}\"", thing.name));
  const Vector2 place = PlaceOf(thing);
  Decorate(thing.name, place, room.Grid.GetHeightAtLocalPosition(place), NearestFace(place).inwards);
}

// Places a post every few metres, and a torch on about every second one.
void Furniture::PlacePosts(const WallFace& face) {
  const int count = PostsOn(face);
  for (int i = 0; i < count; ++i) {
    const Vector2 place = face.At(face.Length() * (static_cast<float>(i) + 0.5f) / static_cast<float>(count));
    if (HasDecoration("/Post", place, nearestPost)) continue;
    Decorate("Post", place, face.height, face.inwards);
    if (!HasDecoration("/Torch", place, torchDistance))
      Decorate("Torch", place + face.inwards * postDepth, face.height + torchHeight, face.inwards);
  }
}

// Torches hang along the sides of a room. These beacons light the middle, where most fights take place.
void Furniture::LightLowWalls() {
  const std::vector<bool> isLow = LowWalls(room.Grid);
  for (const CellBlock& block : WallBlocks(room.Grid)) {
    const Vector2 place = block.Centre(room.Grid);
    if (isLow[room.Grid.Index(block.first)] && !HasDecoration("/Beacon", place, lightDistance))
      Decorate("Beacon", place, NearestFace(place).height + lowWallHeight, {0, 1});
  }
}

void Furniture::PlaceBetweenPosts(const WallFace& face) {
  const int count = PostsOn(face);
  const Props& props = PropsOf(room.LevelTheme);
  for (int i = 1; i < count; ++i) {
    const Vector2 place = face.At(face.Length() * static_cast<float>(i) / static_cast<float>(count));
    const Vector2 along = engine::Normalized(face.end - face.begin);
    if (!face.isLow && !props.hanging.empty() && random.Next(2) == 0)
      Decorate(AnyOf(props.hanging, random), place, face.height + hangingHeight, face.inwards);
    if (IsFree(place + face.inwards, heapSize / 2)) AddHeap({place, along, face.inwards, face.height}, heapAtWall);
  }
}

// Puts something here and there on floors that are far from any wall.
void Furniture::Scatter() {
  const world::RoomGrid& grid = room.Grid;
  for (const world::Cell cell : grid.Cells()) {
    if (grid.FloorAt(cell) < 0) continue;
    const Vector2 place = grid.Center(cell) + random.InsideCircle();
    const auto isNear = [&](const WallFace& face) { return engine::Distance(face.Nearest(place), place) < emptiness; };
    if (HasDecoration("", place, emptiness) || HasDecoration("/Dais", place, daisSize)) continue;
    if (std::ranges::any_of(faces, isNear)) continue;
    Decorate(AnyOf(PropsOf(room.LevelTheme).scattered, random), place, grid.GetHeightAtLocalPosition(place), {0, 1});
    room.Decorations.back().rotation = Rotation::Euler(0, random.Range(0, 360), 0);
  }
}

void Furniture::HangOnWalls(engine::Random chance) {
  constexpr float step = world::RoomGrid::BlueprintCellSize, postWidth = 1.4f, space = 0.9f, intoWall = 0.5f;
  const std::vector<std::string>& models = PropsOf(room.LevelTheme).onWalls;
  const std::vector<int> walls = WallNumbers(room.Grid);
  for (const WallFace& face : faces) {
    if (models.empty() || face.isInDoor || face.isLow) continue;
    for (float way = step / 2; way < face.Length(); way += step) {
      const Vector2 place = face.At(way);
      if (chance.Next(2) == 0 || HasDecoration("/Post", place, postWidth) || !IsFree(place + face.inwards, space))
        continue;
      const world::Cell wall = room.Grid.CellAt(place - face.inwards * intoWall);
      engine::Mesh mesh = engine::ReadFigure(engine::ContentFolder() / "models", AnyOf(models, chance)).ToMesh();
      for (engine::Vertex& v : mesh.vertices) v.part = PartOfWall(walls[room.Grid.Index(wall)]);
      room.Mesh.Add(mesh, AtWall(face, place, hangingHeight));
    }
  }
}

void Furniture::LineWalls(engine::Random chance) {
  constexpr float step = 1.5f, depth = 0.6f, space = 0.9f, postWidth = 1.1f;
  const world::Dressing dressing(room.LevelTheme);
  for (const WallFace& face : faces) {
    for (float way = step / 2; way < face.Length() && !face.isInDoor; way += step) {
      if (chance.Next(4) == 0) continue;
      const Vector2 place = face.At(way);
      const bool isFree = IsFree(place + face.inwards * depth, space) && !HasDecoration("/Post", place, postWidth);
      room.Mesh.Add(isFree && chance.Next(5) < 2 ? dressing.Store(chance.Next()) : dressing.Drift(chance.Next()),
                    AtWall(face, place, 0));
    }
  }
}

void Furniture::Wear(engine::Random chance) {
  constexpr float wayWidth = 2, space = 1;
  const world::Dressing dressing(room.LevelTheme);
  for (const world::Cell cell : room.Grid.Cells()) {
    const Vector2 place = room.Grid.Center(cell);
    if (room.Grid.FloorAt(cell) < 0 || chance.Next(2) > 0) continue;
    if (std::abs(place.x) < wayWidth || std::abs(place.y) < wayWidth || !IsFree(place, space)) continue;
    if (HasDecoration("/Dais", place, daisSize)) continue;
    const float yaw = 90.0f * static_cast<float>(chance.Next(4)) + chance.Range(-5, 5);
    room.Mesh.Add(dressing.Patch(chance.Next()),
                  engine::Matrix::Placed({place.x, room.Grid.GetHeightAtLocalPosition(place), place.y},
                                         Rotation::Euler(0, yaw, 0)));
  }
}

// Alternates between heaps, single large props and small lights, so that neighbouring corners look different.
void Furniture::FillCorners() {
  const Props& props = PropsOf(room.LevelTheme);
  std::vector<WallCorner> corners = FindWallCorners(room.Grid);
  int next = random.Next(3);
  for (; !corners.empty(); ++next) {
    const auto chosen = corners.begin() + random.Next(static_cast<int>(corners.size()));
    const WallCorner corner = *chosen;
    corners.erase(chosen);
    if (!IsFree(corner.place + (corner.a + corner.b) * (heapSize / 2), heapSize / 2)) continue;

    const std::string& light = AnyOf(props.lights, random);
    if (next % 3 == 0 && corner.isWide) {
      AddLarge(corner, AnyOf(props.large, random));
    } else if (next % 3 < 2 || HasDecoration("/" + light, corner.place, lightDistance)) {
      AddHeap(corner, heapInCorner);
    } else {
      Decorate(light, corner.place + (corner.a + corner.b) * 0.8f, corner.height, corner.a);
    }
  }
}

// The game never puts items in dead ends, so their props are permanent decorations.
void Furniture::AddHeap(const WallCorner& corner, std::span<const Vector2> places) {
  for (Vector2 way : places) {
    const Vector2 place = corner.place + corner.a * way.x + corner.b * way.y;
    if (IsDeadEnd()) {
      Decorate(AnyOf(PropsOf(room.LevelTheme).heap, random), place, corner.height, corner.a);
      room.Decorations.back().rotation = Rotation::Euler(0, random.Range(0, 360), 0);
    } else {
      ItemType type = corner.isWide && way == places.front() ? ItemType::Obstacle : ItemType::Destructible;
      if (random.Next(4) == 0) type = ItemType::NonObstacle;
      AddItem(type, place, {1, 1}, corner.b);
    }
  }
}

void Furniture::AddLarge(const WallCorner& corner, const std::string& name) {
  const bool changes = !IsDeadEnd() && random.Next(2) == 0;  // each time the game fills the room
  const Vector2 size = changes ? Vector2(2, 2) : FootprintOf(name);
  const Vector2 place = corner.place + corner.a * (size.y / 2 + 0.4f) + corner.b * (size.x / 2 + 0.4f);
  if (changes)
    AddItem(ItemType::Obstacle, place, size, corner.a);
  else
    Decorate(name, place, corner.height, corner.a);
}

void Furniture::AddItem(ItemType type, Vector2 place, Vector2 size, Vector2 inwards) {
  room.Items.push_back({.position = {place.x, room.Grid.GetHeightAtLocalPosition(place), place.y},
                        .rotation = Rotation::Look({-inwards.x, 0, -inwards.y}),
                        .size = size,
                        .itemType = type});
}

void Furniture::Decorate(const std::string& name, Vector2 place, float height, Vector2 inwards) {
  room.Decorations.push_back({FindDecoration(room.LevelTheme, name), Vector3(place.x, height, place.y),
                              Rotation::Look({-inwards.x, 0, -inwards.y}), 1});
  const Vector2 size = FootprintOf(name);
  if (size.x == 0) return;
  const bool isTurned = std::abs(inwards.x) > 0.5f;
  room.WallColliders.push_back(
      {{place.x, height + 1, place.y}, {isTurned ? size.y : size.x, 2, isTurned ? size.x : size.y}});
}

Vector2 Furniture::PlaceOf(const Blueprint::Thing& thing) const {
  return room.Grid.Offset() + thing.cell * world::RoomGrid::BlueprintCellSize;
}

const WallFace& Furniture::NearestFace(Vector2 place) const {
  const auto distance = [&](const WallFace& face) { return engine::Distance(place, face.Nearest(place)); };
  return *std::ranges::min_element(faces, {}, distance);
}

bool Furniture::IsFree(Vector2 place, float radius) const {
  const auto isNear = [&](Vector3 other, float size) {
    return engine::Distance(place, {other.x, other.z}) < radius + size / 2;
  };
  return std::ranges::none_of(room.Items, [&](auto& item) { return isNear(item.position, item.size.x); }) &&
         std::ranges::none_of(room.Decorations, [&](const world::RoomDecoration& thing) {
           const std::string name = thing.path.substr(thing.path.rfind('/') + 1);
           const Vector2 size = FootprintOf(name);
           return name != "Post" && name != "Torch" && isNear(thing.position, std::max({1.0f, size.x, size.y}));
         });
}

bool Furniture::HasDecoration(std::string_view kind, Vector2 place, float distance) const {
  return std::ranges::any_of(room.Decorations, [&](const world::RoomDecoration& thing) {
    return thing.path.ends_with(kind) && engine::Distance(place, {thing.position.x, thing.position.z}) < distance;
  });
}

}  // namespace rooms

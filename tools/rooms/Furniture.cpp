#include "tools/rooms/Furniture.h"

#include "tools/rooms/WallFaces.h"

namespace rooms {

using engine::Rotation;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float postDistance = 6, torchHeight = 2.1f, postDepth = 0.35f;

class Furnisher {
 public:
  Furnisher(const Blueprint& blueprint, world::RoomFile& room, engine::Random& random)
      : blueprint(blueprint), room(room), random(random), faces(FindWallFaces(room.Grid)) {}

  void Furnish() {
    AddPosts();
    for (const auto& thing : blueprint.items) AddItem(thing);
    for (const auto& thing : blueprint.decoration) AddDecoration(thing);
  }

 private:
  // Each second post carries a torch.
  void AddPosts() {
    bool hasTorch = random.Next(2) == 0;
    for (const WallFace& face : faces) {
      const int count = static_cast<int>(face.Length() / postDistance + 0.5f);
      for (int i = 0; i < count && face.Length() > 3; ++i) {
        const Vector2 place = face.At(face.Length() * (static_cast<float>(i) + 0.5f) / static_cast<float>(count));
        Decorate("Post", place, face.height, face.inwards);
        if (hasTorch)
          Decorate(ThemeName() + "/Torch", place + face.inwards * postDepth, face.height + torchHeight, face.inwards);
        hasTorch = !hasTorch;
      }
    }
  }

  std::string ThemeName() const { return std::string(engine::NameOf(room.LevelTheme)); }

  // Things have their backs at +z and look away from the wall.
  void Decorate(const std::string& name, Vector2 place, float height, Vector2 inwards) {
    room.Decorations.push_back({"Prefabs/Levels/Decoration/" + name, Vector3(place.x, height, place.y),
                                Rotation::Look(Vector3(-inwards.x, 0, -inwards.y)), 1});
  }

  Vector2 PlaceOf(const Blueprint::Thing& thing) const {
    return room.Grid.Offset() + thing.cell * world::RoomGrid::BlueprintCellSize;
  }
  Vector2 AwayFromWall(Vector2 place) const {
    const auto distance = [&](const WallFace& face) {
      const Vector2 along = engine::Normalized(face.end - face.begin);
      return engine::Distance(place, face.At(engine::Clamp(Dot(place - face.begin, along), 0, face.Length())));
    };
    return std::ranges::min_element(faces, {}, distance)->inwards;
  }

  void AddItem(const Blueprint::Thing& thing) {
    const Vector2 place = PlaceOf(thing), inwards = AwayFromWall(place);
    world::RoomItemPlaceholder item{.position = {place.x, room.Grid.GetHeightAtLocalPosition(place), place.y},
                                    .rotation = Rotation::Look(Vector3(-inwards.x, 0, -inwards.y))};
    if (const auto kind = engine::TryParse<world::InteractiveType>(thing.name)) {
      item.itemType = world::ItemType::Interactive;
      item.interactiveType = *kind;
      item.size = {2, 2};
    } else if (const auto type = engine::TryParse<world::ItemType>(thing.name)) {
      item.itemType = *type;
      item.size = {1, 1};
    } else {
      blueprint.Fail(thing.line, fmt::format("expected a kind of item, not \"{}\"", thing.name));
    }
    room.Items.push_back(item);
  }

  void AddDecoration(const Blueprint::Thing& thing) {
    const Vector2 place = PlaceOf(thing);
    Decorate(thing.name, place, room.Grid.GetHeightAtLocalPosition(place), AwayFromWall(place));
  }

  const Blueprint& blueprint;
  world::RoomFile& room;
  engine::Random& random;
  const std::vector<WallFace> faces;
};

}  // namespace

void Furnish(const Blueprint& blueprint, world::RoomFile& room, engine::Random& random) {
  Furnisher(blueprint, room, random).Furnish();
}

}  // namespace rooms

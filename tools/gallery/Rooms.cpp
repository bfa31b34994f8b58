/*
 * Builds dungeon rooms in a test world and draws them around a hero. The first subject decides
 * what Build makes: if it is a directory, a planned dungeon of the rooms in it, otherwise a grid
 * with each subject as a blueprint. Either way the hero's room is picked on the way, and the rock,
 * the lights, the hero and the camera take their theme or position from it. Draw then renders that
 * world, so Build has to come first.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/Models.h"
#include "engine/core/Random.h"
#include "engine/data/Folders.h"
#include "engine/render/components/CameraView.h"
#include "engine/render/components/Drawable.h"
#include "engine/render/components/ModelView.h"
#include "engine/render/device/Screen.h"
#include "engine/scene/Instantiate.h"
#include "game/world/rooms/RoomTemplate.h"
#include "game/world/scenery/Bedrock.h"
#include "tests/support/TestWorld.h"
#include "tools/gallery/OffscreenRenderer.h"
#include "tools/gallery/Pictures.h"
#include "tools/rooms/Props.h"
#include "tools/rooms/RoomBuilder.h"
#include "tools/rooms/ThemeRooms.h"

namespace gallery {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float roomDistance = 30;
constexpr int roomsAround = 2;  // on the main path, before and after the hero's room

struct Placement {
  int turn = 0;  // clockwise, in quarter turns
  Vector2 position;
  float height = 0;
};

class Studio {
 public:
  explicit Studio(const RenderOptions& options) : options(options) {
    engine::Screen::Resize({static_cast<float>(options.width), static_cast<float>(options.height)});
  }

  void Build() {
    const std::string& first = options.subjects.at(0).name;
    if (std::filesystem::is_directory(first))
      AddDungeon(rooms::ReadThemeRooms(first));
    else
      AddRooms();
    if (!options.transparent) Surround();
    const std::string theme(engine::NameOf(heroRoom->Theme()));
    const bool isBoss = heroRoom->Type() == world::RoomTypes::Boss;
    const std::string lights = "Prefabs/Levels/Light/" + theme, number = std::to_string(options.light);
    // A boss room has a light of its own, whatever the theme and number; the light at the hero's
    // position follows both in any room.
    Add(isBoss ? "Prefabs/Levels/Light/Boss" : lights + "/static_env_" + number);

    const Vector3 hero = heroRoom->LocalToWorld({options.x, options.z});
    Add(lights + "/walking_env_" + number).SetPosition(hero);
    engine::Object& dwarf = world.Main().AddObject("Hero");
    dwarf.SetPosition(hero);
    dwarf.SetScale(1.2f);
    ShowModel(dwarf, "heroes/dwarf").rim = 1;

    engine::Object& camera = world.Main().AddObject("Camera");
    camera.SetRotation(engine::Rotation::Euler(options.pitch, options.turn, 0));
    camera.SetPosition(hero - camera.Forward() * options.distance);
    camera.Add<engine::CameraView>().focus = hero;
    // Runs the world for a second, so that the picture doesn't show its very first frame.
    world.Seconds(1);
  }

  engine::Image Draw() {
    OffscreenRenderer renderer(options.width, options.height, options.transparent);
    engine::DrawList list;
    engine::BuildDrawList(list);
    // The far plane at 500 ends the view before the fog starts at 1000, so none of it is visible.
    if (options.clear || options.transparent) {
      list.light.fogStart = 1000, list.light.fogEnd = 2000;
      list.camera.farPlane = 500;
    }
    renderer.Draw(list);
    fmt::print("{} draw calls, {} triangles, {} of them in the rooms' stone\n", renderer.Spent().calls,
               renderer.Spent().triangles, stoneTriangles);
    return renderer.Read();
  }

 private:
  void AddRooms() {
    int index = 0;
    for (const Subject& blueprint : options.subjects) {
      const auto file = rooms::BuildRoom(rooms::ReadBlueprint(blueprint.name)).room;
      // With 3 columns, the room with index 4 goes to cell (1, -1), which is (30, -30): further
      // rows run towards negative y.
      const Vector2 cell(index % options.columns, -(index / options.columns));
      AddRoom(file, {.position = cell * roomDistance});
      ++index;
    }
    heroRoom = placedRooms[0];
  }

  // The hero's room and those around it, with their branches.
  void AddDungeon(const rooms::ThemeRooms& theme) {
    engine::Random random(options.seed);
    world::FloorPlan plan(theme.common, theme.smallest, random);
    plan.PlanFirstRoom();
    // With room = 1, three rooms are planned after the first, so that the hero's room has two
    // behind it.
    for (int i = 0; i < options.room + roomsAround; ++i) plan.PlanNextRoom();
    std::map<const world::RoomNode*, float> heights;
    for (int i = 0; i < plan.PlannedRooms().Count(); ++i) {
      auto branch = plan.PlannedRooms()[i].AllBranches();
      branch.insert(branch.begin(), &plan.PlannedRooms()[i]);
      for (const world::RoomNode* room : branch) {
        const world::DirectedEdge& back = room->isMain ? room->toPrevMainRoom : room->toParentRoom;
        // Doors that meet must be level: if the previous room stands at 1 with its door at 2, and
        // this room's door is at 0.5, this room goes to 1 + 2 - 0.5 = 2.5. A room with nothing
        // before it stays at 0.
        if (back.to) heights[room] = heights[back.to] + back.toDoor->Height - back.fromDoor->Height;
        // Rooms that are too far away are skipped only now, because the heights of later rooms
        // build on theirs.
        if (std::abs(i - options.room) > roomsAround) continue;
        AddRoom(theme.Find(room->roomRotation->room),
                {.turn = room->roomRotation->index, .position = plan.CenterOf(*room), .height = heights[room]});
        // AddRoom has just appended this room. Branches share the index of their main room, so the
        // index alone wouldn't tell which is the hero's.
        if (i == options.room && room->isMain) heroRoom = placedRooms.back();
      }
    }
  }

  void AddRoom(std::shared_ptr<const world::RoomFile> file, const Placement& at) {
    stoneTriangles += file->Model->TriangleCount();
    const engine::Object& roomTemplate = world::MakeRoomTemplate(templates, file, [this](std::string_view path) {
                                           return assets.Template(path);
                                         }).Owner();
    world::Room& room = engine::Instantiate(roomTemplate).Need<world::Room>();
    // The turn is an index into the file's rotations. Items are added once the room has been
    // placed.
    room.Place(file->rotations[static_cast<size_t>(at.turn)], at.position, at.height);
    placedRooms.push_back(&room);
    for (const auto& item : room.items) AddItem(room, item);
  }

  void Surround() {
    std::vector<engine::Rect> rects;
    for (const world::Room* room : placedRooms) rects.push_back(room->RoomRect());
    auto& rock = world.Main().AddObject("Rock").Add<world::Bedrock>();
    rock.SetTheme(heroRoom->Theme());
    rock.Surround(rects, heroRoom->Position().y);
  }

  // Stands in for what the game would take from its pools.
  void AddItem(world::Room& room, const world::RoomItemPlaceholder& item) {
    const rooms::Props& props = rooms::PropsOf(room.Theme());
    // What isn't an obstacle gets something scattered. Otherwise the width decides: above 1 it is
    // a large prop, and at exactly 1 still a heap.
    const std::vector<std::string>& choice = item.itemType == world::ItemType::NonObstacle ? props.scattered
                                             : item.size.x > 1                             ? props.large
                                                                                           : props.heap;
    const int chosen = engine::Random::Shared().Next(static_cast<int>(choice.size()));
    engine::Object& object = room.Owner().AddChild("item");
    object.SetLocalPosition(item.position);
    object.SetLocalRotation(item.rotation);
    if (item.itemType == world::ItemType::Interactive) {
      ShowModel(object, "props/interactive/chest");
    } else {
      // The item's object already carries the position, so the copy is moved to its parent's
      // origin; a position of the template's own would shift it.
      engine::Instantiate(Template(rooms::FindDecoration(room.Theme(), choice[static_cast<size_t>(chosen)])), &object,
                          [](engine::Object& copy) { copy.SetLocalPosition({}); });
    }
  }

  engine::ModelView& ShowModel(engine::Object& object, const char* model) {
    auto& view = object.Add<engine::ModelView>();
    view.SetModel(engine::Models::Shipped().Get(model));
    return view;
  }

  engine::Object& Add(const std::string& path) { return engine::Instantiate(Template(path)); }

  const engine::Object& Template(const std::string& path) {
    if (const engine::Object* found = assets.Template(path)) return *found;
    throw std::runtime_error("There is no template " + path);
  }

  const RenderOptions& options;
  TestWorld world;
  engine::Assets assets{{engine::ContentFolder()}};
  engine::Scene templates{"Rooms"};
  std::vector<world::Room*> placedRooms;
  // Null until AddRooms or AddDungeon has picked it; the rest of Build relies on it.
  world::Room* heroRoom = nullptr;
  size_t stoneTriangles = 0;
};

}  // namespace

engine::Image DrawRooms(const RenderOptions& options) {
  Studio studio(options);
  studio.Build();
  return studio.Draw();
}

}  // namespace gallery

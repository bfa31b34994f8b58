/*
 * Renders rooms built from blueprints into a PNG file without showing a window. DrawPicture
 * creates a Studio, whose Build fills a world with the rooms, their lights, a hero and a camera,
 * and whose Draw collects that world into a draw list and renders it. Build has to come first. The
 * first room added sets the theme, the light and the hero's position for the whole picture, so
 * there must be at least one blueprint.
 */
#include "tools/rooms/Picture.h"

#include <cstdlib>

#include "engine/assets/Assets.h"
#include "engine/assets/Models.h"
#include "engine/core/Random.h"
#include "engine/data/Folders.h"
#include "engine/render/CameraView.h"
#include "engine/render/Drawn.h"
#include "engine/render/ModelView.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/Window.h"
#include "engine/scene/Instantiate.h"
#include "game/Components.h"
#include "game/world/RoomTemplate.h"
#include "tools/rooms/RoomBuilder.h"

namespace rooms {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float roomDistance = 30;

class Studio {
 public:
  explicit Studio(const PictureWish& wish) : wish(wish) {
    RegisterComponents();
    engine::Screen::Resize({static_cast<float>(wish.width), static_cast<float>(wish.height)});
  }

  void Build() {
    for (size_t i = 0; i < wish.blueprints.size(); ++i) {
      const auto index = static_cast<int>(i);
      // Fills rows from left to right, each further row towards negative y. With 2 columns, the
      // room of index 3 is in column 1 of row 1, at (30, -30). The number of columns must not be
      // zero.
      AddRoom(wish.blueprints[i], Vector2(index % wish.columns, -(index / wish.columns)) * roomDistance);
    }
    const std::string theme(engine::NameOf(first->LevelTheme()));
    const bool isBoss = first->Type() == world::RoomTypes::Boss;
    // The light of a boss room is the same for all themes; the one around the hero below still
    // depends on the theme.
    Add(isBoss ? "Prefabs/Levels/Light/Boss" : "Prefabs/Levels/Light/" + theme + "/static_env_0");

    // The wish counts from the middle of the first room, while the hero, his light and the camera
    // are placed in the world.
    const Vector3 hero = first->LocalToWorld({wish.x, wish.z});
    Add("Prefabs/Levels/Light/" + theme + "/walking_env_0").SetPosition(hero);
    engine::Object& dwarf = world.Main().AddObject("Hero");
    dwarf.SetPosition(hero);
    dwarf.SetScale(1.2f);
    ShowModel(dwarf, "heroes/dwarf").rim = 1;

    engine::Object& eye = world.Main().AddObject("Camera");
    eye.SetRotation(engine::Rotation::Euler(wish.pitch, wish.turn, 0));
    // Moves back from the hero along the line of sight, so that he is in the centre of the view.
    // The rotation must be set before this, because Forward depends on it.
    eye.SetPosition(hero - eye.Forward() * wish.distance);
    eye.Add<engine::CameraView>().focus = hero;
    // One second of game time passes in steps of a 60th before Draw collects the scenes.
    for (int i = 0; i < 60; ++i) world.Frame(1.0 / 60);
  }

  void Draw(const std::filesystem::path& file) {
    // The size of the picture comes from the target below, not from this window.
    const engine::Window window("rooms", {64, 64});
    engine::Renderer renderer;
    engine::Target target(wish.width, wish.height);
    engine::DrawList list;
    engine::ShowScenes(list);
    if (wish.isClear) {
      // The fog starts beyond the farthest distance that is drawn, 500, so nothing in the picture
      // reaches it.
      list.light.fogStart = 1000, list.light.fogEnd = 2000;
      list.camera.farthest = 500;
    }
    renderer.Draw(list, target);
    target.Read().WritePng(file);
    fmt::print("{} draw calls, {} triangles, {} of them in the rooms' stone\n", renderer.Spent().calls,
               renderer.Spent().triangles, stoneTriangles);
  }

 private:
  void AddRoom(const std::filesystem::path& blueprint, Vector2 place) {
    const auto file = BuildRoom(ReadBlueprint(blueprint)).room;
    file->Model = std::make_unique<engine::Model>(std::exchange(file->Mesh, {}));
    stoneTriangles += file->Model->Triangles();
    // The room becomes a template first and is then instantiated. The callback finds the templates
    // that it refers to by their path.
    const engine::Object& made = world::MakeRoomTemplate(templates, file, [this](std::string_view path) {
                                   return assets.Template(path);
                                 }).Owner();
    world::Room& room = engine::Instantiate(made).Need<world::Room>();
    room.Place(file->Rotations[0], place, 0);
    if (!first) first = &room;
    for (const auto& item : room.items) AddItem(room, item);
  }

  // What the game would draw from its pools.
  void AddItem(world::Room& room, const world::RoomItemPlaceholder& item) {
    using enum world::ItemType;
    static const std::map<world::ItemType, std::vector<const char*>> models = {
        {Destructible, {"props/common/barrel", "props/common/crate"}},
        {Obstacle, {"props/common/crate"}},
        {NonObstacle, {"props/common/rocks"}},
        {FullObstacle, {"props/common/rocks_large"}},
        {Interactive, {"props/interactive/chest"}}};
    // Throws for a type that isn't in the map, so a new type of item needs an entry above.
    const auto& choice = models.at(item.itemType);
    engine::Object& object = room.Owner().AddChild("item");
    // Relative to the room, which is the parent, so items move along with the place given to it.
    object.SetLocalPosition(item.position);
    object.SetLocalRotation(item.rotation);
    ShowModel(object, choice[static_cast<size_t>(engine::Random::Engine().Next(static_cast<int>(choice.size())))]);
  }

  engine::ModelView& ShowModel(engine::Object& object, const char* model) {
    auto& view = object.Add<engine::ModelView>();
    view.SetModel(engine::Models::Shipped().Get(model));
    return view;
  }

  engine::Object& Add(const std::string& path) {
    const engine::Object* found = assets.Template(path);
    if (!found) throw std::runtime_error("There is no template " + path);
    return engine::Instantiate(*found);
  }

  // Only a reference: the wish must outlive the studio.
  const PictureWish& wish;
  engine::World world{true};
  engine::Assets assets{{engine::ContentFolder()}};
  engine::Scene templates{"Rooms", false};
  world::Room* first = nullptr;
  size_t stoneTriangles = 0;
};

}  // namespace

void DrawPicture(const PictureWish& wish, const std::filesystem::path& file) {
  // Must be set before the window is created, because SDL reads it when its video starts. The last
  // argument replaces a value that the environment already has.
  setenv("SDL_VIDEODRIVER", "offscreen", true);
  Studio studio(wish);
  studio.Build();
  studio.Draw(file);
}

}  // namespace rooms

#include "engine/core/Text.h"
#include "engine/data/Folders.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Instantiate.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/app/GameStates.h"
#include "game/app/LoadableScene.h"
#include "game/app/ModuleLoadingQueue.h"
#include "game/assets/LocationLocalPool.h"
#include "game/assets/ResourceManager.h"
#include "game/config/Locations.h"
#include "game/world/Level.h"
#include "game/world/RoomTemplate.h"

namespace app {

namespace {

// The built rooms of a kind of location, still without things in them.
class BareRooms : public assets::LocationLocalPool {
 public:
  void Load(config::LevelClass levelClass, assets::ResourceManager& resources) {
    const std::string kind = engine::Lowered(engine::NameOf(levelClass));
    const auto find = [&](std::string_view path) { return &resources.Load(path); };
    for (auto& file : std::filesystem::directory_iterator(engine::BuiltContentFolder() / "rooms" / kind)) {
      if (file.path().extension() != ".room") continue;
      const auto room = world::ReadRoomFile(file.path());
      rooms[room->Name] = &world::MakeRoomTemplate(templates, room, find);
    }
  }

  std::vector<std::shared_ptr<const world::RoomFile>> CommonRooms() override {
    std::vector<std::shared_ptr<const world::RoomFile>> common;
    for (auto& [name, room] : rooms) {
      if (room->Type() == world::RoomTypes::Common) common.push_back(room->SharedFile());
    }
    return common;
  }
  std::shared_ptr<const world::RoomFile> MinimalRoom() override {
    return Find([](const world::Room& room) { return room.File().Name.ends_with("MIN"); }).SharedFile();
  }

  world::Room& GetRoom(const std::string& name) override { return Copy(*rooms.at(name)); }
  world::Room& GetBossRoom() override { return Copy(Find(world::RoomTypes::Boss)); }
  world::Room& GetBonusRoom() override { return Copy(Find(world::RoomTypes::Bonus)); }
  void PutRoom(world::Room& room) override {
    room.OnPutToPool();
    room.Owner().Destroy();
  }

  world::RoomItem* GetRoomItem(world::ItemType, engine::Vector2) override { return nullptr; }
  world::InteractiveRoomItem* GetInteractiveRoomItem(world::InteractiveType) override { return nullptr; }
  void PutRoomItem(world::RoomItem&) override {}

 private:
  template <class Test>
  world::Room& Find(Test test) {
    return *std::ranges::find_if(rooms, [&](auto& entry) { return test(*entry.second); })->second;
  }
  world::Room& Find(world::RoomTypes type) {
    return Find([type](const world::Room& room) { return room.Type() == type; });
  }
  world::Room& Copy(const world::Room& room) { return engine::Instantiate(room.Owner(), &Owner()).Need<world::Room>(); }

  engine::Scene templates{"Templates", false};
  std::map<std::string, world::Room*> rooms;
};

}  // namespace

void Game::LoadLevel(const std::shared_ptr<ModuleLoadingQueue>& queue) {
  if (!Location()) throw std::runtime_error("Location not set.");
  if (level) level->Owner().Destroy();

  const auto scene = std::make_shared<LoadableSceneOf<world::Level>>("MineshaftLikeGame", "Level", 300.0f,
                                                                     engine::Translate("loading_messages_location"));
  LoadableSceneApplier::AddApplier<world::Level>(scene, [this](world::Level& loaded) { SetLevel(&loaded); });
  queue->AddModule(scene);

  const auto levelModule =
      std::make_shared<RoutineActionModule>(300.0f, engine::Translate("loading_messages_level"), App::Instance());
  levelModule->AddAction([this] {
    BareRooms& rooms = Level()->Owner().AddChild("LocalPool").Add<BareRooms>();
    rooms.Load(Location()->LevelClass, App::ResourceManager());
    App::ResourceManager().SetLocationLocalPool(&rooms);
  });
  levelModule->AddAction([this] { InitLevel(); });
  queue->AddModule(levelModule);
  queue->LoadModule();
}

void Game::InitLevel() {
  Level()->Init({*this, App::ResourceManager(), App::Tutorial(), App::Sound()});
  IsInLocation = true;
  App::FSM().Event(LocationLoadingState::ON_LOCATION_LOADING_COMPLETE);
}

}  // namespace app

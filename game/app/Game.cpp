#include "game/app/Game.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/app/StateMachine.h"
#include "game/assets/LocationLoader.h"
#include "game/assets/ResourceManager.h"
#include "game/combat/AttackPayloadManager.h"
#include "game/combat/PlayerModel.h"
#include "game/config/CreatureFactory.h"
#include "game/config/StuffStorage.h"
#include "game/creatures/Companion.h"
#include "game/creatures/NavData.h"
#include "game/creatures/Player.h"
#include "game/model/Balance.h"
#include "game/model/Data2.h"
#include "game/presentation/CameraControl.h"
#include "game/presentation/ParticlesManager.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/world/Level.h"
#include "game/world/LootableItem.h"

namespace app {

Game::Game() : payloadManager(std::make_unique<combat::AttackPayloadManager>()) {}
Game::~Game() = default;

void Game::Describe(engine::Description<Game>& d) {
  d.Field("camera", &Game::camera).Optional();
}

void Game::Init() {
  App::SetGame(*this);
  HidenIngame = true;
  lastTimeScale = engine::Time::Scale();
  Seed(engine::Random::Engine().Next());
  auto* particles = Owner().Get<presentation::ParticlesManager>();
  particlesManager = particles ? particles : &Owner().Add<presentation::ParticlesManager>();
}

config::CreatureFactory& Game::CreatureFactory() {
  if (!creatureFactory) creatureFactory = std::make_unique<config::CreatureFactory>(App::StuffStorage());
  return *creatureFactory;
}
model::Balance& Game::Balance() {
  if (!balance) balance = std::make_unique<model::Balance>(App::StuffStorage(), App::AppRnd());
  return *balance;
}
model::Finder Game::Finder() const {
  const model::Character& hero = App::Data().Player().GetSelectedCharacter();
  const combat::PlayerModel& numbers = *player->PlayerParameters();
  return {{hero.Class, hero.Sex},
          hero.Level(),
          numbers.GetGearDropAmountMultiplier(),
          numbers.GetGoldDropAmountMultiplier()};
}
presentation::ParticlesManager& Game::ParticlesManager() const {
  return *particlesManager;
}

void Game::Service() {
  payloadManager->Update();
}

void Game::Seed(int seed) {
  worldSeed = seed;
  GameRnd = engine::Random(seed);
  WorldRnd = engine::Random(seed);
}

// The level

const config::DungeonLocation* Game::Location() const {
  if (CustomLocation) return CustomLocation.get();
  return App::StuffStorage().Dungeons.Find(dungeon);
}

void Game::GoToDungeon(int number) {
  dungeon = number - 1;
}
void Game::GoToNextDungeon() {
  if (App::StuffStorage().Dungeons.Find(dungeon + 1)) ++dungeon;
}

void Game::SetLevel(world::Level* value) {
  level = value;
}

void Game::UnloadLevel(const std::function<void()>& onSceneUnloaded) {
  if (creatures::NavData* nav = creatures::NavData::Instance()) {
    nav->ReleaseAgents();
    nav->ReleasePlayerAgent();
  }
  IsInLocation = false;
  world::LootableItem::CollectAll();
  DestroyLevel();
  DestroyPlayer();
  InitPlayer();
  if (onSceneUnloaded) onSceneUnloaded();
  gui->Ingame().View<ui::NotificationsView>().HideAllInteractiveItemNearNotifications();
}

void Game::DestroyLevel() {
  payloadManager->DestroyPayloadsImmediate();
  if (level) level->ReleaseRooms();
}

bool Game::IsInLocationByFSM() const {
  static constexpr const char* levelStates[] = {"GameState",
                                                "DeathState",
                                                "DefeatedByBossState",
                                                "BossVictoryState",
                                                "DefeatedByTowerState",
                                                "TowerVictoryState",
                                                "DefeatedByMazeState",
                                                "MazeVictoryState",
                                                "DefeatedByInvasionPortalsState",
                                                "InvasionPortalsVictoryState"};
  return std::ranges::find(levelStates, App::FSM().StateName()) != std::end(levelStates);
}

// The hero

void Game::InitPlayer() {
  model::Character& character = App::Data().Player().GetSelectedCharacter();
  SetPlayer(&App::ResourceManager().GetPlayer(character.Class, character.Id));
  player->Init(character, CreatureFactory());
  InitCompanion();
}

void Game::DestroyPlayer() {
  if (player) player->Owner().DestroyNow();
}

void Game::InitCompanion() {
  if (companion) companion->Owner().DestroyNow();
  const model::Character& character = App::Data().Player().GetSelectedCharacter();
  if (!character.HasCompanion()) return;
  companion = App::ResourceManager().GetCompanion(character.CompanionID());
  if (IsInLocation) companion->Spawn();
}

void Game::SetPlayer(creatures::Player* value) {
  if (player == value) return;
  player = value;
  OnPlayerChanged.Raise();
}

// The rest

void Game::SetGui(ui::GuiManager* value) {
  gui = value;
}

// Not quite to a stop: what divides by the time that has passed goes on working.
void Game::PauseIngame() {
  if (isPaused) return;
  isPaused = true;
  lastTimeScale = engine::Time::Scale();
  engine::Time::SetScale(1e-6f);
}

void Game::UnpauseIngame() {
  if (!isPaused) return;
  isPaused = false;
  engine::Time::SetScale(lastTimeScale);
}

}  // namespace app

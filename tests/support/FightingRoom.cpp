/*
 * Builds a flat room for combat tests and puts creatures into it. The constructor makes the room
 * first, because entering needs one, then registers the hero as the player and sends it in by the
 * same route as other creatures. Rooms can come from drawn rows or from a room file, and both ways
 * end in one placed instance.
 */
#include "tests/support/FightingRoom.h"

#include "engine/scene/Instantiate.h"
#include "game/config/Locations.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/DrawnRoom.h"
#include "tests/support/TestGame.h"

using engine::Vector3;

FightingRoom::FightingRoom() : room(MakeRoom()), hero(TestWorld::Add("hero").Add<Hero>()) {
  Begin(game);
  game.SetPlayer(&hero);
  game.CustomLocation = std::make_shared<config::DungeonLocation>();
  Enter(hero, {}, {{config::ParameterEnum::DamagePerSecond, 10}});
}

void FightingRoom::Enter(creatures::BaseCreature& creature, engine::Vector2 place, Numbers numbers) {
  auto model = std::make_shared<combat::Monster>();
  model->Radius = 0.5f;
  model->BaseMovementSpeed = 4;
  model->AddParameterValue(config::ParameterEnum::Life, 100);
  for (auto [type, value] : numbers) model->AddParameterValue(type, value);
  // Must follow the last added parameter and precede SetParameters, so that the creature receives
  // a finished model.
  model->UpdateValues();
  creature.SetParameters(model);

  creature.Owner().SetPosition({place.x, 0, place.y});
  creature.Spawn(room);
  creature.Send(creatures::events::SpawnEnded);
  if (auto* monster = dynamic_cast<creatures::BaseMonster*>(&creature)) room.OrdinaryMonsters.push_back(monster);
  Frames();
}

world::Room& FightingRoom::MakeRoom() {
  engine::NavGround ground;
  const Vector3 a{-9, 0, -9}, b{-9, 0, 9}, c{9, 0, 9}, d{9, 0, -9};
  // Both triangles share the diagonal from a to c and together cover a square from -9 to 9, 18
  // units wide.
  ground.triangles = {a, b, c, a, c, d};
  nav.Use(std::make_shared<engine::NavMesh>(engine::BakeNavMesh(ground, 0.4f)));

  return AddRoom(std::vector<std::string>(6, "000000"));
}

world::Room& FightingRoom::AddRoom(const std::vector<std::string>& rows) {
  return AddRoom(DrawnRoom("hall", rows));
}

world::Room& FightingRoom::AddRoom(const std::shared_ptr<world::RoomFile>& file) {
  auto& made = engine::Instantiate(world::MakeRoomTemplate(templates, file, {}).Owner()).Need<world::Room>();
  made.Place(file->Rotations[0], {}, 0);
  return made;
}

/*
 * Builds a small fight without a real level: a flat room with a nav mesh, a session and a hero, to
 * which tests add creatures. Every creature, the hero included, comes in through Enter, which
 * gives it stats, places it and spawns it. Rooms are instantiated from templates kept in a scene
 * of their own.
 */
#include "tests/support/CombatFixture.h"

#include "engine/scene/Instantiate.h"
#include "game/app/Session.h"
#include "game/config/Locations.h"
#include "game/world/rooms/RoomTemplate.h"
#include "tests/support/TestRooms.h"
#include "tests/support/TestSession.h"

using engine::Vector3;

// MakeRoom uses `nav` and `templates`, so these members have to be declared before `room`.
CombatFixture::CombatFixture() : room(MakeRoom()), hero(TestWorld::Add("hero").Add<Hero>()) {
  StartTestSession(game);
  // Has to be registered before the first monster comes in, because Enter finds the hero through
  // the session.
  game.services.AddUnowned<creatures::HeroBody>(hero);
  game.SetLocation(std::make_shared<config::Location>());
  Enter(hero, {}, {{config::ParameterEnum::DamagePerSecond, 10}});
}

void CombatFixture::Enter(creatures::BaseCreature& creature, engine::Vector2 position, Stats stats) {
  auto model = std::make_shared<combat::MonsterStats>();
  model->radius = 0.5f;
  model->baseMovementSpeed = 4;
  model->AddParameterValue(config::ParameterEnum::Life, 100);
  for (auto [type, value] : stats) model->AddParameterValue(type, value);
  model->UpdateValues();
  creature.SetStats(model);

  // Positions are given on the floor, so their y becomes z in the world.
  creature.Owner().SetPosition({position.x, 0, position.y});
  creature.Spawn(room);
  creature.Send(creatures::Event::SpawnEnded);
  if (auto* monster = dynamic_cast<creatures::BaseMonster*>(&creature)) {
    monster->hero = app::Session<creatures::HeroBody>();
    // The hero finds his targets in this list, so he would never hit a monster that isn't in it.
    creatures::MonstersIn(room).ordinaryMonsters.push_back(monster);
  }
  Frames();
}

world::Room& CombatFixture::MakeRoom() {
  engine::NavGround ground;
  const Vector3 a{-9, 0, -9}, b{-9, 0, 9}, c{9, 0, 9}, d{9, 0, -9};
  // Two triangles that share the diagonal from a to c and together cover the square from -9 to 9.
  ground.triangles = {a, b, c, a, c, d};
  nav.SetMesh(std::make_shared<engine::NavMesh>(engine::BakeNavMesh(ground, wallDistance)));

  return AddRoom(std::vector<std::string>(6, "000000"));  // each cell measures 3 x 3 units
}

world::Room& CombatFixture::AddRoom(const std::vector<std::string>& rows) {
  return AddRoom(RoomFromText("hall", rows));
}

world::Room& CombatFixture::AddRoom(const std::shared_ptr<world::RoomFile>& file) {
  auto& newRoom = engine::Instantiate(world::MakeRoomTemplate(templates, file, {}).Owner()).Need<world::Room>();
  newRoom.Place(file->rotations[0], {}, 0);  // unrotated, at the origin
  return newRoom;
}

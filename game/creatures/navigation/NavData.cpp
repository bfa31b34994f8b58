/*
 * Holds the navmesh of the current room and owns the agents registered on it. A creature's agent
 * moves from `agents` to `pool`, either at once or after a wait in `delayedAgents`, and a later
 * registration may take it out again for another creature. A reference to an agent is therefore
 * only meaningful until its release. Static agents are destroyed on release instead. `Steer` reads
 * both `agents` and `delayedAgents`, so creatures also keep clear of bodies that are still
 * falling.
 */
#include "game/creatures/navigation/NavData.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/PerWorld.h"
#include "engine/core/Time.h"
#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/scene/Object.h"
#include "game/creatures/navigation/HeroAgent.h"
#include "game/foundation/geometry/Ground.h"
#include "game/world/rooms/Room.h"

namespace creatures {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr double releaseDelay = 1.5;
constexpr Vector3 pooledPosition{0, 0, -10000};  // outside every room

engine::PerWorld<engine::Ref<NavData>> instance;

std::shared_ptr<const engine::NavMesh> ReadMesh(const std::string& path) {
  const std::string bytes = engine::ReadContent(engine::BuiltContentFolder() / path);
  return std::make_shared<engine::NavMesh>(std::as_bytes(std::span(bytes)));
}

}  // namespace

NavData* NavData::Instance() {
  return instance->Get();
}

void NavData::OnEnable() {
  *instance = this;
}

void NavData::OnUpdate() {
  // Every entry waits equally long, so the queue is in order of time, and nothing behind the first
  // unexpired entry needs a look.
  while (!delayedAgents.empty() && delayedAgents.front().time < engine::Time::Now()) {
    PutToPool(std::move(delayedAgents.front().agent));
    delayedAgents.pop_front();
  }
}

const engine::NavMesh& NavData::Mesh() const {
  if (!current) throw std::logic_error("There is no navmesh yet, because no room has been entered");
  return *current;
}

void NavData::Load(const world::Room& room) {
  const std::string path = world::NavGraphPath(room.File());
  try {
    // This adds an empty entry for a new path. If reading fails, the entry stays empty and the
    // next call tries again, while `current` keeps the previous mesh. Rooms with the same path
    // share one mesh.
    auto& mesh = meshes[path];
    if (!mesh) mesh = ReadMesh(path);
    current = mesh;
  } catch (const std::exception& error) {
    throw std::runtime_error(
        fmt::format("Can't load the navmesh of \"{}\" from \"{}\".\n{}", room.Owner().Name(), path, error.what()));
  }
}

// Agents

DynamicAgent& NavData::RegisterCreatureAgent(foundation::IPlaceable& creature, CreatureAgentType type) {
  // The type must match, because it also decides the class: only an agent of type `Hero` is a
  // `HeroAgent`.
  const auto pooled = std::ranges::find(pool, type, [](auto& agent) { return agent->type; });
  std::unique_ptr<DynamicAgent> agent;
  if (pooled != pool.end()) {
    agent = std::move(*pooled);
    pool.erase(pooled);
  } else {
    // Only a new agent draws a random number, so what is in the pool affects the sequence of
    // `random`. A heading of 0 degrees gives the direction (0, 1), and 90 degrees gives (1, 0).
    const float heading = random->NextFloat() * 360 * engine::degreesToRadians;
    const Vector2 direction{std::sin(heading), std::cos(heading)};
    if (type == CreatureAgentType::Hero)
      agent = std::make_unique<HeroAgent>(*this, type, direction);
    else
      agent = std::make_unique<DynamicAgent>(*this, type, direction);
  }
  const char* kind = type == CreatureAgentType::Zerg ? "zerg" : "mob";
  // The number is the count of agents before this one is added: after the hero and two others, the
  // next is "mob3". It can occur again once agents have been released.
  agent->name = type == CreatureAgentType::Hero ? "player" : fmt::format("{}{}", kind, agents.size());
  agent->localPosition3D = foundation::To3(creature.LocalPosition());
  agent->radius = creature.Radius();
  agent->isActive = true;
  // The reference stays valid when the vector grows, because the vector only moves the pointers.
  return *agents.emplace_back(std::move(agent));
}

Agent& NavData::RegisterStaticAgent(foundation::IPlaceable& point) {
  Agent& agent = *staticAgents.emplace_back(std::make_unique<Agent>("point"));
  agent.localPosition3D = foundation::To3(point.LocalPosition());
  agent.isActive = true;
  return agent;
}

// Ends the registration but keeps the agent alive, so that the caller can pool it now or later. On
// null, both callers do nothing.
std::unique_ptr<DynamicAgent> NavData::RemoveAgent(DynamicAgent& agent) {
  const auto found = std::ranges::find(agents, &agent, &std::unique_ptr<DynamicAgent>::get);
  if (found == agents.end()) return nullptr;  // already released
  auto removed = std::move(*found);
  agents.erase(found);
  removed->isActive = false;
  return removed;
}

// Other agents on their way to this one stop, because its position is no longer valid.
void NavData::PutToPool(std::unique_ptr<DynamicAgent> agent) {
  if (!agent) return;
  for (auto& other : agents) {
    if (other->Target() == agent.get()) other->Stop();
  }
  agent->localPosition3D = pooledPosition;
  agent->Reset();
  pool.push_back(std::move(agent));
}

void NavData::ReleaseAgent(DynamicAgent& agent) {
  PutToPool(RemoveAgent(agent));
}

// Agents on their way to this one aren't stopped here, but when `PutToPool` finally receives it.
void NavData::ReleaseAgentDelayed(DynamicAgent& agent) {
  if (auto removed = RemoveAgent(agent)) {
    delayedAgents.push_back({engine::Time::Now() + releaseDelay, std::move(removed)});
  }
}

void NavData::ReleaseStaticAgent(Agent& agent) {
  std::erase_if(staticAgents, [&](auto& other) { return other.get() == &agent; });
}

void NavData::ReleaseHeroAgent() {
  const auto hero = std::ranges::find(agents, CreatureAgentType::Hero, [](auto& agent) { return agent->type; });
  if (hero != agents.end()) ReleaseAgent(**hero);
}

void NavData::ReleaseAgents() {
  // Each release erases an element, which shifts those after it. Going backwards, these have
  // already been visited, so none is skipped.
  for (size_t i = agents.size(); i-- > 0;) {
    if (agents[i]->type != CreatureAgentType::Hero) ReleaseAgent(*agents[i]);
  }
  for (Delayed& delayed : delayedAgents) PutToPool(std::move(delayed.agent));
  delayedAgents.clear();
}

void NavData::ReleaseStaticAgents() {
  staticAgents.clear();
}

Vector2 NavData::Steer(const DynamicAgent& agent, const engine::Walker& walker, Vector2 desired, float topSpeed,
                       float horizon) {
  others.clear();
  // Velocities come from the last step: 0.1 units in 0.02 seconds are 5 units per second. If no
  // time has passed, the others count as standing, which avoids a division by zero.
  const float time = engine::Time::Delta();
  const auto add = [&](const DynamicAgent& other) {
    if (&other == &agent) return;
    const Vector2 step{other.delta3D.x, other.delta3D.z};
    const bool isTarget = &other == agent.Target();  // half the radius: get close, but don't walk through
    others.push_back(
        {other.LocalPosition(), time > 0 ? step / time : Vector2{}, isTarget ? other.radius / 2 : other.radius});
  };
  for (auto& other : agents) add(*other);
  for (auto& fallen : delayedAgents) add(*fallen.agent);
  return avoidance.Steer(walker, desired, topSpeed, horizon, others);
}

}  // namespace creatures

#pragma once
#include <deque>
#include <map>
#include <memory>

#include "engine/core/Random.h"
#include "engine/navigation/Avoidance.h"
#include "engine/navigation/NavMesh.h"
#include "engine/scene/Component.h"
#include "game/creatures/navigation/DynamicAgent.h"

namespace foundation {
struct IPlaceable;
}
namespace world {
class Room;
}

namespace creatures {

// Navigation in the hero's current room: its navmesh, in room-local coordinates, and the agents on it.
class NavData : public engine::Component {
 public:
  static NavData* Instance();  // null before a location is loaded
  void OnEnable() override;
  void OnUpdate() override;

  void Init(engine::Random& gameRnd) { random = &gameRnd; }

  // Loads the room's baked navmesh. If that fails, the exception names the room and the file.
  void Load(const world::Room& room);
  void SetMesh(std::shared_ptr<const engine::NavMesh> mesh) { current = std::move(mesh); }
  bool HasMesh() const { return current != nullptr; }
  const engine::NavMesh& Mesh() const;  // throws before the first room

  DynamicAgent& RegisterCreatureAgent(foundation::IPlaceable& creature, CreatureAgentType type);
  Agent& RegisterStaticAgent(foundation::IPlaceable& point);
  void ReleaseAgent(DynamicAgent& agent);
  void ReleaseAgentDelayed(DynamicAgent& agent);  // a falling body still takes up space for 1.5 s
  void ReleaseStaticAgent(Agent& agent);
  void ReleaseHeroAgent();
  void ReleaseAgents();  // all except the hero's
  void ReleaseStaticAgents();

  // The velocity closest to the desired one that avoids all other agents for `horizon` seconds.
  engine::Vector2 Steer(const DynamicAgent& agent, const engine::Walker& walker, engine::Vector2 desired,
                        float topSpeed, float horizon);

  // Where the hero can go from here. The exit is the door ahead or, in a bonus room, the place where the hero came in.
  // It is null in all other special rooms. The entrance of a bonus room is null until the player opens it.
  engine::Ref<Agent> exit, bonusEntrance;

  size_t AgentCount() const { return agents.size() + delayedAgents.size(); }

 private:
  struct Delayed {
    double time;
    std::unique_ptr<DynamicAgent> agent;
  };

  std::unique_ptr<DynamicAgent> RemoveAgent(DynamicAgent& agent);
  void PutToPool(std::unique_ptr<DynamicAgent> agent);

  engine::Random* random = &engine::Random::Shared();
  std::shared_ptr<const engine::NavMesh> current;
  std::map<std::string, std::shared_ptr<const engine::NavMesh>> meshes;

  std::vector<std::unique_ptr<DynamicAgent>> agents, pool;
  std::vector<std::unique_ptr<Agent>> staticAgents;
  std::deque<Delayed> delayedAgents;

  engine::Avoidance avoidance;
  std::vector<engine::Walker> others;  // kept to avoid reallocation
};

}  // namespace creatures

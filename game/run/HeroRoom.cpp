#include "game/run/HeroRoom.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/app/Session.h"
#include "game/creatures/monsters/BaseMonster.h"
#include "game/creatures/navigation/NavData.h"
#include "game/presentation/sound/GameSounds.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/world/rooms/Room.h"

namespace run {

using world::InteractiveRoomItem;
using world::Room;

HeroRoom::HeroRoom(const RunContext& context, creatures::NavData* navigation)
    : context(context), navigation(navigation) {}

void HeroRoom::Enter(Room& room, foundation::IPlaceable* exit) {
  AnnounceItems(room);
  if (!navigation) return;
  if (exit) navigation->exit = navigation->RegisterStaticAgent(*exit);
  for (InteractiveRoomItem* item : room.InteractiveItems()) {
    if (item->Kind() == config::InteractiveType::BonusEntrance)
      Listen(item->onActivate, [this](InteractiveRoomItem& entrance) { MakeWalkingTarget(entrance); });
  }
  navigation->Load(room);
}

void HeroRoom::AnnounceItems(Room& room) {
  bool isAnyAvailable = false;
  std::vector<config::InteractiveType> kinds;  // without repetition
  for (InteractiveRoomItem* item : room.InteractiveItems()) {
    if (std::ranges::find(kinds, item->Kind()) == kinds.end()) kinds.push_back(item->Kind());
    if (!item->IsAvailable()) continue;
    isAnyAvailable = true;
    app::Session<world::RoomItemEvents>().onNear.Raise(*item, true);
  }
  if (!isAnyAvailable) return;
  context.sound.RaiseEvent("Notification_OnNewInteractive");
  // If any item can be used, you hear all kinds that are in the room, even those that can't be used any more. After a
  // pause of all sounds, `RestartItemSounds` leaves these out.
  for (config::InteractiveType kind : kinds) context.sound.RaiseEvent(fmt::format("{}_Play", engine::NameOf(kind)));
}

void HeroRoom::MakeWalkingTarget(InteractiveRoomItem& bonusEntrance) {
  if (navigation->bonusEntrance) navigation->ReleaseStaticAgent(*navigation->bonusEntrance);
  navigation->bonusEntrance = navigation->RegisterStaticAgent(bonusEntrance);
}

void HeroRoom::RestartItemSounds(const Room& room) const {
  for (const InteractiveRoomItem* item : room.InteractiveItems()) {
    if (item->IsAvailable()) context.sound.RaiseEvent(fmt::format("{}_Play", engine::NameOf(item->Kind())));
  }
}

void HeroRoom::Leave(Room& room) {
  StopListening();
  for (InteractiveRoomItem* item : room.InteractiveItems()) {
    context.sound.RaiseEvent(fmt::format("{}_Stop", engine::NameOf(item->Kind())));
    app::Session<world::RoomItemEvents>().onNear.Raise(*item, false);
  }
  for (creatures::BaseMonster* monster : creatures::MonstersIn(room).All()) {
    monster->DetachAgent();  // others will reuse the agent
    // Its effects stand still until the hero returns. So a fire would be heard all the time, even at the boss.
    presentation::GameSounds::StopAllEffectsOn(monster->Owner());
  }
  if (!navigation) return;
  navigation->ReleaseAgents();
  navigation->ReleaseStaticAgents();
}

}  // namespace run

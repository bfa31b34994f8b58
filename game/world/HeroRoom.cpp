/*
 * Announces what can be used in the room that the hero enters, prepares navigation there, and
 * undoes both when he leaves. Enter() shows notifications, raises sounds and listens to bonus
 * entrances; Leave() stops listening, hides, silences and gives the agents back. In between,
 * activating a bonus entrance registers it as a static agent. Navigation and the interface may
 * each be null, and the steps that need them are then skipped.
 */
#include "game/world/HeroRoom.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/app/Game.h"
#include "game/creatures/BaseMonster.h"
#include "game/creatures/NavData.h"
#include "game/presentation/SoundHandler.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/screens/ingame/IngameInterface.h"
#include "game/world/Room.h"

namespace world {

HeroRoom::HeroRoom(const LevelContext& context, creatures::NavData* navigation)
    : context(context), navigation(navigation) {}

ui::NotificationsView* HeroRoom::Notifications() const {
  ui::GuiManager* gui = context.game.Gui();
  return gui ? &gui->Ingame().View<ui::NotificationsView>() : nullptr;
}

void HeroRoom::Enter(Room& room, IPlaceable* exit) {
  // Comes before the test for navigation, so notifications and sounds work without it too.
  Offer(room);
  if (!navigation) return;
  if (exit) exitAgent = navigation->RegisterStaticAgent(*exit);
  navigation->Load(room);
}

void HeroRoom::Offer(Room& room) {
  bool isAnyAvailable = false;
  std::vector<InteractiveType> kinds;
  for (InteractiveRoomItem* item : room.InteractiveItems()) {
    // Each kind is noted once, so two chests in a room raise one play event, not two.
    if (std::ranges::find(kinds, item->Kind()) == kinds.end()) kinds.push_back(item->Kind());
    if (!item->IsAvailable()) continue;
    isAnyAvailable = true;
    if (item->Kind() == InteractiveType::BonusEntrance) {
      Listen(item->OnActivate,
             [this](InteractiveRoomItem& entrance) { OnInteractiveRoomItemActivatedHandler(entrance); });
    }
    if (auto* notifications = Notifications()) notifications->ShowInteractiveItemNearNotification(*item);
  }
  if (!isAnyAvailable) return;
  context.sound.RaiseEvent("Notification_OnNewInteractive");
  for (InteractiveType kind : kinds) context.sound.RaiseEvent(fmt::format("{}_Play", engine::NameOf(kind)));
}

void HeroRoom::Leave(Room& room) {
  StopListening();
  for (InteractiveRoomItem* item : room.InteractiveItems()) {
    context.sound.RaiseEvent(fmt::format("{}_Stop", engine::NameOf(item->Kind())));
    if (auto* notifications = Notifications()) notifications->HideInteractiveItemNearNotification(*item);
  }
  if (!navigation) return;
  for (creatures::BaseMonster* monster : room.Monsters()) monster->DeattachAgent(false);  // somebody else gets it
  navigation->ReleaseAgents();
  navigation->ReleaseStaticAgents();
}

void HeroRoom::OnInteractiveRoomItemActivatedHandler(InteractiveRoomItem& entrance) {
  if (!navigation) return;
  // The member holds one agent, so that of an entrance activated earlier is released before it is
  // overwritten.
  if (bonusEntranceAgent) navigation->ReleaseStaticAgent(*bonusEntranceAgent);
  bonusEntranceAgent = navigation->RegisterStaticAgent(entrance);
}

}  // namespace world

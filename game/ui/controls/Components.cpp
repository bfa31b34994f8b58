/*
 * Hands a fixed list of control classes to the engine's registry in one call. A new control has to
 * be added to the list, and its header included, to be registered here.
 */
#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/controls/BrowserLink.h"
#include "game/ui/controls/CarouselView.h"
#include "game/ui/controls/InfoRow.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/ScrollingName.h"
#include "game/ui/controls/StatLine.h"
#include "game/ui/controls/Swipe.h"
#include "game/ui/controls/Tabs.h"
#include "game/ui/controls/TimerView.h"

void ui::RegisterControls() {
  engine::Register<BrowserLink, CarouselView, InfoRow, Motion, ScrollingName, ScrolledGrid, StatLine, Swipe, Tabs,
                   TimerView>();
}

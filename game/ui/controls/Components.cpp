#include "game/ui/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/controls/BrowserLink.h"
#include "game/ui/controls/CarouselView.h"
#include "game/ui/controls/GateLock.h"
#include "game/ui/controls/InfoView.h"
#include "game/ui/controls/Motion.h"
#include "game/ui/controls/RunningLine.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/controls/StatLine.h"
#include "game/ui/controls/Swipe.h"
#include "game/ui/controls/TabsHolder.h"
#include "game/ui/controls/TimerView.h"

void ui::RegisterControls() {
  engine::Register<BrowserLink, CarouselView, InfoView, GateLock, Motion, RunningLine, ScrolledGrid, StatLine, Swipe,
                   TabsHolder, TimerView>();
}

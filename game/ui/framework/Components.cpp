/*
 * Registers component classes of the UI with the engine, all in a single call. A new class needs
 * its name in that list and a header that declares it; CloseButton and CloseOutside come in
 * through headers named after something else.
 */
#include "game/Components.h"

#include "engine/scene/ComponentClass.h"
#include "game/ui/framework/Backdrop.h"
#include "game/ui/framework/BrowserLink.h"
#include "game/ui/framework/CarouselView.h"
#include "game/ui/framework/CellView.h"
#include "game/ui/framework/CostView.h"
#include "game/ui/framework/GuiManager.h"
#include "game/ui/framework/HeroDouble.h"
#include "game/ui/framework/InfoView.h"
#include "game/ui/framework/InputFieldWindow.h"
#include "game/ui/framework/Lock.h"
#include "game/ui/framework/MessageWindowView.h"
#include "game/ui/framework/Motion.h"
#include "game/ui/framework/PriceLabel.h"
#include "game/ui/framework/ScrolledGrid.h"
#include "game/ui/framework/StatLine.h"
#include "game/ui/framework/TabsHolder.h"
#include "game/ui/framework/TextNotification.h"
#include "game/ui/framework/TimerView.h"
#include "game/ui/framework/UIView.h"

// The qualified name only compiles if a header has already declared this function in `ui`. It also
// lets the class names below do without `ui::`.
void ui::RegisterFramework() {
  engine::Register<Backdrop, BrowserLink, CarouselView, CellView, CloseButton, CloseOutside, CostView, GuiManager,
                   HeroDouble, InfoView, InputFieldWindow, Lock, MessageWindowView, Motion, PriceLabel, ScrolledGrid,
                   StatLine, TabsHolder, TextNotification, TimerView, UIView>();
}

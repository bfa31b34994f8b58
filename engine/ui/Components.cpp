/*
 * Gathers the interface's components into one Register call, so a new component needs both its
 * header above and its name in the list.
 */
#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Hotkey.h"
#include "engine/ui/Icon.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/LabelTerm.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Popup.h"
#include "engine/ui/RowOrColumn.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Showcase.h"

namespace engine {

void RegisterInterface() {
  // The list is in alphabetical order, which makes a missing or repeated type easy to spot.
  Register<Bar, Button, Canvas, Column, Element, Grid, Group, Hotkey, Icon, InputField, Label, LabelTerm, Panel, Popup,
           RadialOverlay, Row, ScrollBar, ScrollRect, Showcase, Slider, Viewport>();
}

}  // namespace engine

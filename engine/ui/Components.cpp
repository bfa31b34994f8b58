#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Group.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"

namespace engine {

void RegisterInterface() {
  Register<Bar, Button, Canvas, Column, Cover, Element, Grid, Group, Icon, Label, Panel, Row, Viewport>();
}

}  // namespace engine

/*
 * Lets the player pick an owned gem for a socket. `Show` has to set the slot and socket before a
 * choice is made, as `Choose` passes both to the workshop. `Refresh` fills `gems` and the grid
 * from the same list, which lets a pressed index find its gem.
 */
#include "game/ui/screens/craft/GemsSelectionWindow.h"

#include "engine/scene/Description.h"
#include "game/app/App.h"
#include "game/model/items/Workshop.h"
#include "game/presentation/sound/SoundHandler.h"
#include "game/ui/common/Hero.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/screens/craft/GemView.h"
#include "game/ui/windows/GuiManager.h"

namespace ui {

namespace {

// The cast gives null for anything that isn't a gem, which filters out other resources. The
// pointers share ownership with the cells.
std::vector<std::shared_ptr<const model::Gem>> GemsOf(const model::Hero& hero) {
  std::vector<std::shared_ptr<const model::Gem>> gems;
  for (const auto& cell : hero.resources.Cells()) {
    if (auto gem = std::dynamic_pointer_cast<const model::Gem>(cell->Held())) gems.push_back(std::move(gem));
  }
  return gems;
}

}  // namespace

void GemsSelectionWindow::Describe(engine::Description<GemsSelectionWindow>& d) {
  FIELDS(grid);
}

void GemsSelectionWindow::OnCreate() {
  // Grid positions match `gems` only because both are filled together. An index outside the list
  // makes `at` throw.
  Listen(grid->onPress, [this](int index) { Choose(*gems.at(static_cast<size_t>(index))); });
}

void GemsSelectionWindow::Show(config::GearTypeEnum newSlot, size_t newSocket) {
  slot = newSlot;
  socket = newSocket;
}

void GemsSelectionWindow::Open() {
  // Asks the hero directly, because `gems` is only filled by `Refresh` and may be empty or
  // outdated here.
  if (GemsOf(Hero()).empty()) return Gui().Notify("uilabel_textnotification_nogems", "info");
  Window::Open();
}

void GemsSelectionWindow::Refresh() {
  gems = GemsOf(Hero());
  grid->ShowEach<GemView>(gems, [](GemView& view, const auto& gem) { view.Show(*gem); });
}

void GemsSelectionWindow::Choose(const model::Gem& gem) {
  model::Workshop(Hero()).AddGemInSocket(slot, gem, socket);
  app::App::Service<presentation::SoundHandler>().RaiseEvent("Gem_OnSet");
  Close();
}

}  // namespace ui

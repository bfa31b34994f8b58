#include "game/ui/screens/shop/Goods.h"

#include <fmt/format.h>

#include "engine/data/Localisation.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "game/app/App.h"
#include "game/app/Game.h"
#include "game/model/items/Stackable.h"
#include "game/presentation/texts/LKeys.h"
#include "game/shop/Shop.h"

namespace ui {

using engine::Translate;
using presentation::LKeys::KeyOf;

shop::Shop& TheShop() {
  return app::App::Game().Services.Get<shop::Shop>();
}

std::string NameOf(const model::Item& thing) {
  if (const auto* gear = dynamic_cast<const model::Gear*>(&thing)) return Translate(gear->Tier.LocaleID);
  if (const auto* gem = dynamic_cast<const model::Gem*>(&thing))
    return Translate("resources_gem", Translate(KeyOf(gem->GemType) + "_short"));
  return Translate(thing.TypeID());
}

std::string KindOf(const model::Item& thing) {
  if (const auto* gear = dynamic_cast<const model::Gear*>(&thing))
    return fmt::format("{} · {}", Translate(KeyOf(gear->Rarity())), Translate(KeyOf(gear->Slot)));
  if (const auto* gem = dynamic_cast<const model::Gem*>(&thing))
    return Translate("uilabel_gemupgradeview_gemlevelformat", gem->Level());
  return Translate(KeyOf(thing.Rarity()));
}

void ShowFramed(engine::Label& label, std::string_view text) {
  label.Owner().Parent()->SetActive(!text.empty());
  label.SetText(text);
}

void SetMain(engine::Object& button, bool isMain) {
  button.Need<engine::Panel>().SetStyle(isMain ? engine::PanelStyle::Main : engine::PanelStyle::Button);
  button.GetBelow<engine::Label>()->SetStyle(isMain ? engine::LabelStyle::Main : engine::LabelStyle::Button);
}

}  // namespace ui

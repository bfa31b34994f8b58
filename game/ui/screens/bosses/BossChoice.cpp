#include "game/ui/screens/bosses/BossChoice.h"

#include <fmt/ranges.h>

#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "game/ui/common/CellView.h"
#include "game/ui/controls/ScrolledGrid.h"
#include "game/ui/screens/bosses/BossCardView.h"

namespace ui {

using engine::Translate;

void BossChoice::Describe(engine::Description<BossChoice>& d) {
  FIELDS(bosses, description, skills, loot, fight);
}

// Select the boss while the carousel is still moving, so that a quick player doesn't fight the previous one. Refresh
// immediately: a key pressed in the same frame must not find the buttons of the previous boss.
void BossChoice::OnUpdate() {
  const int boss = bosses->Selected();
  if (std::exchange(chosen, boss) == boss) return;
  Refresh();
  loot->ScrollTo(0);
}

void BossChoice::ShowBosses(int count, int first) {
  chosen = first;
  bosses->Show(count, first, [this](engine::Object& card, int boss) { ShowCard(card.Need<BossCardView>(), boss); });
}

void BossChoice::Refresh() {
  bosses->RefreshCards();
}

void BossChoice::ShowDetails(const std::string& boss, const std::vector<std::string>& skillIDs,
                             const char* skillsTerm) {
  ShowText(Translate("monster_" + boss + "_description"));
  skills->Owner().SetActive(!skillIDs.empty());
  std::vector<std::string> names;
  for (const std::string& id : skillIDs) names.push_back(Translate("monsterskill_" + id));
  skills->SetText(Translate(skillsTerm, fmt::format("<color=#F4E9D2><b>{}</b></color>", fmt::join(names, ", "))));
}

void BossChoice::ShowText(std::string_view text) {
  description->SetText(text);
  skills->Owner().SetActive(false);
}

void BossChoice::ShowLoot(model::ShownLoot won) {
  loot->Content().Owner().Need<ScrolledGrid>().ShowEach<CellView>(
      std::move(won), [](CellView& cell, const auto& item) { cell.Show(item.get()); });
}

}  // namespace ui

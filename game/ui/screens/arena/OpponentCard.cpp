/*
 * Shows an arena opponent on a card: name, level, result, skills and a dressed figure. Show may be
 * called again with fresh data; it rewrites the texts and markers each time but calls Dress only
 * when the id or level has changed. OnLateUpdate works apart from it and fits the skills to the
 * current width of the card.
 */
#include "game/ui/screens/arena/OpponentCard.h"

#include "engine/scene/Description.h"
#include "engine/ui/Panel.h"
#include "game/creatures/hero/HeroFigure.h"
#include "game/model/items/Equipment.h"
#include "game/model/items/OpponentGear.h"
#include "game/ui/common/Names.h"
#include "game/ui/common/Tables.h"
#include "game/ui/controls/ShowEach.h"
#include "game/ui/controls/Styles.h"
#include "game/ui/screens/skills/SkillPicture.h"

namespace ui {

using online::ArenaFightResultEnum;

// The fight ignores unknown skills, too.
static std::vector<std::string> KnownSkills(const online::ArenaBotDto& opponent) {
  constexpr size_t maxSkills = 3;  // as many as fit on the card
  std::vector<std::string> ids;
  for (const online::SkillDto& skill : opponent.Skills) {
    // An unknown skill doesn't use up a place: of four skills with the second unknown, the other
    // three are shown.
    if (ids.size() < maxSkills && Tables().playerAttacks.skillGroups.Contains(skill.Id)) ids.push_back(skill.Id);
  }
  return ids;
}

void OpponentCard::Describe(engine::Description<OpponentCard>& d) {
  FIELDS(figure, beaten, winner, skills, name, level, skill);
}

void OpponentCard::Show(const online::ArenaBotDto& opponent) {
  static const engine::Colour dwarf = engine::Colour::FromHex("#E0723E"), drow = engine::Colour::FromHex("#4FE8D6");
  ShowFighter(Owner().Need<engine::Panel>(), opponent.Type == online::CharacterType::Drow ? drow : dwarf);

  name->SetText(opponent.Name);
  level->SetText(LevelText(Tables().levels.Clamp(opponent.Level)));
  // A result that is neither of these two hides both markers.
  beaten->SetActive(opponent.Result == online::heroWon);
  winner->SetActive(opponent.Result == online::heroLost);
  ShowEach(skill, KnownSkills(opponent), [](SkillPicture& picture, const std::string& id) { picture.Show(id); });
  // Opponent 7 at level 12 gives "7 12". The exchange stores the new key and returns the old one,
  // so the figure is dressed again only if they differ; other gear under the same id and level
  // doesn't change it.
  const std::string newDressed = fmt::format("{} {}", opponent.Id, opponent.Level);
  if (std::exchange(dressed, newDressed) != newDressed) Dress(opponent);
}

void OpponentCard::Dress(const online::ArenaBotDto& opponent) {
  model::Equipment worn(Tables());
  model::EquipOpponent(worn, opponent.Slots, Tables());
  const bool isDrow = opponent.Type == online::CharacterType::Drow;
  figure->Dress(isDrow ? config::PlayerClass::Drow : config::PlayerClass::Dwarf, creatures::Wardrobe::WornOf(worn));
}

// The cards at the side of the carousel are smaller, so the skills must shrink with them.
void OpponentCard::OnLateUpdate() {
  // A card 95 wide gets its skills at half size; one wider than 190 keeps them at full size.
  constexpr float fullWidth = 190;
  skills->SetScale(std::min(1.0f, Owner().Need<engine::Element>().Size().x / fullWidth));
}

}  // namespace ui

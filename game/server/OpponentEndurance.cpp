#include "game/server/OpponentEndurance.h"

#include <iterator>

#include "engine/core/Maths.h"

namespace server {

using online::CharacterType;

namespace {

// Found by simulating fights. The factor goes up and down, because some levels improve heroes more than others. Levels
// between two rows get a value in between. Levels below the first row have the same factor as that row.
float LevelFactor(int level) {
  struct Row {
    float level, factor;
  };
  constexpr Row rows[] = {{13, 1.1f}, {14, .8f},  {15, 1.45f}, {24, 2.3f}, {26, 1.5f},
                          {29, .9f},  {30, .75f}, {31, 1.15f}, {50, 1.5f}};
  const auto value = static_cast<float>(level);
  for (size_t next = 1; next < std::size(rows); ++next) {
    const Row& from = rows[next - 1];
    const Row& to = rows[next];
    if (value <= to.level) {
      return engine::Lerp(from.factor, to.factor, engine::InverseLerp(from.level, to.level, value));
    }
  }
  return std::end(rows)[-1].factor;
}

// Makes up for differences between the classes. For example, a drow hits a dwarf first, because the dwarf has to come
// closer. So against a drow, a dwarf needs more endurance than another drow.
float ClassFactor(CharacterType hero, CharacterType opponent) {
  struct Factors {
    float dwarf, drow;  // the opponent
  };
  constexpr Factors againstDwarf{.dwarf = 1, .drow = 0.95f};
  constexpr Factors againstDrow{.dwarf = 1.15f, .drow = 0.55f};
  const Factors& factors = hero == CharacterType::Dwarf ? againstDwarf : againstDrow;
  return opponent == CharacterType::Drow ? factors.drow : factors.dwarf;
}

// Adjusts one piece of gear. `ofLevel` is its share of the endurance of the level.
float AdjustedEndurance(float ofGear, float ofLevel, const Matchup& matchup) {
  // The factors are right for heroes with 20 stars.
  const float with20Stars = LevelFactor(matchup.Level) * ClassFactor(matchup.Hero, matchup.Opponent) * ofGear;

  // Each star more adds 0.8 % of the opponent's whole endurance, and each star less takes 0.8 % away. The endurance
  // from the level can't change, so the gear gets the change for both.
  const float change = 0.008f * static_cast<float>(matchup.Stars - 20);
  return with20Stars + change * (with20Stars + ofLevel);
}

}  // namespace

void AdjustEndurance(std::vector<online::SlotDto>& slots, float enduranceOfLevel, const Matchup& matchup) {
  const float shareOfSlot = enduranceOfLevel / static_cast<float>(slots.size());
  for (online::SlotDto& slot : slots) {
    if (!slot.Gear) continue;
    for (online::AttributeDto& attribute : slot.Gear->Attributes)
      if (attribute.Attribute == config::AttributeEnum::Endurance)
        attribute.Value = AdjustedEndurance(attribute.Value, shareOfSlot, matchup);
  }
}

}  // namespace server

/*
 * Loads the props themes from a settings file and draws a combination of props for a room. The
 * draw is weighted: the chosen combination drops to zero and the others share what it had, so the
 * sum for a theme stays the same. Weights are kept for each theme, while the list of recent
 * choices is shared by all.
 */
#include "game/run/items/PropsThemes.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Content.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"
#include "game/foundation/Weights.h"

namespace run {

using world::CombinationInfo;

PropsThemes PropsThemes::Load() {
  const auto file = engine::ContentFolder() / "settings/PropsThemes.json";
  try {
    return engine::FromJson<PropsThemes>(engine::ReadContent(file));
  } catch (const std::exception& error) {
    // Adds the file to the message, so that a mistake in the settings can be found.
    throw std::runtime_error(fmt::format("{}: {}", engine::ContentFile(file).string(), error.what()));
  }
}

const ThemeProps& PropsThemes::Get(config::Theme theme) const {
  const auto found = std::ranges::find(themes, theme, &ThemeProps::theme);
  if (found == themes.end())
    throw std::runtime_error(fmt::format("There is no props theme for {}", engine::NameOf(theme)));
  return *found;
}

CombinationInfo RecentCombinations::GetNextCombination(const ThemeProps& props, engine::Random& random) {
  Weights& all = weights[props.theme];
  if (all.empty()) {
    for (const CombinationInfo& combination : props.combinations) {
      // A combination that is listed twice gets one entry, so it isn't likelier than the others.
      if (std::ranges::find(all, combination, &Weights::value_type::first) == all.end())
        all.emplace_back(combination, 1);
    }
  }
  // The only combination has to repeat, and the division by `all.size() - 1` below needs at least
  // two.
  if (all.size() == 1) return all.front().first;

  Weights candidates;
  for (const auto& entry : all) {
    if (std::ranges::find(recent, entry.first) == recent.end()) candidates.push_back(entry);
  }
  // With just two combinations both can be recent, and then the draw is among all.
  const CombinationInfo chosen = foundation::WeightedRandom(candidates.empty() ? all : candidates, random);
  if (recent.size() == intervalBetweenSame) recent.pop_front();
  recent.push_back(chosen);

  // The chosen combination loses its weight, which is divided among the others.
  const auto chosenEntry = std::ranges::find(all, chosen, &Weights::value_type::first);
  const float increase = chosenEntry->second / static_cast<float>(all.size() - 1);
  // This also raises the chosen entry, so it is set to zero afterwards. With four combinations of
  // weight 1, the others rise to 4/3 each, and the sum is still 4.
  for (auto& [combination, weight] : all) weight += increase;
  chosenEntry->second = 0;
  return chosen;
}

}  // namespace run

#include "game/server/OfferedGifts.h"

#include <unordered_set>

#include "game/server/RequestContext.h"

namespace server {

// Unlike a missing file, an empty one is a mistake.
static std::string NotEmpty(std::string_view text) {
  if (text.empty()) throw std::runtime_error("the file is empty");
  return std::string(text);
}

std::optional<std::vector<online::RewardDto>> OfferedGifts::For(const RequestContext& context,
                                                                const std::string& player) {
  const auto current = context.ReadConfigFile<std::string>("rewards.json", NotEmpty);
  if (!current) return {};
  if (*current != file) Parse(*current);
  if (!gifts) return {};

  // Rewards are recognised by their ids alone. Without a unique id, a reward would be granted again and again.
  std::vector<online::RewardDto> rewards;
  std::unordered_set<std::string_view> ids;
  for (const Gift& gift : *gifts) {
    const std::string& id = gift.reward.Id;
    if (!gift.player.empty() && gift.player != player) continue;
    if (!id.empty() && ids.insert(id).second)
      rewards.push_back(gift.reward);
    else
      engine::WriteLog(
          engine::LogKind::Error,
          fmt::format("rewards.json: ignoring a reward with the id \"{}\", because each needs a unique id", id));
  }
  return rewards;
}

void OfferedGifts::Parse(const std::string& newFile) {
  file = newFile;
  try {
    gifts = file.empty() ? std::vector<Gift>() : engine::FromWire<std::vector<Gift>>(file);
  } catch (const std::exception& error) {
    engine::WriteLog(engine::LogKind::Error, fmt::format("rewards.json: {}", error.what()));
    gifts.reset();
  }
}

}  // namespace server

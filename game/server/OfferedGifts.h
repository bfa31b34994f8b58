#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/online/Messages.h"

namespace server {

struct RequestContext;

// Rewards that the owner of the server gives to one player or to everyone. They are in the file "rewards.json".
class OfferedGifts {
 public:
  // Returns all gifts for a player, also those that they have received. Returns nullopt if the file can't be read.
  std::optional<std::vector<online::RewardDto>> For(const RequestContext& context, const std::string& player);

 private:
  struct Gift {
    std::string player;  // empty: for everyone
    online::RewardDto reward{.SourceType = online::RewardSource::TechIssueApology};
    MEMBERS(player, reward)
  };
  void Parse(const std::string& newFile);

  // The file may have thousands of gifts, so it is only parsed when it has changed.
  std::string file;
  std::optional<std::vector<Gift>> gifts = std::vector<Gift>();  // nullopt if there is a mistake in the file
};

}  // namespace server

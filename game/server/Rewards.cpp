/*
 * Works out which rewards a player can still get: the gifts and arena prizes granted to them,
 * minus the ids in `Account::consumed`. The list is put together again for each request, so
 * `consumed` alone tells what is closed. MarkReceivedRewards adds an id once the current save
 * contains it, and ReopenRewards removes it if that save is given up.
 */
#include "game/server/Rewards.h"

#include <algorithm>

#include "game/online/Messages.h"
#include "game/server/ArenaRequests.h"
#include "game/server/OfferedGifts.h"
#include "game/server/RequestError.h"

namespace server {

namespace {

using Rewards = std::vector<online::RewardDto>;

// Everything the player has ever been granted, also what they have received. Returns nullopt if it can't be read.
std::optional<Rewards> AllRewardsFor(const RequestContext& context, const DeviceSession& session) {
  auto rewards = context.gifts.For(context, session.account.id);
  if (!rewards) return {};
  for (const auto hero : {online::CharacterType::Dwarf, online::CharacterType::Drow})
    std::ranges::copy(ArenaOf(context, session, hero).Prizes(), std::back_inserter(*rewards));
  return rewards;
}

Rewards OpenRewardsFor(const RequestContext& context, const DeviceSession& session) {
  auto rewards = AllRewardsFor(context, session);
  // An empty list would look as if there were nothing to get.
  if (!rewards) throw RequestError{404, "the list of rewards can't be read"};
  std::erase_if(*rewards,
                [&](const online::RewardDto& reward) { return session.account.consumed.Contains(reward.Id); });
  return *rewards;
}

bool Contains(const Progress& progress, const std::string& reward) {
  return std::ranges::find(progress.rewards, reward) != progress.rewards.end();
}

}  // namespace

std::string GetRewards(const RequestContext& context) {
  context.ParseRequest<online::RewardsRequest>();
  return engine::ToWire(online::GetRewardsResponse{OpenRewardsFor(context, Authenticate(context))});
}

// Despite the name of this request, the reward stays open. MarkReceivedRewards closes it.
std::string ConsumeReward(const RequestContext& context) {
  const auto request = context.ParseRequest<online::ConsumeRewardRequest>();
  const Rewards rewards = OpenRewardsFor(context, Authenticate(context));
  const auto reward = std::ranges::find(rewards, request.rewardId, &online::RewardDto::Id);
  // Also reached if the reward is already closed.
  if (reward == rewards.end()) return engine::ToWire(online::ConsumeRewardResponse{});
  return engine::ToWire(online::ConsumeRewardResponse{*reward});
}

void MarkReceivedRewards(const RequestContext& context, DeviceSession& session) {
  Account& account = session.account;
  const auto rewards = AllRewardsFor(context, session);
  // `front()` below needs at least one save. If the list can't be read, nothing gets closed.
  if (!rewards || account.saves.empty()) return;
  // Goes through the granted rewards, not the ids in the save, so `consumed` gets no ids that the
  // server hasn't granted.
  for (const online::RewardDto& reward : *rewards) {
    if (account.consumed.Contains(reward.Id)) continue;
    if (Contains(account.saves.front().progress, reward.Id)) account.consumed.Add(reward.Id, context.now);
  }
}

// If `lost` has A and B, and `next` only B, then A opens again and B stays closed.
void ReopenRewards(Account& account, const Progress& lost, const Progress& next) {
  for (const std::string& id : lost.rewards)
    if (!Contains(next, id)) account.consumed.Remove(id);
}

}  // namespace server

/*
 * Turns requests from the game into calls of Arena, and the results into response texts. For
 * requests about a hero, ParseArenaRequest first reads the request, finds the player's session and
 * loads the arena; the handler then makes its call and wraps the result. The season's
 * configuration and the list of prizes need no player, so their handlers skip these steps.
 */
#include "game/server/ArenaRequests.h"

#include "game/online/Messages.h"
#include "game/server/ArenaFiles.h"
#include "game/server/OfferedTables.h"
#include "game/server/RequestError.h"
#include "game/server/Season.h"

namespace server {

namespace {

// A request about the arena of one hero, with all that is needed to answer it.
template <class Request>
struct ArenaRequest {
  Request request;
  Arena arena;
  // Its tables are held by reference, so they must outlive this object.
  Arena::RequestInfo info;
};

template <class Request>
ArenaRequest<Request> ParseArenaRequest(const RequestContext& context) {
  const auto request = context.ParseRequest<Request>();
  const bool isHeroKnown = !engine::NameOf(request.characterType).empty();
  // Checked before the arena is loaded, because the hero's id becomes part of the file name.
  if (!isHeroKnown) throw RequestError{400, "unknown kind of hero"};
  DeviceSession session = Authenticate(context);
  const Device& device = session.account.devices.GetOrCreate(session.device);
  return {.request = request,
          .arena = ArenaOf(context, session, request.characterType),
          .info = {context.tables.Of(context, device.version), context.request.id, device.language}};
}

}  // namespace

// Not just a lookup: constructing the arena can end its season and write the file, even for a
// request that only reads.
Arena ArenaOf(const RequestContext& context, const DeviceSession& session, online::CharacterType hero) {
  return {context.files, ArenaFileOf(context.files, session, hero), hero, context.now};
}

std::string GetArena(const RequestContext& context) {
  auto [request, arena, info] = ParseArenaRequest<online::ArenaRequest>(context);
  return engine::ToWire(online::ArenaResponse{arena.GetState(info, request.level)});
}

std::string RefreshArena(const RequestContext& context) {
  auto [request, arena, info] = ParseArenaRequest<online::ArenaRequest>(context);
  return engine::ToWire(online::ArenaResponse{arena.ReplaceOpponents(info, request.level)});
}

std::string RefillTokens(const RequestContext& context) {
  auto [request, arena, info] = ParseArenaRequest<online::RefillTokensRequest>(context);
  // Otherwise, another save without tokens could take them over, although it hasn't paid for them.
  if (request.areInSave) request.fightTokens = request.refreshTokens = 0;
  // With both numbers at 0, the request still refills the free tokens, is noted as handled and
  // returns the state.
  return engine::ToWire(online::ArenaResponse{arena.AddTokens(info, request.fightTokens, request.refreshTokens)});
}

std::string StartFight(const RequestContext& context) {
  auto [request, arena, info] = ParseArenaRequest<online::StartFightRequest>(context);
  arena.Begin(info, request.botId);
  return engine::ToWire(online::StartFightResponse{});
}

std::string FinishFight(const RequestContext& context) {
  auto [request, arena, info] = ParseArenaRequest<online::FinishFightRequest>(context);
  // Comes before ToDto, so that the state in the response includes this result and the refilled
  // tokens.
  const online::FightRewardDto reward = arena.End(info, request.botId, request.fightResult);
  return engine::ToWire(online::FinishFightResponse{.fightReward = reward, .arena = arena.ToDto(info)});
}

std::string GetSeason(const RequestContext& context) {
  // Only the hero is used from the request. Loading the arena has already changed the season if
  // necessary, so the ranking is that of the current one.
  auto [request, arena, info] = ParseArenaRequest<online::GetRatingsRequest>(context);
  return engine::ToWire(online::GetRatingsResponse{arena.GetSeason(info.language)});
}

std::string GetSeasonConfig(const RequestContext& context) {
  return engine::ToWire(online::GetLeaguesConfigResponse{MakeSeasonConfig(SeasonOf(context.now))});
}

std::string GetSeasonRewards(const RequestContext&) {
  return engine::ToWire(MakePrizeList());
}

}  // namespace server

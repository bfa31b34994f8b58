#include "game/server/ArenaFiles.h"

#include <algorithm>

#include "game/server/RecordFiles.h"

namespace server {

namespace {

std::string FileOf(const std::string& owner, online::CharacterType hero) {
  return fmt::format("{}.arena.{}", owner, online::ToId(hero));
}
std::string FileOfDevice(const DeviceSession& session, online::CharacterType hero) {
  return FileOf(session.account.id + "." + session.device, hero);
}

// Players can change their save, so nothing in it may break the server. An empty text belongs to a hero who has never
// been in the arena.
ArenaRecord ReadFromSave(const std::string& text) {
  ArenaRecord arena;
  try {
    if (!text.empty()) arena = engine::FromJson<ArenaRecord>(text);
  } catch (const engine::JsonError&) {
    return {};
  }
  constexpr int maxStars = 1'000'000;
  constexpr int64_t maxTime = 1'000'000'000'000'000;  // in the year 33658, in milliseconds
  for (int* stars : {&arena.stars, &arena.mostStars}) *stars = std::clamp(*stars, 0, maxStars);
  for (int64_t* time : {&arena.season, &arena.interruptedSeason, &arena.fightTokens.since, &arena.refreshTokens.since})
    *time = std::clamp<int64_t>(*time, 0, maxTime);
  arena.openFight = ArenaRecord::noFight;  // if a fight was interrupted, the game reports that the hero has lost
  return arena;
}

}  // namespace

void TakeArenasFrom(const std::string& save, const engine::Files& files, const DeviceSession& session) {
  const auto saved = engine::FromJson<model::save::PlayerSave>(save);
  for (const auto hero : {online::CharacterType::Dwarf, online::CharacterType::Drow}) {
    const std::string file = FileOfDevice(session, hero);
    const auto found = std::ranges::find(saved.characters, online::ToId(hero), &model::save::Hero::id);
    const bool hasArena = found != saved.characters.end() && found->progress.arena;
    if (hasArena)
      SaveRecord(files, file, ReadFromSave(*found->progress.arena));
    else
      DeleteRecord(files, file);
  }
}

std::string ArenaFileOf(const engine::Files& files, const DeviceSession& session, online::CharacterType hero) {
  const std::string file = FileOfDevice(session, hero);
  return HasRecord(files, file) ? file : FileOf(session.account.id, hero);
}

std::string WriteForSave(const ArenaRecord& arena) {
  ArenaRecord saved = arena;
  saved.handled.clear();  // only needed during the session
  return engine::ToJson(saved);
}

}  // namespace server

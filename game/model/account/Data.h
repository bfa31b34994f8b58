#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/SaveProvider.h"

namespace online {
struct PlayerProfile;
}

namespace model {

// The player's account and its save.
//
// At first, the account is a temporary one that is never saved. While the game starts, it is replaced by the player's:
// 1. LoadLocalSave reads the save on this computer.
// 2. If the game server has a newer save, SetServerProfile takes that one instead.
// 3. ParseSave creates the account from it, once the tables are loaded.
// From then on, everything that changes the account calls Context::MarkChanged, and it is saved a few seconds later.
//
// If the game starts directly in a fight, these steps are left out, so it keeps the temporary account.
//
// This object stays when the game restarts, for example to play another hero. Then the same steps are repeated.
class Data {
 public:
  Data(const config::StuffTables& stuff, const engine::Clock& clock, engine::Random& random,
       const online::Analytics& analytics, engine::Files files);
  ~Data();

  model::Player& Player() { return *player; }
  Character& Hero() const { return player->GetSelectedCharacter(); }
  model::Context& Context() { return context; }

  // Loading
  void LoadLocalSave();
  // Call this whenever the game server has sent the profile of the account. It may contain a save, which then replaces
  // the one on this computer. Returns true if the game has to restart for that, because the account is already in use.
  bool SetServerProfile(const online::PlayerProfile& profile);
  void ParseSave();

  // Saving
  void Update();         // call every frame; runs the timers and saves now and then, without waiting for the disk
  bool ForceSave();      // saves now and waits for the disk; false if that fails, or if this account must not be saved
  bool CanSave() const;  // false if the last attempt failed
  const std::filesystem::path& Folder() const { return saves.Folder(); }

  // Game server
  static online::PlayerProfile ServerPlayerProfile();       // the last one received, without its save
  static void StoreProfile(online::PlayerProfile profile);  // for `ServerPlayerProfile`; ignores the save in it
  std::optional<std::string> GetSaveForServer() const;      // empty before the player has a hero
  engine::Event<const std::string&> OnPurchaseLost;         // it was in the replaced save, but isn't in the server's

  // Replaces the save on this computer by that of another account. The game has to restart to use it. Keeps a copy of
  // the current save. If the disk can't be written, nothing changes, and the function throws.
  void SwitchAccount(const online::PlayerProfile& other);

 private:
  bool SaveChanges();
  void ReportLostPurchases(const save::PlayerSave& replaced, const save::PlayerSave& server) const;

  model::Context context;
  SaveProvider saves;
  std::optional<LoadedSave> loadedSave;  // for ParseSave; nullopt for a new account
  std::unique_ptr<model::Player> player;
  // Whether `player` is the account whose save is stored on this computer. Otherwise, it must not be saved: it is the
  // temporary account, or another save has replaced its own, and the game is about to restart.
  bool isInUse = false;
  bool hasWriteFailed = false;
  double nextSave = 0;
};

}  // namespace model

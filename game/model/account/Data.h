#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "game/model/Context.h"
#include "game/model/account/Player.h"
#include "game/model/save/SaveProvider.h"

namespace model {

// The player's account and its save.
//
// At first, the account is a temporary one that is never saved. While the game starts, it is replaced by the player's:
// 1. LoadLocalSave reads the save on this computer.
// 2. If the game server has a newer save, UseServerSave takes that one instead.
// 3. ParseSave creates the account from it, once the tables are loaded.
// From then on, everything that changes the account calls Context::MarkChanged, and it is saved a few seconds later.
//
// If the game starts directly in a fight, these steps are left out, so it keeps the temporary account.
//
// The server may also send a newer save later, while the player is playing. Then UseServerSave stores it on this
// computer, and the game has to restart to load it. This object stays when the game restarts, and the steps are
// repeated.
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
  bool UseServerSave(const std::string& text);  // returns true if the game has to restart; throws NewerSave
  void ParseSave();

  // Saving
  void Update();         // call every frame; runs the timers and saves now and then, without waiting for the disk
  bool ForceSave();      // saves now and waits for the disk; false if that fails, or if this account must not be saved
  bool CanSave() const;  // false while the disk can't be written
  const std::filesystem::path& Folder() const { return saves.Folder(); }

  // Game server
  std::optional<std::string> GetSaveForServer() const;  // nullopt before the player has a hero
  engine::Event<const std::string&> OnPurchaseLost;     // it was in the replaced save, but isn't in the server's

  // Replaces the save on this computer by that of another account. The game has to restart to use it. Keeps a copy of
  // the current save. If the disk can't be written, nothing changes, and the function throws.
  void SwitchAccount(const std::string& otherSave);

 private:
  bool SaveChanges();
  void ReportLostPurchases(const save::PlayerSave& replaced, const save::PlayerSave& server) const;

  model::Context context;
  SaveProvider saves;
  std::optional<LoadedSave> loadedSave;  // only until ParseSave; nullopt for a new account
  std::unique_ptr<model::Player> player;
  // Whether `player` may be saved. True from ParseSave until the game restarts, or until another save replaces the one
  // on this computer, because `player` would overwrite that.
  bool isInUse = false;
  bool hasWriteFailed = false;
  double nextSave = 0;
};

}  // namespace model

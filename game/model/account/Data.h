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
// At the start of the game, it is loaded in three steps:
// 1. LoadLocalSave reads the save on this computer.
// 2. SetServerProfile replaces it if the game server sends another one.
// 3. ParseSave creates the account from it, once the tables are loaded.
// From then on, everything that changes the account marks the context as changed, and it is saved a few seconds later.
//
// Without the first and the last step, the game runs on a temporary account that is never saved.
//
// This object stays when the game restarts, for example to play another hero. The account is then saved, and loaded
// again in the same three steps.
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
  void ParseSave();

  // Saving
  void Update();         // call every frame; runs the timers and saves now and then, without waiting for the disk
  bool ForceSave();      // waits for the disk; false if that failed or this account isn't saved (any more)
  bool CanSave() const;  // false if the last attempt failed
  const std::filesystem::path& Folder() const { return saves.Folder(); }

  // The game server knows the account by a profile, which may contain a save. If it does, that save replaces the one on
  // this computer. Returns false if the account is already in use. Then the game has to restart to load the other save.
  bool SetServerProfile(const online::PlayerProfile& profile);
  static online::PlayerProfile ServerPlayerProfile();       // the last one received, without its save
  static void StoreProfile(online::PlayerProfile profile);  // for `ServerPlayerProfile`; ignores the save in it
  std::optional<std::string> GetSaveForServer() const;      // empty before the player has a hero
  engine::Event<const std::string&> OnPurchaseLost;         // it was in the replaced save, but isn't in the server's

  // Replaces the save on this computer by that of another account. The game has to restart to use it. Keeps a copy of
  // the current save. If the disk can't be written, nothing changes, and the function throws.
  void SwitchAccount(const online::PlayerProfile& other);

 private:
  enum class Status {
    Temporary,  // ParseSave hasn't been called yet, so `player` is empty. Saving it would overwrite the real account.
    InUse,      // `player` is the real account and is saved.
    Replaced,   // The stored save is another one now, and `player` must not overwrite it. This ends with the next
                // ParseSave, after the game has restarted.
  };

  bool Write();
  void ReportLostPurchases(const save::PlayerSave& replaced, const save::PlayerSave& server) const;

  model::Context context;
  SaveProvider saves;
  std::optional<LoadedSave> unparsedSave;  // what ParseSave will use; nullopt for a new account
  std::unique_ptr<model::Player> player;
  Status status = Status::Temporary;
  bool hasWriteFailed = false;
  double nextSave = 0;
};

}  // namespace model

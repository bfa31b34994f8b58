#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "game/model/Context.h"
#include "game/model/account/Account.h"
#include "game/model/save/SaveProvider.h"

namespace model {

// The player's account, which is loaded while the game starts and saved while they play.
//
// 1. LoadLocalSave reads the save on this computer.
// 2. If the game server has a newer save, UseServerSave takes that one instead.
// 3. ParseSave creates the account from it, once the tables are loaded. Until then, there is a temporary account.
// 4. Everything that changes the account calls Context::MarkChanged, and Update saves it a few seconds later. What the
//    player does is saved in the same frame. Otherwise, they could try something out, and undo it by killing the game.
//
// This object is recreated when the game restarts.
class SavedGame {
 public:
  SavedGame(const config::Tables& tables, const engine::Clock& clock, engine::Random& random,
            const online::Analytics& analytics, engine::Files files);
  ~SavedGame();

  model::Account& Account() { return *account; }
  model::Hero& Hero() { return account->SelectedHero(); }
  model::Context& Context() { return context; }

  // Loading
  void LoadLocalSave();
  void UseServerSave(const std::string& text);       // throws NewerSave if this version of the game can't read it
  engine::Event<const std::string&> onPurchaseLost;  // our save has this purchase, but the server's save lacks it
  void ParseSave();

  // Saving
  void Update();        // call every frame; also runs the timers, and doesn't wait for the disk
  void SaveInUpdate();  // the next Update saves all changes
  bool ForceSave();     // saves now and waits for the disk; returns whether the account is on disk
  // True if the last attempt to save has failed, for example because the disk is full. If the game quit now, the player
  // would lose what they have won since then.
  bool HasUnsavedProgress() const;
  const std::filesystem::path& Folder() const { return files.Folder(); }

  // Once the account is in use, another save can only be loaded by restarting the game. This happens if UseServerSave
  // is called that late, or if the player switches to another account.
  bool MustRestart() const { return status == Status::MustRestart; }
  // Keeps a copy of the current save. If the disk can't be written, nothing changes, and the function throws.
  void SwitchAccount(const std::string& otherSave);

  std::optional<std::string> GetSaveForServer() const;  // nullopt before the player has a hero

 private:
  enum class Status {
    Temporary,   // until ParseSave. A game that was started directly in a fight stays like this, and is never saved.
    InUse,       // the account is the player's own, and is saved
    MustRestart  // another save is stored for the restart, so the account is no longer saved
  };
  std::optional<save::PlayerSave> OurSave() const;
  void ReportLostPurchases(const save::PlayerSave& serverSave) const;
  bool Save(engine::Disk disk);

  model::Context context;
  const engine::Files files;
  SaveProvider saves;
  Status status = Status::Temporary;
  std::optional<LoadedSave> loadedSave;  // for ParseSave; nullopt for a new account
  std::unique_ptr<model::Account> account;
  bool hasStoringFailed = false;  // at the last attempt
  double nextSave = 0;            // in real time
};

}  // namespace model

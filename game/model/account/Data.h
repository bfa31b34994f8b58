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

// What lasts of the player: his account and its save. Whatever changes the account marks its context as changed; a
// little later it is written.
class Data {
 public:
  Data(const config::StuffTables& stuff, const engine::Clock& clock, engine::Random& random,
       const online::Analytics& analytics, engine::Files files);
  ~Data();

  model::Player& Player() { return *player; }
  Character& Hero() const { return player->GetSelectedCharacter(); }
  model::Context& Context() { return context; }

  // The start of the game looks for a save, and makes the account of it once the tables are there. A start that does
  // neither plays with an account of its own, which is never written.
  void LoadLocalSave();
  // The save that the server has to play on with takes the place of the one that was found. False: it comes too late,
  // for the game plays already.
  bool SetServerProfile(const online::PlayerProfile& profile);
  engine::Event<const std::string&> OnPurchaseLost;    // it was in the save that was found, and isn't in the server's
  static online::PlayerProfile ServerPlayerProfile();  // as it was told last, without a save
  void ParseSave();
  std::optional<std::string> SaveForServer() const;  // none before he has played
  // The next start plays on with another account. Nothing of this one is written any more; its save stays as a copy. An
  // error if the disk takes nothing: then all is as before.
  void GiveWayTo(const online::PlayerProfile& other);

  void Update();     // each frame: serves the timers, and writes now and then, without waiting for the disk
  bool ForceSave();  // on the disk when it returns; false if it isn't, or never will be
  const std::filesystem::path& Folder() const { return saves.Folder(); }
  bool CanKeep() const;  // as the last time has shown

 private:
  bool Write();
  static void Keep(online::PlayerProfile profile);
  void TellLostPurchases(const save::PlayerSave& found, const save::PlayerSave& newer) const;

  model::Context context;
  SaveProvider saves;
  std::unique_ptr<model::Player> player;
  std::unique_ptr<save::PlayerSave> localSave;  // what was found
  bool isKept = false, canWrite = true;
  double nextSave = 0;
};

}  // namespace model

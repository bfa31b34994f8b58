#pragma once
#include <memory>
#include <string>

#include "game/foundation/Preference.h"

namespace online {
struct PlayerId;
struct PlayerProfile;
}  // namespace online

namespace model {

using foundation::Kept;
using foundation::Preference;

// A record of the settings store; it may be none. One that cannot be read is an error.
template <class Record>
class StoredRecord {
 public:
  StoredRecord(std::string key, Kept kept = Kept::Plain) : text(std::move(key), {}, kept) {}
  std::shared_ptr<Record> Get() const;
  void Set(const std::shared_ptr<Record>& value) const;

 private:
  Preference<std::string> text;
};

// What this device remembers of its player: his choices, and who he is to the game server.
struct PlayerPrefsWrapper {
  inline static const Preference<std::string> Language{"language"};
  inline static const Preference<bool> TutorialMode{"tutorial", true};
  // Always no: selling and recycling ask nothing.
  inline static const Preference<bool> YesNoView{"yes_no_view", false, Kept::NeverRead};
  inline static const Preference<bool> OfflineMode{"offline_mode", true, Kept::NeverRead};

  inline static const Preference<bool> WerePrivacyPolicySeen{"were_privacy_policy_seen", false};
  inline static const Preference<int> SeenPrivacyPolicyVersion{"seen_privacy_policy_version", -1};

  inline static const Preference<std::string> AuthenticationKey{"authentification_key", {}, Kept::Secret};
  inline static const StoredRecord<online::PlayerId> PlayerId{"player_id", Kept::Secret};
  inline static const StoredRecord<online::PlayerProfile> PlayerServerData{"player_server_data"};

  static void Save();
};

}  // namespace model

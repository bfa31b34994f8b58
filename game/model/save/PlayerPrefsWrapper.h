#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "game/foundation/Preference.h"

namespace online {
struct AppleUserInfo;
struct GameCenterIdentity;
struct PlayerId;
struct PlayerProfile;
}  // namespace online

namespace model {

struct PromotionsPurchaseSaveData;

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

  inline static const Preference<bool> ErrorInterceptionTesting{"error_interseption_testing", false, Kept::NeverRead};
  inline static const Preference<bool> WerePrivacyPolicySeen{"were_privacy_policy_seen", false};
  inline static const Preference<int> SeenPrivacyPolicyVersion{"seen_privacy_policy_version", -1};
  inline static const Preference<bool> IsBundlesRequired{"is_bundles_required", false};
  inline static const Preference<bool> IsFirstLaunch{"first_launch", true};

  inline static const Preference<std::string> AuthenticationKey{"authentification_key", {}, Kept::Secret};
  inline static const StoredRecord<online::PlayerId> PlayerId{"player_id", Kept::Secret};
  inline static const StoredRecord<online::PlayerProfile> PlayerServerData{"player_server_data"};
  inline static const Preference<std::string> FacebookToken{"facebook_token", {}, Kept::Secret};
  inline static const Preference<std::string> AppleToken{"apple_token", {}, Kept::Secret};
  inline static const Preference<std::string> GoogleToken{"google_token", {}, Kept::Secret};
  inline static const StoredRecord<online::GameCenterIdentity> GameCenterIdentity{"game_center_id", Kept::Secret};
  inline static const StoredRecord<online::AppleUserInfo> AppleUserInfo{"apple_user_info", Kept::Secret};

  inline static const Preference<int> SelectedServer{"selected_server", -1};
  inline static const StoredRecord<PromotionsPurchaseSaveData> PromotionProductsPurchaseSaveData{
      "promotions_purchase_save_data"};
  inline static const Preference<bool> TapjoyWasOpened{"tapjoy_opened", false};

  // Each player of this device has his own. Before the registration there is no player, which is an error.
  static Preference<int> OfferwallReward();
  static int64_t ShopUnlockedPromotionEndTimestamp();  // Unix seconds; -1 for never, also without a player
  static void SetShopUnlockedPromotionEndTimestamp(int64_t value);

  static void Save();
};

}  // namespace model

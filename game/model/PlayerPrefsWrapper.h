#pragma once
#include <cstdint>
#include <memory>
#include <string>

namespace online {
struct AppleUserInfo;
struct GameCenterIdentity;
struct PlayerId;
struct PlayerProfile;
}  // namespace online
namespace shop {
struct PromotionsPurchaseSaveData;
}

namespace model::save {
struct LocalPlayerSave;
}

namespace model {

enum class Kept {
  Plain,
  Secret,     // unreadable in the file
  NeverRead,  // the choice is written, but the answer is fixed
};

// One value of the settings store. It is read and written there at each use; `PlayerPrefsWrapper::Save` brings it to
// the disk. A record may be none.
template <class T>
class Preference {
 public:
  Preference(std::string key, T fallback = {}, Kept kept = Kept::Plain)
      : key(std::move(key)), fallback(std::move(fallback)), kept(kept) {}

  // The fallback when nothing is stored. A number that cannot be read also gives the fallback, and an error in the log;
  // a record that cannot be read is an error.
  T Get() const;
  void Set(const T& value) const;

 private:
  std::string key;
  T fallback;
  Kept kept;
};

// What this device remembers of its player: his choices, and who he is to the game server.
struct PlayerPrefsWrapper {
  template <class Record>
  using Stored = Preference<std::shared_ptr<Record>>;

  inline static const Preference<std::string> Language{"language"};
  inline static const Preference<bool> TutorialMode{"tutorial", true};
  inline static const Preference<bool> MusicMode{"music_mode", true, Kept::NeverRead};
  inline static const Preference<bool> SoundMode{"sound_mode", true, Kept::NeverRead};
  // Always no: selling and recycling ask nothing.
  inline static const Preference<bool> YesNoView{"yes_no_view", false, Kept::NeverRead};
  inline static const Preference<bool> OfflineMode{"offline_mode", true, Kept::NeverRead};
  inline static const Preference<bool> CorpseHiding{"corpse_hiding", true};
  inline static const Preference<bool> ManualVersionSelection{"manual_version_selection", true, Kept::NeverRead};
  inline static const Preference<float> TimeScale{"time_scale", 1, Kept::NeverRead};

  inline static const Preference<float> MainCameraAngle{"main_camera_angle", 55};
  inline static const Preference<float> MainCameraDistance{"main_camera_distance", 14.5f};
  inline static const Preference<float> MainCameraSensitivity{"main_camera_sensitivity", 1};
  inline static const Preference<float> MainCameraInertiaMultiplier{"main_camera_inertia_multiplier", 8};
  inline static const Preference<float> MainCameraFov{"main_camera_fov", 64.5f};
  inline static const Preference<float> MainCameraOffset{"main_camera_offset", 0.4f};
  inline static const Preference<bool> MainCameraAutorotation{"main_camera_autorotation", false};

  inline static const Preference<bool> RaycasterSwipe{"raycaster_swipe", false};
  inline static const Preference<bool> VisualizeAttack{"visualize_attack", false, Kept::NeverRead};
  inline static const Preference<bool> ErrorInterseptionTesting{"error_interseption_testing", false, Kept::NeverRead};
  inline static const Preference<float> SoundSfxVolume{"sounds_sfx_volume", 1};
  inline static const Preference<float> SoundMusicVolume{"sounds_music_volume", 1};
  inline static const Preference<bool> WerePrivacyPolicySeen{"were_privacy_policy_seen", false};
  inline static const Preference<int> SeenPrivacyPolicyVersion{"seen_privacy_policy_version", -1};
  inline static const Preference<bool> IsBundlesRequired{"is_bundles_required", false};
  inline static const Preference<bool> IsFirstLaunch{"first_launch", true};

  inline static const Preference<std::string> AuthenticationKey{"authentification_key", {}, Kept::Secret};
  inline static const Stored<online::PlayerId> PlayerId{"player_id", {}, Kept::Secret};
  inline static const Stored<online::PlayerProfile> PlayerServerData{"player_server_data"};
  inline static const Stored<save::LocalPlayerSave> LocalPlayerSave{"local_player_save"};
  inline static const Preference<std::string> FacebookToken{"facebook_token", {}, Kept::Secret};
  inline static const Preference<std::string> AppleToken{"apple_token", {}, Kept::Secret};
  inline static const Preference<std::string> GoogleToken{"google_token", {}, Kept::Secret};
  inline static const Stored<online::GameCenterIdentity> GameCenterIdentity{"game_center_id", {}, Kept::Secret};
  inline static const Stored<online::AppleUserInfo> AppleUserInfo{"apple_user_info", {}, Kept::Secret};

  inline static const Preference<int64_t> ConfigLastModified{"config_last_modified", 0};
  inline static const Preference<int> SelectedServer{"selected_server", -1};
  inline static const Stored<shop::PromotionsPurchaseSaveData> PromotionProductsPurchaseSaveData{
      "promotions_purchase_save_data"};
  inline static const Preference<bool> TapjoyWasOpened{"tapjoy_opened", false};

  // Each player of this device has his own. Before the registration there is no player, which is an error.
  static Preference<int> OfferwallReward();
  static int64_t ShopUnlockedPromotionEndTimestamp();  // Unix seconds; -1 for never, also without a player
  static void SetShopUnlockedPromotionEndTimestamp(int64_t value);

  static void InitPrefs();  // the view as players have it, whatever a developer has tried out
  static void Save();
};

}  // namespace model

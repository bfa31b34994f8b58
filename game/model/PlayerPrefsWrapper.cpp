/*
 * Converts typed preferences to text for the settings store and back. Get and Set choose between
 * plain and secret storage by the preference's kind, then rely on FromText and ToText, where
 * records are JSON. Values that belong to one player have his id in their key, so they need a
 * registered player. Set alone doesn't flush the store; Save does.
 */
#include "game/model/PlayerPrefsWrapper.h"

#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Settings.h"
#include "game/foundation/Log.h"
#include "game/model/Save.h"
#include "game/online/PlayerRecords.h"
#include "game/shop/PromotionsPurchaseSaveData.h"

namespace model {

namespace {

// Tells preferences that hold a shared_ptr, and are therefore stored as JSON, from simple values.
template <class T>
constexpr bool isRecord = false;
template <class T>
constexpr bool isRecord<std::shared_ptr<T>> = true;

template <class T>
std::string ToText(const T& value) {
  if constexpr (isRecord<T>)
    return value ? engine::ToJson(*value) : std::string();
  else if constexpr (std::is_same_v<T, bool>)
    return value ? "True" : "False";
  else
    return engine::WriteText(value);
}

template <class T>
T FromText(const std::string& key, const std::string& text, const T& fallback) {
  if constexpr (isRecord<T>) {
    // Outside the try block below, so a parsing error reaches the caller of Get.
    return engine::FromJson<T>(text);
  } else if constexpr (std::is_same_v<T, std::string>) {
    // Returned untouched, because the comma replacement for numbers would alter ordinary text.
    return text;
  } else {
    try {
      return engine::ReadText<T>(engine::Replaced(text, ",", "."));  // some countries write 64,5
    } catch (const std::exception&) {
      LOG_ERROR("Exception while converting {} Player Pref", key);
      return fallback;
    }
  }
}

std::string KeyOfPlayer(std::string_view key) {
  const auto player = PlayerPrefsWrapper::PlayerId.Get();
  if (!player) throw std::logic_error(fmt::format("\"{}\" belongs to a player, and none is registered yet", key));
  // The id follows without a separator: "offerwall_rewards" and the id "42" give
  // "offerwall_rewards42". Another format would no longer find the values already stored.
  return std::string(key) + player->id;
}

}  // namespace

template <class T>
T Preference<T>::Get() const {
  if (kept == Kept::NeverRead) return fallback;
  const engine::Settings& settings = engine::Settings::Current();
  const std::string text = kept == Kept::Secret ? settings.GetSecret(key) : settings.Get(key);
  // Empty text counts as nothing stored. A null record or an empty string that was set therefore
  // reads back as the fallback.
  return text.empty() ? fallback : FromText(key, text, fallback);
}

template <class T>
void Preference<T>::Set(const T& value) const {
  engine::Settings& settings = engine::Settings::Current();
  if (kept == Kept::Secret)
    settings.SetSecret(key, ToText(value));
  else
    settings.Set(key, ToText(value));
}

// The bodies of Get and Set are visible only here, so a preference of a new type needs its own
// line, or it won't link.
template class Preference<bool>;
template class Preference<int>;
template class Preference<int64_t>;
template class Preference<float>;
template class Preference<std::string>;
template class Preference<std::shared_ptr<online::AppleUserInfo>>;
template class Preference<std::shared_ptr<online::GameCenterIdentity>>;
template class Preference<std::shared_ptr<online::PlayerId>>;
template class Preference<std::shared_ptr<online::PlayerProfile>>;
template class Preference<std::shared_ptr<save::LocalPlayerSave>>;
template class Preference<std::shared_ptr<shop::PromotionsPurchaseSaveData>>;

Preference<int> PlayerPrefsWrapper::OfferwallReward() {
  return {KeyOfPlayer("offerwall_rewards")};
}

int64_t PlayerPrefsWrapper::ShopUnlockedPromotionEndTimestamp() {
  // Checked first because KeyOfPlayer throws without a player, whereas this query answers -1.
  if (!PlayerId.Get()) return -1;
  return Preference<int64_t>(KeyOfPlayer("shop_unlocked_promotion"), -1).Get();
}

void PlayerPrefsWrapper::SetShopUnlockedPromotionEndTimestamp(int64_t value) {
  Preference<int64_t>(KeyOfPlayer("shop_unlocked_promotion")).Set(value);
}

void PlayerPrefsWrapper::InitPrefs() {
  TimeScale.Set(1);
  MainCameraAngle.Set(55);
  MainCameraDistance.Set(14.5f);
  MainCameraFov.Set(64.5f);
  MainCameraOffset.Set(0.4f);
  MainCameraSensitivity.Set(1);
  MainCameraInertiaMultiplier.Set(8);
  MainCameraAutorotation.Set(false);
  // The one value here that differs from its fallback: without a stored value it reads as false
  // before this call, and as true after it.
  RaycasterSwipe.Set(true);
  VisualizeAttack.Set(false);
  Save();
}

void PlayerPrefsWrapper::Save() {
  engine::Settings::Current().Flush();
}

}  // namespace model

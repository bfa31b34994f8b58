#include "game/model/save/PlayerPrefsWrapper.h"

#include "engine/data/Json.h"
#include "game/model/save/PromotionsPurchaseSaveData.h"
#include "game/online/PlayerRecords.h"

namespace model {

namespace {

std::string KeyOfPlayer(std::string_view key) {
  const auto player = PlayerPrefsWrapper::PlayerId.Get();
  if (!player) throw std::logic_error(fmt::format("\"{}\" belongs to a player, and none is registered yet", key));
  return std::string(key) + player->id;
}

}  // namespace

template <class Record>
std::shared_ptr<Record> StoredRecord<Record>::Get() const {
  const std::string stored = text.Get();
  return stored.empty() ? nullptr : engine::FromJson<std::shared_ptr<Record>>(stored);
}

template <class Record>
void StoredRecord<Record>::Set(const std::shared_ptr<Record>& value) const {
  text.Set(value ? engine::ToJson(*value) : std::string());
}

template class StoredRecord<online::AppleUserInfo>;
template class StoredRecord<online::GameCenterIdentity>;
template class StoredRecord<online::PlayerId>;
template class StoredRecord<online::PlayerProfile>;
template class StoredRecord<PromotionsPurchaseSaveData>;

Preference<int> PlayerPrefsWrapper::OfferwallReward() {
  return {KeyOfPlayer("offerwall_rewards")};
}

int64_t PlayerPrefsWrapper::ShopUnlockedPromotionEndTimestamp() {
  if (!PlayerId.Get()) return -1;
  return Preference<int64_t>(KeyOfPlayer("shop_unlocked_promotion"), -1).Get();
}

void PlayerPrefsWrapper::SetShopUnlockedPromotionEndTimestamp(int64_t value) {
  Preference<int64_t>(KeyOfPlayer("shop_unlocked_promotion")).Set(value);
}

void PlayerPrefsWrapper::Save() {
  foundation::SavePreferences();
}

}  // namespace model

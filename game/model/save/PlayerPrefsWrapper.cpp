/*
 * Keeps whole records as JSON in string preferences, where an empty text stands for no record.
 */
#include "game/model/save/PlayerPrefsWrapper.h"

#include "engine/data/Json.h"
#include "game/online/PlayerRecords.h"

namespace model {

template <class Record>
std::shared_ptr<Record> StoredRecord<Record>::Get() const {
  const std::string stored = text.Get();
  return stored.empty() ? nullptr : engine::FromJson<std::shared_ptr<Record>>(stored);
}

template <class Record>
void StoredRecord<Record>::Set(const std::shared_ptr<Record>& value) const {
  text.Set(value ? engine::ToJson(*value) : std::string());
}

// The header only declares Get and Set, so each record type used elsewhere must be instantiated
// here, or the program won't link.
template class StoredRecord<online::PlayerId>;
template class StoredRecord<online::PlayerProfile>;

void PlayerPrefsWrapper::Save() {
  foundation::SavePreferences();
}

}  // namespace model

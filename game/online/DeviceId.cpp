/*
 * Creates an id if none is stored yet, keeps it, and returns its first 20 characters.
 */
#include "game/online/DeviceId.h"

#include "engine/data/UniqueId.h"
#include "game/foundation/Preference.h"

namespace online {

std::string DeviceId() {
  static const foundation::Preference<std::string> stored{"id"};
  if (stored.Get().empty()) stored.Set(engine::UniqueId(128));
  return stored.Get().substr(0, 20);
}

}  // namespace online

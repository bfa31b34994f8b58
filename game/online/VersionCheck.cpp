/*
 * Fetches the lowest version that may run, keeps the operation in `minimumVersion`, and compares
 * the running version with its result.
 */
#include "game/online/VersionCheck.h"

#include "engine/core/Text.h"
#include "engine/data/Folders.h"

namespace online {

engine::Operation<ClientSetupInfoDto> VersionCheck::RequestMinimumVersion() {
  // Leaves `minimumVersion` empty, which `CanExecuteApp` takes as no limit.
  if (!client.IsRemote()) {
    engine::Operation<ClientSetupInfoDto> noMinimum;
    noMinimum.Succeed();
    return noMinimum;
  }
  // Only a failed request is sent again; otherwise, later calls get the stored operation.
  if (!minimumVersion || minimumVersion->Failed())
    minimumVersion = client.Get<ClientSetupInfoDto>("setup_info?platform=android");
  return *minimumVersion;
}

bool VersionCheck::CanExecuteApp() const {
  return !isOutdated && (!minimumVersion || IsAtLeast(engine::GameVersion(), minimumVersion->Value().mrv));
}

bool IsAtLeast(std::string_view version, const VersionDto& lowest) {
  std::vector<int> numbers;
  for (const std::string_view number : engine::Split(version, '.')) numbers.push_back(engine::ReadText<int>(number));
  // Vectors compare from the left, so 1.10.0 passes 1.9.5, but 1.2 is lower than 1.2.0 because it
  // is shorter.
  return numbers >= std::vector{lowest.ma, lowest.mi, lowest.pa};
}

}  // namespace online

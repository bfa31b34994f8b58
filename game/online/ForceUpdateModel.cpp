/*
 * Asks a server elsewhere for the lowest version that may run, and compares the game's own with
 * it.
 */
#include "game/online/ForceUpdateModel.h"

#include "engine/core/Text.h"
#include "engine/data/Folders.h"

namespace online {

engine::Operation<ClientSetupInfoDto> ForceUpdateModel::Ask() {
  if (!client.IsElsewhere()) {
    engine::Operation<ClientSetupInfoDto> own;
    own.Succeed();
    return own;
  }
  if (!asked || asked->Failed()) asked = client.Look<ClientSetupInfoDto>("setup_info?platform=android");
  return *asked;
}

bool ForceUpdateModel::CanExecuteApp() const {
  // Once `asked` is set, its answer is read here, so wait for Ask to succeed first.
  return !isOutdated && (!asked || IsAtLeast(engine::GameVersion(), asked->Value().mrv));
}

bool IsAtLeast(std::string_view version, const VersionDto& lowest) {
  std::vector<int> numbers;
  for (const std::string_view number : engine::Split(version, '.')) numbers.push_back(engine::ReadText<int>(number));
  // Vectors compare from the left: 1.10.0 is above 1.9.5, and 1.2 is below 1.2.0.
  return numbers >= std::vector{lowest.ma, lowest.mi, lowest.pa};
}

}  // namespace online

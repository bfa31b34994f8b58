#include "game/model/save/ReadSave.h"

#include "engine/data/Localisation.h"
#include "game/model/account/SaveMigration.h"
#include "game/model/save/Save.h"

namespace model {

std::unique_ptr<save::PlayerSave> ReadSave(const std::string& text) {
  // The account is in a member of the document. In saves from the server and from older versions, it is the document.
  const engine::JsonDocument document(text);
  const engine::JsonValue account = document.Root().Member("save").value_or(document.Root());

  const auto version = account.Member("ver");
  if (version && version->Integer() > saveVersion) throw NewerSave(engine::Translate("uilabel_fault_newersave"));

  auto save = std::make_unique<save::PlayerSave>();
  engine::Read(account, *save);
  return save;
}

}  // namespace model

#include "game/server/Accounts.h"

#include "engine/data/Signer.h"
#include "game/server/RecordFiles.h"

namespace server {

namespace {

// The content of the file of a name.
struct NameOwner {
  std::string player;  // id of the account that the name opens; empty if it was unlinked
  MEMBERS(player)
};

std::string FileOfName(const std::string& name) {
  return "name." + engine::DigestOf(name).substr(0, 16);
}

// A damaged file must not keep its player from logging in. So the name opens no account until they sign in again.
std::optional<NameOwner> LoadOwner(const engine::Files& files, const std::string& name) {
  try {
    return LoadRecord<NameOwner>(files, FileOfName(name));
  } catch (const DamagedRecord&) {
    return {};
  }
}

}  // namespace

std::optional<Account> Accounts::Load(const std::string& id) const {
  return LoadRecord<Account>(files, id);
}

void Accounts::Save(const Account& account) const {
  SaveRecord(files, account.id, account);
}

std::optional<Account> Accounts::FindByLinkedName(const std::string& name) const {
  const auto owner = LoadOwner(files, name);
  return owner ? Load(owner->player) : std::nullopt;
}

// Another account may have been linked to the same name since. Only the file of the name says which account it opens.
std::string Accounts::LinkedNameOf(const Account& account) const {
  const auto owner = LoadOwner(files, account.linkedName);
  const bool opensThisAccount = owner && owner->player == account.id;
  return opensThisAccount ? account.linkedName : "";
}

void Accounts::Link(Account& account, const std::string& name) const {
  account.linkedName = name;
  Save(account);
  SaveRecord(files, FileOfName(name), NameOwner{account.id});
}

void Accounts::Unlink(const Account& account) const {
  const std::string name = LinkedNameOf(account);
  if (!name.empty()) SaveRecord(files, FileOfName(name), NameOwner{});
}

}  // namespace server

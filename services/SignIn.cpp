#include "services/SignIn.h"

#include "engine/core/BackgroundWork.h"

namespace services {

// A name signed by one server must not be sent to any other.
ConfiguredSignIn::ConfiguredSignIn(const engine::ServiceSettings& settings, const std::string& server) {
  const std::string signer = settings.Get("GameServer", "address"), proof = settings.Get("SignIn", "proof");
  const bool isSigner = !signer.empty() && (server == signer || server == signer + "/");
  if (isSigner && !proof.empty()) signedName = {settings.Get("SignIn", "name"), proof};
}

engine::Operation<SignedName> ConfiguredSignIn::Login() {
  return engine::RunInBackground([signedName = signedName] { return signedName; });
}

}  // namespace services

#pragma once
#include <string>

#include "engine/core/Operation.h"
#include "engine/data/ServiceSettings.h"

namespace services {

// A name for the player, with proof that it belongs to them.
struct SignedName {
  std::string name, proof;
};

// An identity provider. It lets the game server recognise the player on each of their machines.
class SignIn {
 public:
  virtual ~SignIn() = default;
  virtual std::string Name() const = 0;               // the name to sign in with; empty if there is none
  virtual engine::Operation<SignedName> Login() = 0;  // fails if the player cancels
};

// Uses a name that was signed by the game server itself and entered in services.xml next to the server's address.
class ConfiguredSignIn : public SignIn {
 public:
  // `server` is the address that the game connects to
  ConfiguredSignIn(const engine::ServiceSettings& settings, const std::string& server);
  std::string Name() const override { return signedName.name; }
  engine::Operation<SignedName> Login() override;

 private:
  SignedName signedName;
};

}  // namespace services

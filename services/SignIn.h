#pragma once
#include <string>

#include "engine/core/Operation.h"
#include "engine/data/ServiceSettings.h"

namespace services {

// A name of the player's, and the proof that it is his.
struct SignedName {
  std::string name, proof;
};

// Somebody who vouches for the player, so that the game server knows him at each of his machines.
class SignIn {
 public:
  virtual ~SignIn() = default;
  virtual std::string Name() const = 0;               // by which he can sign in; empty: nobody vouches for him
  virtual engine::Operation<SignedName> Login() = 0;  // fails if he changes his mind
};

// The game server itself has signed the name, which stands beside its address in services.xml.
class OwnSignIn : public SignIn {
 public:
  OwnSignIn(const engine::ServiceSettings& settings, const std::string& server);  // the address that the game asks
  std::string Name() const override { return known.name; }
  engine::Operation<SignedName> Login() override;

 private:
  SignedName known;
};

}  // namespace services

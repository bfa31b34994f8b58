#pragma once
#include <string>

#include "engine/data/Json.h"

namespace online {

// Reads a response of the game server. Throws a JsonError if it can't be from this server, although its status is 200:
// hotels and companies sometimes put pages of their own in front of a connection.
//
// The server always sends all members of a response, even those without a value. If the response has none, its text is
// empty or "{}".
template <class Response>
Response ReadResponse(const std::string& text) {
  const engine::JsonDocument document(text.empty() ? "{}" : text, engine::JsonNames::SnakeCase);
  engine::JsonObject sent(document.Root());
  Response response;
  bool isEmpty = true;
  Response::Members(response, [&](std::string_view member, auto&) {
    if (!sent.Find(member)) throw engine::JsonError("there is no member \"" + std::string(member) + "\"");
    isEmpty = false;
  });
  if (isEmpty && sent.Next()) throw engine::JsonError("the response should be empty");
  engine::Read(document.Root(), response);
  return response;
}

}  // namespace online

#pragma once
#include <string>

namespace server {

// Thrown to reject a request with this HTTP status.
struct RequestError {
  int status;
  std::string reason;  // for the log of the server
};

}  // namespace server

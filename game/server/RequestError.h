#pragma once

namespace server {

// Thrown to answer a request with nothing but this HTTP status.
struct RequestError {
  int status;
};

}  // namespace server

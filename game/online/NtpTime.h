#pragma once
#include <string>
#include <string_view>

#include "engine/core/DateTime.h"

namespace online {

// A time server's response, advanced by the device's clock.
class NtpTime {
 public:
  NtpTime(engine::DateTime networkTime, engine::DateTime reference) : networkTime(networkTime), reference(reference) {}

  engine::DateTime Now() const { return networkTime + (engine::DateTime::UtcNow() - reference); }
  engine::DateTime Reference() const { return reference; }  // device time when the response arrived

 private:
  engine::DateTime networkTime, reference;
};

// Request and response of a time server, 48 bytes each.
std::string CreateTimeRequest(engine::DateTime now);
// Throws if the response doesn't belong to the request, or if the server doesn't know the time itself.
NtpTime ReadTimeResponse(std::string_view request, std::string_view response, engine::DateTime now);

}  // namespace online

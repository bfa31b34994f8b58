#pragma once
#include <string>
#include <string_view>

#include "engine/core/DateTime.h"

namespace online {

// A time server's answer, advanced by the device's clock.
class NtpTime {
 public:
  NtpTime(engine::DateTime networkTime, engine::DateTime reference) : networkTime(networkTime), reference(reference) {}

  engine::DateTime Now() const { return networkTime + (engine::DateTime::UtcNow() - reference); }
  engine::DateTime Reference() const { return reference; }  // device time when the answer arrived

 private:
  engine::DateTime networkTime, reference;
};

// Request and answer of a time server, 48 bytes each.
std::string CreateTimeRequest(engine::DateTime now);
// Throws if the answer doesn't belong to the request, or if the server doesn't know the time itself.
NtpTime ReadTimeResponse(std::string_view request, std::string_view answer, engine::DateTime now);

}  // namespace online

#pragma once
#include <string>
#include <string_view>

#include "engine/core/DateTime.h"

namespace online {

// What a time server answered, carried on by the device's clock.
class NtpTime {
 public:
  NtpTime(engine::DateTime networkTime, engine::DateTime reference) : networkTime(networkTime), reference(reference) {}

  engine::DateTime Now() const { return networkTime + (engine::DateTime::UtcNow() - reference); }
  engine::DateTime Reference() const { return reference; }  // the device's time when the answer came

 private:
  engine::DateTime networkTime, reference;
};

// The question to a time server and its answer, 48 bytes each.
std::string CreateTimeRequest(engine::DateTime now);
// An answer that belongs to no question of ours, or comes from a server without the time, is an error.
NtpTime ReadTimeResponse(std::string_view request, std::string_view answer, engine::DateTime now);

}  // namespace online

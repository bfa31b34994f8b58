/*
 * Builds the 48-byte request to a time server and turns the response into a time corrected for the
 * journey. CreateTimeRequest writes the device's time into the transmit field, and the server
 * returns those bytes in the originate field. ReadTimeResponse therefore needs the very same
 * request string, and throws before it computes anything if a check fails.
 */
#include "game/online/NtpTime.h"

#include <random>
#include <stdexcept>

namespace online {

namespace {

constexpr size_t packetSize = 48;
constexpr size_t originateTimeOffset = 24, receiveTimeOffset = 32, transmitTimeOffset = 40;
constexpr int64_t offset1900To1970 = 2208988800;  // seconds
constexpr char clientRequest = 27;                // version 3, mode "client"
constexpr int serverMode = 4;

// Highest byte first. Only the low 32 bits are kept, so seconds after the wrap in 2036 start from
// 0 again, which ReadTimestamp undoes.
void WriteWord(std::string& packet, size_t offset, uint64_t value) {
  for (size_t i = 0; i < 4; ++i) packet[offset + i] = static_cast<char>(value >> (24 - 8 * i));
}

int64_t ReadWord(std::string_view packet, size_t offset) {
  uint32_t value = 0;
  for (size_t i = 0; i < 4; ++i) value = value << 8 | static_cast<uint8_t>(packet[offset + i]);
  return value;
}

// Seconds since 1900 and a fraction in units of 1/2^32. The last byte is random, so that nobody can forge a response
// without having seen the request.
void WriteTimestamp(std::string& packet, size_t offset, int64_t unixMilliseconds) {
  const int64_t seconds = unixMilliseconds / 1000;
  // 500 ms become 2^31, half of the range.
  const int64_t fraction = (unixMilliseconds - seconds * 1000) * (int64_t{1} << 32) / 1000;
  WriteWord(packet, offset, static_cast<uint64_t>(seconds + offset1900To1970));
  WriteWord(packet, offset + 4, static_cast<uint64_t>(fraction));
  // This byte counts for less than 60 nanoseconds.
  packet[offset + 7] = static_cast<char>(std::random_device()() % 255);
}

// The seconds begin again at 0 in February 2036. Small numbers are from after that, because no server is still in 1968.
int64_t ReadTimestamp(std::string_view packet, size_t offset) {
  constexpr int64_t halfRange = int64_t{1} << 31;
  int64_t seconds = ReadWord(packet, offset);
  const int64_t fraction = ReadWord(packet, offset + 4);
  // An unset timestamp stays 0. The next line would turn it into a date in 2036.
  if (seconds == 0 && fraction == 0) return 0;
  if (seconds < halfRange) seconds += 2 * halfRange;
  return (seconds - offset1900To1970) * 1000 + (fraction * 1000 >> 32);
}

}  // namespace

std::string CreateTimeRequest(engine::DateTime now) {
  std::string packet(packetSize, '\0');
  packet[0] = clientRequest;
  WriteTimestamp(packet, transmitTimeOffset, now.UnixMilliseconds());
  return packet;
}

NtpTime ReadTimeResponse(std::string_view request, std::string_view response, engine::DateTime now) {
  // Must come first, because everything below reads at fixed positions.
  if (response.size() != packetSize) throw std::runtime_error("The time server's response has the wrong length");
  const int mode = response[0] & 7, stratum = static_cast<uint8_t>(response[1]);
  // Stratum 0 and 16 mean that the server has no valid time.
  if (mode != serverMode || stratum < 1 || stratum > 15)
    throw std::runtime_error("The time server doesn't know the time");
  if (response.substr(originateTimeOffset, 8) != request.substr(transmitTimeOffset, 8))
    throw std::runtime_error("The time server's response doesn't match the request");

  const int64_t originated = ReadTimestamp(response, originateTimeOffset);
  const int64_t received = ReadTimestamp(response, receiveTimeOffset);
  const int64_t transmitted = ReadTimestamp(response, transmitTimeOffset);
  const int64_t arrived = now.UnixMilliseconds();
  // Assumes that both ways take equally long. Sent at 1000, received at 1500, transmitted at 1510,
  // arrived at 1030: (500 + 480) / 2 = 490, so it's now 1520.
  const int64_t offset = ((received - originated) + (transmitted - arrived)) / 2;
  return NtpTime(engine::DateTime::FromUnixMilliseconds(arrived + offset), now);
}

}  // namespace online

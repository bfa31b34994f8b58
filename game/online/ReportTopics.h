#pragma once
#include <string_view>

// The topics of the analytics that the game reports. docs/server.md describes them.
namespace online {

constexpr std::string_view eventTopic = "qir_1.4", actionTopic = "qir_1.4_actions", errorTopic = "qir_1.4_errors",
                           sessionTopic = "qir_1.4_sessions";
constexpr std::string_view reportTopics[] = {eventTopic, actionTopic, errorTopic,
                                             sessionTopic};  // servers reject others

// Appended by debug builds, so that developers aren't counted as players.
constexpr std::string_view developerSuffix = "_dev";

}  // namespace online

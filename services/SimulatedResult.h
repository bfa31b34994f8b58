#pragma once

namespace services {

// How a stand-in for a real service responds: as if the player had accepted or declined, with an error, or not at all.
enum class SimulatedResult { Yes, No, Fail, Never };

}  // namespace services

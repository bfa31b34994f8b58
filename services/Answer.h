#pragma once

namespace services {

// What a local service is told to answer, for there is no real one behind it.
enum class Answer { Yes, No, Fail, Never };

}  // namespace services

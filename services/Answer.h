#pragma once

namespace services {

// The result that a local service simulates, since there is no real service behind it.
enum class Answer { Yes, No, Fail, Never };

}  // namespace services

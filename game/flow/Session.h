#pragma once

namespace flow {

// Adds its scenes, then its services one by one, to a queue of its own.
void LoadSession();

}  // namespace flow

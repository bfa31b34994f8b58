#pragma once

namespace flow {

void RemindLater();  // schedules notifications for the time when the game is closed

}  // namespace flow

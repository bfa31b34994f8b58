#pragma once

namespace flow {

void ScheduleReminders();  // schedules notifications for the time when the game is closed

}  // namespace flow

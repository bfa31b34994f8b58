#pragma once
#include <filesystem>

namespace devtools {

// If the game crashes, appends the stack of the crashed thread to the log in this folder. After that, the game ends as
// it would have without a report, with a core dump if the system writes them.
//
// The stack is logged twice. At first it only has addresses, and functions of libraries. Then `addr2line`, which comes
// with every compiler, adds the game's functions and lines. The addresses are enough to find them later in the same
// executable: addr2line -Cfips -e buried_king 0x123456.
void ReportCrashes(const std::filesystem::path& dataFolder);

}  // namespace devtools

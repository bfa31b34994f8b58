// Prints what is wrong with the templates and scenes. The build runs it, so that mistakes are found before anybody
// opens the window that contains them.
#include <fmt/format.h>

#include "tools/templates/Check.h"

int main() {
  const auto faults = templates::FindFaults();
  for (const std::string& fault : faults) fmt::print(stderr, "{}\n", fault);
  return faults.empty() ? 0 : 1;
}

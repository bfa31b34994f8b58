#pragma once
#include <set>
#include <string>

namespace templates {

// Reads all templates and scenes, and returns what is wrong with them. Reading fails on unknown components and fields,
// and on required children that are missing.
std::set<std::string> FindFaults();

}  // namespace templates

/*
 * Compiles the two JSON conversions that the header declares extern.
 */
#include "game/config/StuffStorageData.h"

template config::StuffStorageData engine::FromJson(std::string_view, engine::JsonNames);
template std::string engine::ToJson(const config::StuffStorageData&, int, engine::JsonNames);

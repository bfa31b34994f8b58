/*
 * Compiles the JSON reader and writer of `TablesDocument`, once for the program.
 */
#include "game/config/TablesDocument.h"

template config::TablesDocument engine::FromJson(std::string_view, engine::JsonNames);
template std::string engine::ToJson(const config::TablesDocument&, int, engine::JsonNames);

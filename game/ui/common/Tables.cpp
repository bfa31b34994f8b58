/*
 * Fetches the tables from the app's services on each call.
 */
#include "game/ui/common/Tables.h"

#include "game/app/App.h"

const config::Tables& ui::Tables() {
  return app::App::Service<config::Tables>();
}

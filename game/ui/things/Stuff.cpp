/*
 * Fetches the config storage from the app's services on each call.
 */
#include "game/ui/things/Stuff.h"

#include "game/app/App.h"

const config::StuffStorage& ui::Stuff() {
  return app::App::Service<config::StuffStorage>();
}

/*
 * Looks up the tables among the app's services on each call.
 */
#include "game/ui/common/Stuff.h"

#include "game/app/App.h"

const config::StuffTables& ui::Stuff() {
  return app::App::Service<config::StuffTables>();
}

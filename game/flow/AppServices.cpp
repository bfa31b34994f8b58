#include "game/flow/AppServices.h"

#include <fmt/format.h>

#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "game/account/LinkedName.h"
#include "game/account/SaveSync.h"
#include "game/analytics/Reports.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/app/SystemInfo.h"
#include "game/assets/Bundles.h"
#include "game/assets/PoolableBehaviour.h"
#include "game/assets/Templates.h"
#include "game/config/TablesFile.h"
#include "game/creatures/hero/Wardrobe.h"
#include "game/flow/ErrorHandler.h"
#include "game/model/Context.h"
#include "game/model/account/SavedGame.h"
#include "game/model/save/Save.h"
#include "game/online/GameClock.h"
#include "game/presentation/sound/SoundHandlerLoader.h"
#include "game/presentation/texts/Localisation.h"
#include "game/shop/UsdPrices.h"
#include "game/tutorial/Tutorial.h"
#include "game/ui/screens/settings/GDPRWindow.h"
#include "services/LocalStore.h"
#include "services/Notifications.h"
#include "services/OfferWall.h"
#include "services/SignIn.h"
#include "services/Videos.h"

namespace flow {

using app::App;

namespace {

online::GameClock::Server TimeServer(const engine::ServiceSettings& settings) {
  online::GameClock::Server server{.host = settings.Get("TimeServer", "host")};
  const std::string port = settings.Get("TimeServer", "port");
  if (port.empty()) return server;
  try {
    server.port = engine::ReadText<int>(port);
  } catch (const std::invalid_argument& error) {
    throw std::runtime_error(fmt::format("services.xml, port of the TimeServer: {}", error.what()));
  }
  return server;
}

// Objects left over from an interrupted run would return to a pool that no longer exists.
void DestroyPooledObjects() {
  for (auto* copy : engine::World::Current().All<assets::PoolableBehaviour>()) copy->Owner().DestroyNow();
}

}  // namespace

// `Make` creates a service. `AddUnowned` adds an object that belongs to somebody else, or a service that was just made,
// but under the type of its interface. Each service may use those above it.
void MakeAppServices(AppContext& context) {
  app::Services& services = App::Services();
  DestroyPooledObjects();
  services.Clear();  // those from before a restart

  // Settings and content
  services.AddUnowned(context.start);
  services.Make<app::SystemInfo>();
  services.Make<app::Gates>();
  services.Make<engine::Random>(engine::Random::Shared().Next());
  auto& tables = services.Make<config::TablesFile>(context.files);
  services.AddUnowned<config::Tables>(tables);
  services.Make<engine::ServiceSettings>(context.services);
  services.Make<presentation::Localisation>(context.files);
  services.Make<assets::Templates>(context.assets);
  services.AddUnowned(context.bundles);
  services.Make<creatures::Wardrobe>();

  // The player's data
  auto& time = services.Make<online::GameClock>(TimeServer(context.services));
  time.Listen(App::OnResume(), [&time] { time.SyncTime(); });
  time.Listen(App::OnUpdated(), [&time](float delta) { time.Update(delta); });
  auto& analytics = services.Make<online::Analytics>();
  auto& savedGame =
      services.Make<model::SavedGame>(tables, time, services.Get<engine::Random>(), analytics, context.files);
  services.Make<tutorial::Tutorial>(services.Get<app::Gates>(), savedGame);

  // The outside world. A game that starts in a fight has no account, so it saves no purchases and reports nothing.
  const bool hasAccount = !context.start.StartsInFight();
  services.Make<services::Notifications>();
  auto& videos = services.Make<services::LocalVideos>();
  services.AddUnowned<services::Videos>(videos);
  services.AddUnowned<services::OfferWall>(services.Make<services::LocalOfferWall>());
  auto& store = services.Make<services::LocalStore>(
      hasAccount ? std::optional(context.files) : std::nullopt,
      [&tables](const std::string& productId) { return shop::GetUsdPrice(tables, productId); },
      [&savedGame, &time] {
        const model::save::AccountRecord account = savedGame.Account().Record();
        if (account.firstAllowance == engine::DateTime()) savedGame.Context().MarkChanged();  // the store sets it
        return services::LocalStore::Purse{
            .firstAllowance = account.firstAllowance, .spent = account.spentInStore, .now = time.Time()};
      });
  services.AddUnowned<services::Store>(store);
  time.Listen(App::OnUpdated(), [&videos, &store] {
    videos.Update();
    store.Update();
  });
  services.Make<ErrorHandler>();
  services.AddUnowned(context.network);
  services.AddUnowned<services::SignIn>(
      services.Make<services::ConfiguredSignIn>(context.services, context.network.server->Address()));
  auto& saveSync = services.Make<account::SaveSync>(context.network, savedGame, tables, time);
  services.Make<account::LinkedName>(context.network, savedGame);
  if (context.reports && hasAccount) {
    const auto mayReport = [] { return ui::GDPRWindow::werePrivacyPolicySeen.Get(); };
    services.Make<analytics::Reports>(*context.reports, savedGame, time, saveSync, mayReport);
  }

  // Sound
  services.AddUnowned(context.sound);
  services.AddUnowned(context.soundLoader);
  context.sound.ScaleSfx(1);  // the hall may have changed it before a restart
}

}  // namespace flow

/*
 * Lets a developer choose how simulated services answer, watch the state of others, hand out a
 * reward and clear the account. The store and videos keep the chosen result themselves, while the
 * game server is wrapped in a ServerOverride that stands between the network client and the
 * original server. The wrapper is created on the first choice and stays until the panel is
 * destroyed, so it must go before the client does. Nothing is drawn until the app has its state
 * machine.
 */
#include "game/devtools/panels/ServicesPanel.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/data/Settings.h"
#include "game/account/LinkedName.h"
#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/app/Session.h"
#include "game/app/StartOptions.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/SavedGame.h"
#include "services/LocalStore.h"
#include "services/Notifications.h"
#include "services/OfferWall.h"
#include "services/Videos.h"

namespace devtools {

using app::App;
using engine::DeveloperGui;
using services::SimulatedResult;

// Wraps the game's server and forwards requests to it, or gives the chosen response instead.
class ServerOverride : public services::GameServer {
 public:
  // The original server is saved in the initializer list, before the body puts this object in its
  // place.
  explicit ServerOverride(online::NetworkClient& client) : client(client), original(client.server) {
    client.server = this;
  }
  ~ServerOverride() override {
    // Requests still waiting are ended first, so none is left without an answer once this object
    // is gone.
    SetResponse(SimulatedResult::Fail);
    client.server = original;
  }

  // Fails all requests still unanswered. The client sends one at a time, so they would block it forever.
  void SetResponse(SimulatedResult value) {
    response = value;
    // The list is emptied before the requests fail. If a failure makes the client send again, the
    // new request gets the new response and lands in a fresh list, not in the one being walked
    // through.
    for (auto& request : std::exchange(unanswered, {})) request.Fail("No response");
  }
  SimulatedResult Response() const { return response; }

  engine::Operation<services::Reply> Send(const services::Request& request) override {
    if (response == SimulatedResult::Yes) return original->Send(request);
    engine::Operation<services::Reply> reply;
    // A refusal is still a reply that arrives, with status 403; Fail means that no reply comes at
    // all.
    if (response == SimulatedResult::No) reply.Succeed({.status = 403});
    if (response == SimulatedResult::Fail) reply.Fail("No response");
    // The stored operation and the returned one stand for the same request, so SetResponse can
    // still fail it later.
    if (response == SimulatedResult::Never) unanswered.push_back(reply);
    return reply;
  }
  std::string Address() const override { return original->Address(); }

 private:
  online::NetworkClient& client;
  services::GameServer* const original;
  SimulatedResult response = SimulatedResult::Yes;
  std::vector<engine::Operation<services::Reply>> unanswered;
};

namespace {

template <class OnChoose>
void ShowResults(const char* service, SimulatedResult current, OnChoose onChoose) {
  const DeveloperGui::IdScope scope(service);
  for (const auto& [name, result] : engine::Members<SimulatedResult>()) {
    if (DeveloperGui::Button(std::string(name), result == current)) onChoose(result);
    DeveloperGui::SameLine();
  }
  DeveloperGui::Text(service);
}

template <class Service>
void ShowLocal(const char* name) {
  auto& service = App::Service<Service>();
  ShowResults(name, service.result, [&](SimulatedResult result) { service.result = result; });
}

void ShowWall() {
  DeveloperGui::Field("crystals earned at the offer wall", App::Service<services::LocalOfferWall>().crystals);
}

void ShowSignIn() {
  const std::string name = account::LinkedName::Get();
  DeveloperGui::Text(name.empty() ? "Not signed in" : "Signed in as " + name);
}

void ShowReminders() {
  const auto& planned = App::Service<services::Notifications>().Planned();
  DeveloperGui::Text(fmt::format("{} reminders while the game is closed", planned.size()));
  for (const auto& reminder : planned)
    DeveloperGui::Text(
        fmt::format("{}  {}: {}", reminder.time.Format("yyyy-MM-dd HH:mm"), reminder.title, reminder.text));
}

void ShowReward() {
  auto* rewards = app::FindInSession<account::Rewards>();
  // Without a session there is no reward service, and the button isn't drawn either.
  if (!rewards || !DeveloperGui::Button("a reward in the hall")) return;
  // The hero gets the helmet of their class.
  rewards->Give({{.Container = {.Hard = online::HardResourceDto{10},
                                .Soft = online::SoftResourceDto{1000},
                                .InventoryItems = {{"UnisexDwarfHelmet1b7,UnisexDrowHelmet1b7"}}},
                  .Placement = online::RewardPlacement::MainMenu}});
}

// A copy of the save remains next to the settings.
void ClearData() {
  // The reload comes last, when the account has been switched and the deletion of the settings is
  // flushed. Sent earlier, it could start again with the old data.
  App::SavedGame().SwitchAccount({});
  engine::Settings::Current().DeleteAll();
  engine::Settings::Current().Flush();
  App::FSM().Event(app::Event::Reload);
}

}  // namespace

ServicesPanel::ServicesPanel() : DeveloperPanel("Services", engine::Key::F9) {}
// Defined here because the header only declares ServerOverride, and unique_ptr needs the complete
// type to delete it.
ServicesPanel::~ServicesPanel() = default;

void ServicesPanel::OnDestroy() {
  server.reset();
}

void ServicesPanel::Show() {
  if (!App::HasFSM()) return DeveloperGui::Text("No services yet");
  ShowLocal<services::LocalStore>("store");
  ShowLocal<services::LocalVideos>("videos");
  ShowServer();
  ShowWall();
  if (DeveloperGui::Button("Throw")) throw std::runtime_error("TEST EXCEPTION THROW");
  ShowReward();
  if (!App::StartOptions().StartsInFight()) ShowClearing();  // otherwise there is no account
  ShowSignIn();
  ShowReminders();
}

void ServicesPanel::ShowServer() {
  // Without a wrapper the original server answers, which is the same as Yes. Choosing Yes later
  // keeps the wrapper, which then forwards everything.
  ShowResults("game server", server ? server->Response() : SimulatedResult::Yes, [this](SimulatedResult result) {
    if (!server) server = std::make_unique<ServerOverride>(App::Service<online::NetworkClient>());
    server->SetResponse(result);
  });
}

void ServicesPanel::ShowClearing() {
  if (!isConfirming) {
    // The first click only remembers that the question is open; it is drawn from the next frame
    // on.
    isConfirming = DeveloperGui::Button("Clear data");
    return;
  }
  DeveloperGui::Text("This deletes all settings and the account. A copy of the save is kept. Continue?");
  const bool isConfirmed = DeveloperGui::Button("Clear all");
  DeveloperGui::SameLine();
  // The question is closed before the data is cleared, so it doesn't come up again afterwards.
  if (isConfirmed || DeveloperGui::Button("Cancel")) isConfirming = false;
  if (isConfirmed) ClearData();
}

}  // namespace devtools

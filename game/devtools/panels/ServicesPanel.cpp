#include "game/devtools/panels/ServicesPanel.h"

#include <fmt/format.h>

#include "engine/core/Enumeration.h"
#include "engine/data/Settings.h"
#include "game/account/ProfileManager.h"
#include "game/account/Rewards.h"
#include "game/app/App.h"
#include "game/app/Events.h"
#include "game/app/Game.h"
#include "game/foundation/StateMachine.h"
#include "game/model/account/Data.h"
#include "services/Notifications.h"
#include "services/OfferWall.h"
#include "services/Store.h"
#include "services/Videos.h"

namespace devtools {

using app::App;
using engine::DeveloperGui;
using services::Answer;

// Wraps the game's server and forwards requests to it, or gives the chosen response instead.
class OrderedServer : public services::GameServer {
 public:
  explicit OrderedServer(online::NetworkClient& client) : client(client), own(client.Server) { client.Server = this; }
  ~OrderedServer() override {
    Order(Answer::Fail);
    client.Server = own;
  }

  // Fails all requests still unanswered. The client sends one at a time, so they would block it forever.
  void Order(Answer value) {
    ordered = value;
    for (auto& question : std::exchange(unanswered, {})) question.Fail("No response");
  }
  Answer Ordered() const { return ordered; }

  engine::Operation<services::Reply> Ask(const services::Request& request) override {
    if (ordered == Answer::Yes) return own->Ask(request);
    engine::Operation<services::Reply> answer;
    if (ordered == Answer::No) answer.Succeed({.status = 403});
    if (ordered == Answer::Fail) answer.Fail("No response");
    if (ordered == Answer::Never) unanswered.push_back(answer);
    return answer;
  }
  std::string Address() const override { return own->Address(); }

 private:
  online::NetworkClient& client;
  services::GameServer* const own;
  Answer ordered = Answer::Yes;
  std::vector<engine::Operation<services::Reply>> unanswered;
};

namespace {

template <class Order>
void ShowAnswers(const char* service, Answer now, Order order) {
  const DeveloperGui::Part part(service);
  for (const auto& [name, answer] : engine::Members<Answer>()) {
    if (DeveloperGui::Button(std::string(name), answer == now)) order(answer);
    DeveloperGui::SameLine();
  }
  DeveloperGui::Text(service);
}

template <class Service>
void ShowLocal(const char* name) {
  auto& service = App::Service<Service>();
  ShowAnswers(name, service.Answer, [&](Answer answer) { service.Answer = answer; });
}

void ShowWall() {
  DeveloperGui::Field("crystals earned at the offer wall", App::Service<services::LocalOfferWall>().Crystals);
}

void ShowSignIn() {
  const std::string name = account::ProfileManager::LinkedName();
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
  auto* rewards = App::HasGame() ? App::Game().Services.Find<account::Rewards>() : nullptr;
  if (!rewards || !DeveloperGui::Button("a reward in the hall")) return;
  rewards->Give({{.Container = {.Hard = online::HardResourceDto{10},
                                .Soft = online::SoftResourceDto{1000},
                                .InventoryItems = {{"UnisexDwarfHelmet1b7,UnisexDrowHelmet1b7"}}},
                  .Placement = online::RewardPlacement::MainMenu}});
}

// A copy of the save remains next to the settings.
void ClearData() {
  App::Data().GiveWayTo({});
  engine::Settings::Current().DeleteAll();
  engine::Settings::Current().Flush();
  App::FSM().Event(app::events::Reload);
}

}  // namespace

ServicesPanel::ServicesPanel() : DeveloperPanel("Services", engine::Key::F9) {}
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
  if (!App::Start().IsStraightIn()) ShowClearing();  // otherwise there is no account
  ShowSignIn();
  ShowReminders();
}

void ServicesPanel::ShowServer() {
  ShowAnswers("game server", server ? server->Ordered() : Answer::Yes, [this](Answer answer) {
    if (!server) server = std::make_unique<OrderedServer>(App::Service<online::NetworkClient>());
    server->Order(answer);
  });
}

void ServicesPanel::ShowClearing() {
  if (!isSure) {
    isSure = DeveloperGui::Button("Clear data");
    return;
  }
  DeveloperGui::Text("This deletes all settings and the account. A copy of the save is kept. Continue?");
  const bool goesOn = DeveloperGui::Button("Clear all");
  DeveloperGui::SameLine();
  if (goesOn || DeveloperGui::Button("Cancel")) isSure = false;
  if (goesOn) ClearData();
}

}  // namespace devtools

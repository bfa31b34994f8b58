#include "game/tutorial/TutorialCanvas.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/data/Localisation.h"
#include "engine/scene/Description.h"
#include "engine/ui/Button.h"
#include "engine/ui/Interface.h"
#include "game/app/App.h"
#include "game/app/Gates.h"
#include "game/tutorial/Controls.h"
#include "game/tutorial/Tutorial.h"

namespace tutorial {

using engine::Element;
using engine::Object;
using engine::Vector2;

static Tutorial& Lessons() {
  return app::App::Service<Tutorial>();
}

void TutorialCanvas::Describe(engine::Description<TutorialCanvas>& d) {
  d.Field("cover", &TutorialCanvas::cover);
  d.Field("left", &TutorialCanvas::left);
  d.Field("right", &TutorialCanvas::right);
  d.Field("upper", &TutorialCanvas::upper);
  d.Field("lower", &TutorialCanvas::lower);
  d.Field("edge", &TutorialCanvas::edge);
  d.Field("finger", &TutorialCanvas::finger);
  d.Field("bubble", &TutorialCanvas::bubble);
  d.Field("words", &TutorialCanvas::words);
  d.Operation("EndSummary", &TutorialCanvas::EndSummary);
}

void TutorialCanvas::OnCreate() {
  Listen(Lessons().OnStep, [this] {
    Point(nullptr);
    shownFor = 0;
  });
}

void TutorialCanvas::OnLateUpdate() {
  constexpr float patience = 5;
  const Step& step = Lessons().Now();
  if (!step.control.empty() && (!control || !control->Active())) Point(FindControl(step.control));
  target = control && CanPress(*control) ? control : engine::Ref<Object>();
  Show(step);
  if (step.kind != Kind::Summary) return;
  shownFor += engine::Time::RealDelta();
  if (shownFor > patience) EndSummary();
}

void TutorialCanvas::EndSummary() {
  shownFor = 0;
  Lessons().GoToBattle();
}

// What a press leads to may begin the next step before the press itself is told. It counts only for its own.
void TutorialCanvas::Point(Object* at) {
  control = at ? engine::Ref<Object>(*at) : engine::Ref<Object>();
  auto* button = at ? at->Get<engine::Button>() : nullptr;
  press = {};
  if (!button) return;
  press = button->OnClick.Connect([step = Lessons().Now().id] {
    if (Lessons().Now().id == step) Lessons().Press();
  });
}

// Nothing but this canvas lies over it.
bool TutorialCanvas::CanPress(const Object& object) const {
  const auto corners = object.Need<Element>().Corners();
  const engine::Vector3 middle = (corners[0] + corners[2]) / 2;
  for (const auto& under : engine::Interface::Current().Under({middle.x, middle.y})) {
    if (!under) return false;
    if (!under->IsWithin(Owner())) return under->IsWithin(object);
  }
  return false;
}

void TutorialCanvas::Show(const Step& step) {
  constexpr float heights[] = {474, 300, 120};  // of the bubble
  const bool isSummary = step.kind == Kind::Summary;
  const bool isDark = target && step.isDark;
  const bool speaks = !step.text.empty() && (target || step.control.empty());
  app::App::Service<app::Gates>().Open(app::Gate::IsUITutorialState, isSummary || isDark);

  cover->SetActive(isSummary);
  for (auto* part : {&left, &right, &upper, &lower, &edge}) (*part)->SetActive(isDark);
  finger->SetActive(bool(target));
  bubble->SetActive(speaks);
  if (speaks) words->SetText(engine::Translate("uilabel_tutorial_" + step.text));
  auto& place = bubble->Need<Element>();
  place.SetPlace({place.Place().x, heights[static_cast<int>(step.side)]});
  if (target) Frame(target->Need<Element>());
}

void TutorialCanvas::Frame(const Element& around) {
  const auto& whole = Owner().Child(0).Need<Element>();
  const auto corners = around.Corners();
  const Vector2 low = whole.ToLocal({corners[0].x, corners[0].y}), high = whole.ToLocal({corners[2].x, corners[2].y});
  const engine::Rect room = whole.Local();
  const auto put = [](Object& part, Vector2 from, Vector2 to) {
    part.Need<Element>().SetPlace((from + to) / 2);
    part.Need<Element>().SetSize(to - from);
  };
  put(*left, {room.x, room.y}, {low.x, room.MaxY()});
  put(*right, {high.x, room.y}, {room.MaxX(), room.MaxY()});
  put(*upper, {low.x, high.y}, {high.x, room.MaxY()});
  put(*lower, {low.x, room.y}, {high.x, low.y});
  constexpr Vector2 margin{4, 4};
  put(*edge, low - margin, high + margin);
  const float beat = 6 * std::abs(std::sin(static_cast<float>(engine::Time::RealNow()) * 5.2f));
  finger->Need<Element>().SetPlace({(low.x + high.x) / 2 + 22, (low.y + high.y) / 2 - 34 - beat});
}

}  // namespace tutorial

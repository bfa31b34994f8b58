#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"
#include "game/ui/windows/Window.h"

namespace ui {

// A link to a community page.
class CommunityLink : public engine::Component, public engine::ClickHandler {
 public:
  static void Describe(engine::Description<CommunityLink>& d);
  void Show(const std::string& name, std::string newAddress);
  void OnPointerClick(const engine::PointerEvent&) override;

 private:
  engine::Ref<engine::Label> text;
  std::string address;
};

// A button for each community page listed in services.xml.
class CommunityWindow : public Window {
 public:
  static bool HasPages();
  static void Describe(engine::Description<CommunityWindow>& d);
  std::string_view WindowName() const override { return "SocialsView"; }

 private:
  void Refresh() override;

  engine::Ref<CommunityLink> page;
};

}  // namespace ui

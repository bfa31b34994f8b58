#pragma once
#include "engine/ui/Label.h"

namespace ui {

// Praises kills that follow each other quickly.
class KillingSpreeView : public engine::Component {
 public:
  static void Describe(engine::Description<KillingSpreeView>& d);
  void AddKill();
  int Kills() const;  // of the series; 0 once 3 s have passed without one
  void OnUpdate() override;

 private:
  void Write(std::string_view praise, std::string_view count);

  engine::Ref<engine::Label> firstLine, secondLine;
  int kills = 0;
  double lastKillTime = 0;
};

}  // namespace ui

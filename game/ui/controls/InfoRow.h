#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"

namespace ui {

// A row with a name and, depending on what its template contains, an icon, a value and a description.
class InfoRow : public engine::Component {
 public:
  struct Info {
    std::string_view icon;
    std::string name, value, description;
  };

  static void Describe(engine::Description<InfoRow>& d);
  void Show(const Info& info);
  static void ShowAll(const engine::Ref<InfoRow>& rowTemplate, const std::vector<Info>& infos);

 private:
  engine::Ref<engine::Icon> icon;
  engine::Ref<engine::Label> name, value, description;
};

}  // namespace ui

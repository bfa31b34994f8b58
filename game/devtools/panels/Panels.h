#pragma once

namespace engine {
class Object;
}

namespace devtools {

void AddPanels(engine::Object& session);  // in builds for developers

}  // namespace devtools

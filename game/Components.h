#pragma once

// Registers every type that content may name. Each folder registers its own.
void RegisterComponents();

namespace app {
void RegisterApp();
}
namespace config {
void RegisterEnumerations();
}
namespace creatures {
void RegisterCreatures();
}
namespace devtools {
void RegisterDevtools();
}
namespace flow {
void RegisterFlow();
}
namespace loading {
void RegisterLoading();
}
namespace presentation {
void RegisterPresentation();
}
namespace run {
void RegisterRun();
}
namespace tutorial {
void RegisterTutorial();
}
namespace ui {
void RegisterInterface();
}
namespace world {
void RegisterWorld();
}

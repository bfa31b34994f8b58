#pragma once

// Makes known what content may name. Each folder registers its own.
void RegisterComponents();

namespace app {
void RegisterApp();
}
namespace assets {
void RegisterAssets();
}
namespace config {
void RegisterEnumerations();
}
namespace creatures {
void RegisterCreatures();
}
namespace foundation {
void RegisterFoundation();
}
namespace presentation {
void RegisterPresentation();
}
namespace ui {
void RegisterFramework();
void RegisterScreens();
}  // namespace ui
namespace world {
void RegisterWorkshop();
void RegisterWorld();
}  // namespace world

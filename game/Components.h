#pragma once

// Makes known what content may name. Each folder registers its own.
void RegisterComponents();

namespace app {
void RegisterApp();
}
namespace creatures {
void RegisterCreatures();
}
namespace foundation {
void RegisterFoundation();
}
namespace ui {
void RegisterFramework();
void RegisterScreens();
}
namespace world {
void RegisterWorkshop();
void RegisterWorld();
}

#pragma once
#include <memory>

#include "engine/scene/Routine.h"
#include "services/GameServer.h"

namespace presentation {

class Localisation;

// Downloads corrected texts if there are new ones. If the server doesn't respond, the texts stay unchanged.
engine::Routine UpdateTexts(engine::Component&, std::shared_ptr<services::GameServer> source, Localisation* texts);

}  // namespace presentation

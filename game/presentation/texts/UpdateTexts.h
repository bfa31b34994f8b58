#pragma once
#include <memory>

#include "engine/scene/Routine.h"
#include "services/GameServer.h"

namespace presentation {

class LocalizationModel;

// Asks for texts that were corrected later, and takes those that are new. Without an answer the texts stay.
engine::Routine UpdateTexts(engine::Component&, std::shared_ptr<services::GameServer> source, LocalizationModel* texts);

}  // namespace presentation

#pragma once

namespace engine
{

/// Makes the engine's components and records known to scene files, templates and stored documents.
void RegisterEngineTypes();

} // namespace engine

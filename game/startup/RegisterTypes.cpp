/*
 * Hands eight types to the registry it is given, all under the module name "Game"; it keeps no
 * state itself, so a new type needs its header included and an Add line of its own.
 */
#include "game/startup/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/startup/ApplicationInitialization.h"
#include "game/startup/BuildInfoDefinition.h"
#include "game/startup/BuildVersion.h"
#include "game/startup/LoadSceneAfterInit.h"

void RegisterStartUpTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<ApplicationInitialization>(module);
    types.Add<LoadSceneAfterInit>(module);
    types.Add<LoadSceneOnStart>(module);
    types.Add<LoadMenuAdditive>(module);
    types.Add<BuildInfoType>(module);
    types.Add<BuildInfoDefinition>(module);
    types.Add<BuildVersion>(module);
    types.Add<BuildVersionGUI>(module);
}

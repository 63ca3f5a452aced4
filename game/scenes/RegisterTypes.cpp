/*
 * Adds the components of this folder and the stored TransformValue to the registry it is given,
 * all under one module name.
 */
#include "game/scenes/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/scenes/DontDestroyOnLoad.h"
#include "game/scenes/FibrelHost.h"
#include "game/scenes/MovementHelper.h"
#include "game/scenes/Road.h"
#include "game/scenes/SetRenderQueue.h"
#include "game/scenes/TransformValue.h"

void RegisterSceneObjectTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<TransformValue>(module);
    // An array of shared values is a type of its own, so it is added besides its element.
    types.Add<engine::Array<std::shared_ptr<TransformValue>>>(module);
    types.Add<FibrelHost>(module);
    types.Add<DontDestroyOnLoad>(module);
    types.Add<Road>(module);
    types.Add<SetRenderQueue>(module);
    types.Add<FixedHeightMovementHelper>(module);
    // The base class is added as well, since it can be used as a component itself.
    types.Add<MovementHelper>(module);
    types.Add<ColliderMovementHelper>(module);
    types.Add<ColliderSphereMovementHelper>(module);
    types.Add<ChildColliderMovementHelper>(module);
    types.Add<ChildRendererMovementHelper>(module);
}

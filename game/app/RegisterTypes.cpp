#include "game/app/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/app/BinaryDataObject.h"
#include "game/app/DontDestroyOnLoad.h"
#include "game/app/FibrelHost.h"
#include "game/app/LocalNotifications.h"
#include "game/app/MovementHelper.h"
#include "game/app/PrefNames.h"
#include "game/app/PrefNamesInt.h"
#include "game/app/RemoteParamName.h"
#include "game/app/SetRenderQueue.h"
#include "game/app/TextUtils.h"
#include "game/app/ToolSettings.h"
#include "game/app/TransformValue.h"
#include "game/mission/Road.h"

void RegisterAppTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<PrefNames>(module);
    types.Add<PrefNamesInt>(module);
    types.Add<RemoteParamName>(module);
    types.Add<TextDisplayMode>(module);

    types.Add<TransformValue>(module);
    types.Add<engine::Array<std::shared_ptr<TransformValue>>>(module);

    types.Add<FibrelHost>(module);
    types.Add<DontDestroyOnLoad>(module);
    types.Add<SetRenderQueue>(module);
    types.Add<LocalNotifications>(module);
    types.Add<Road>(module);

    types.Add<FixedHeightMovementHelper>(module);
    types.Add<MovementHelper>(module);
    types.Add<ColliderMovementHelper>(module);
    types.Add<ColliderSphereMovementHelper>(module);
    types.Add<ChildColliderMovementHelper>(module);
    types.Add<ChildRendererMovementHelper>(module);

    types.Add<GameConfigSettings>(module);
    types.Add<GameplaySettings>(module);
    types.Add<LevelManagerSettings>(module);
    types.Add<ResourcesManagerSettings>(module);
    types.Add<SceneryManagerSettings>(module);

    BinaryDataObject::AddReader();
}

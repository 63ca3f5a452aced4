/*
 * Enters the game's general types in the engine's type registry, under one module name. The
 * function is a plain list without conditions: preference names, scene and sound components,
 * pausing, cloud and social elements, build information, movement helpers and settings. It ends by
 * adding the reader of BinaryDataObject, which is a separate step and not a registration in the
 * list. A new type needs its header included above and a line of its own here.
 */
#include "game/app/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/app/ApplicationInitialization.h"
#include "game/app/AudioManager.h"
#include "game/app/BackButtonHandler.h"
#include "game/app/BinaryDataObject.h"
#include "game/app/BuildInfoDefinition.h"
#include "game/app/BuildVersion.h"
#include "game/app/CloudControls.h"
#include "game/app/DontDestroyOnLoad.h"
#include "game/app/EchoCave.h"
#include "game/app/FibrelHost.h"
#include "game/app/LoadSceneAfterInit.h"
#include "game/app/LocalNotifications.h"
#include "game/app/MovementHelper.h"
#include "game/app/ObjectSound.h"
#include "game/app/PauseManager.h"
#include "game/app/PrefNames.h"
#include "game/app/PrefNamesInt.h"
#include "game/app/RemoteParamName.h"
#include "game/app/SetRenderQueue.h"
#include "game/app/SocialAgent.h"
#include "game/app/Sound.h"
#include "game/app/TextUtils.h"
#include "game/app/ToolSettings.h"
#include "game/app/TransformValue.h"
#include "game/app/Variants.h"
#include "game/mission/Road.h"

void RegisterAppTypes(engine::TypeRegistry& types)
{
    // Every registration below passes this same name, so changing it moves the whole list to
    // another module together.
    constexpr std::string_view module = "Game";
    types.Add<PrefNames>(module);
    types.Add<PrefNamesInt>(module);
    types.Add<RemoteParamName>(module);
    types.Add<TextDisplayMode>(module);

    types.Add<TransformValue>(module);
    // The array of shared pointers is a type of its own to the registry, so it is entered in
    // addition to its element type TransformValue.
    types.Add<engine::Array<std::shared_ptr<TransformValue>>>(module);

    types.Add<FibrelHost>(module);
    types.Add<DontDestroyOnLoad>(module);
    types.Add<SetRenderQueue>(module);
    types.Add<LocalNotifications>(module);
    types.Add<Road>(module);

    types.Add<ApplicationInitialization>(module);
    types.Add<LoadSceneAfterInit>(module);
    types.Add<LoadSceneOnStart>(module);
    types.Add<LoadMenuAdditive>(module);
    types.Add<Sound>(module);
    types.Add<AudioManager>(module);
    types.Add<ObjectSound>(module);
    types.Add<ButtonSound>(module);
    types.Add<EchoCave>(module);
    types.Add<GameplayPausingMenu>(module);
    types.Add<PauseManager>(module);
    types.Add<BackButtonHandler>(module);
    types.Add<RetryConnectionButton>(module);
    types.Add<ShowWithInternetReady>(module);
    types.Add<ShowElementWithCloudAvailable>(module);
    types.Add<SaveToCloudCommand>(module);
    types.Add<OpenCloudPopupAfterFirstPurchase>(module);
    // These social types live in the PluginAgents namespace and have to be qualified, as this
    // function stands outside it.
    types.Add<PluginAgents::FacebookLikeCommand>(module);
    types.Add<PluginAgents::TwitterFollowCommand>(module);
    types.Add<PluginAgents::ShowElementWithFacebookLiked>(module);
    types.Add<PluginAgents::ShowElementWithTwitterFollowed>(module);
    types.Add<SceneType>(module);
    types.Add<Variants>(module);
    types.Add<VariantsManager>(module);
    types.Add<VariantsData>(module);
    types.Add<BuildInfoType>(module);
    types.Add<BuildInfoDefinition>(module);
    types.Add<BuildVersion>(module);
    types.Add<BuildVersionGUI>(module);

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

    // A static call that does not receive the registry, so adding BinaryDataObject to the list
    // above would not replace it.
    BinaryDataObject::AddReader();
}

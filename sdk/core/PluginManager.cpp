/*
 * Starts the SDK on first use and carries out the facade calls that need more than a plain
 * forward. Such calls pass through Platform, which starts the SDK by way of Instance and yields
 * the platform's core, or a neutral object when there is none. Parameters come from the core's
 * remote dictionary first, then from its local one. The background advert switch lives in the
 * preferences and a waiting deep link in a text held per world, so neither needs the SDK to run.
 */
#include "sdk/core/PluginManager.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/World.h"
#include "sdk/config/XmlLoader.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/android/AndroidPluginManager.h"
#include "sdk/core/editor/EditorPluginManager.h"

using namespace engine;

namespace
{

constexpr const char* backgroundAdActiveKey = "PM_BACKGROUND_AD_ACTIVE";

/// Empty, with a line in the log that says where, when there is no such parameter.
std::string ValueOf(const TextDictionary& parameters, const std::string& key,
                    std::string_view place)
{
    const std::string* value = parameters.Find(key);
    if (value == nullptr)
    {
        ZQLogger::Info(LogPriority::Low,
                       "WARNING: Plugin Manager dont have parameter with key=", key, place);
        return {};
    }
    return *value;
}

/// The core for where the game runs, on an object that is named after it.
PlatformPluginManager& CreatePlatform(Transform& parent)
{
    if (Application::Current().isEditor)
    {
        return SceneObject::Create("EditorPluginManager", &parent)
            .AddComponent<EditorPluginManager>();
    }
    return SceneObject::Create("AndroidPluginManager", &parent)
        .AddComponent<AndroidPluginManager>();
}

// Both deep link functions work on this one string through the reference, so assigning to it is
// what stores a message.
std::string& WaitingDeepLink()
{
    return OnePerWorld([] { return new std::string; });
}

} // namespace

Ref<PluginManager> PluginManager::instance;

void PluginManager::Describe(TypeBuilder<PluginManager>&) {}

// The start may decline, so the result can still be null and callers have to check it.
Ref<PluginManager> PluginManager::Instance()
{
    if (instance == nullptr)
    {
        StartPluginManager();
    }
    return instance;
}

void PluginManager::StartPluginManager()
{
    // Without the first test, a late call during shutdown would build a second set of objects.
    if (wasDestroyed || instance != nullptr || !World::Exists())
    {
        return;
    }
    // A facade that is already in the scene is adopted as it stands, and the rest of the start is
    // skipped.
    instance = Find<PluginManager>();
    if (instance != nullptr)
    {
        return;
    }
    ZQLogger::Info("Start Plugin Manager v.", version, " Initialization");
    if (TypeRegistry::Instance().Find("PluginManager") == nullptr)
    {
        LogWarning("RegisterSdkTypes was not called before the SDK's start: there will be no "
                   "adverts, no sign-in and no analytics");
    }
    SceneObject& root = SceneObject::Create("PluginManagerStuff");
    // The facade, the loader and the core all hang below this root, so keeping it keeps them
    // through a change of scene.
    root.KeepAcrossScenes();
    SceneObject& facade = SceneObject::Create("PluginManager", &root.Transform());
    // Set before the core initializes, so that a call back into Instance from there finds this
    // facade instead of starting again.
    instance = &facade.AddComponent<PluginManager>();

    SceneObject::Create("XmlLoader", &root.Transform()).AddComponent<XmlLoader>().Init();

    instance->platformPluginManager = &CreatePlatform(facade.Transform());
    instance->platformPluginManager->Initialize();
    instance->platformPluginManager->IsInitialized();
    ZQLogger::Info("Finish Plugin Manager Initialization");
}

void PluginManager::TriggerBackFromBackground()
{
    ZQLogger::Info("Trigger BackFromBackgroundEvent");
    BackFromBackgroundEvent();
}

void PluginManager::OnDestroy()
{
    // StartPluginManager reads this flag and then refuses to build anything.
    wasDestroyed = true;
}

IPlatformPluginManager& PluginManager::Platform()
{
    static IPlatformPluginManager nothing;
    const Ref<PluginManager> facade = Instance();
    // The second test matters during the start: until the core is assigned, calls get the neutral
    // object.
    return facade != nullptr && facade->platformPluginManager != nullptr
               ? *facade->platformPluginManager
               : nothing;
}

std::string PluginManager::GetParameter(Text key)
{
    // An empty remote value counts as missing: with "" on the server and "5" locally, the result
    // is "5".
    const std::string remote = GetRemoteParameter(key);
    return !remote.empty() ? remote : GetLocalParameter(key);
}

std::string PluginManager::GetRemoteParameter(Text key)
{
    const TextDictionary* parameters = Platform().GetRemoteParameters();
    if (parameters == nullptr)
    {
        return {};
    }
    if (parameters->IsEmpty())
    {
        ZQLogger::Info(LogPriority::Low,
                       "WARNING: Plugin Manager dont have any parameters from server,probably "
                       "connections problem, parameters are not readed in xml");
        return {};
    }
    return ValueOf(*parameters, key, " in server xml");
}

std::string PluginManager::GetLocalParameter(Text key)
{
    const TextDictionary* parameters = Platform().LocalParameters();
    return parameters != nullptr ? ValueOf(*parameters, key, "") : std::string();
}

std::string PluginManager::GetLocalParameterKey(Text value)
{
    if (const TextDictionary* parameters = Platform().LocalParameters())
    {
        // A linear search, so with a repeated value the dictionary's own order decides which key
        // is returned.
        for (const auto& [key, present] : *parameters)
        {
            if (present == value)
            {
                return key;
            }
        }
    }
    ZQLogger::Info(LogPriority::Low,
                   "WARNING: Plugin Manager dont have parameter with value=", value);
    return {};
}

void PluginManager::ShowAdWithVariant(Text adVariant, bool alwaysShow)
{
    // Capitals are applied here, so "start" and "START" ask for the same sequence; IsAdCached and
    // CacheAdWithVariant pass the name on unchanged.
    Platform().ShowAdWithVariant(ToUpper(adVariant), alwaysShow);
}

void PluginManager::ShowAdWithVariant(AdVariant adVariant)
{
    ShowAdWithVariant(engine::NameOf(adVariant));
}

bool PluginManager::IsBackgroundAdActive()
{
    // Active until switched off, because a missing entry reads as 1.
    return Preferences().GetInt(backgroundAdActiveKey, 1) == 1;
}

void PluginManager::SetIsBackgroundAdActive(bool active)
{
    Preferences().SetInt(backgroundAdActiveKey, active ? 1 : 0);
}

bool PluginManager::CopyToClipboard(Text text)
{
    if (Application::Current().isEditor)
    {
        LogWarning("Copy to clipboard does not work in the DLL Release of ZQSDK");
        return false;
    }
    Platform().CopyToClipboard(text);
    // The core's call reports nothing back, so true means only that the facade exists.
    return Instance() != nullptr;
}

std::string PluginManager::PasteFromClipboard()
{
    if (Application::Current().isEditor)
    {
        return "WARNING! Paste from clipboard does not work in the DLL Release of ZQSDK";
    }
    return Platform().PasteFromClipboard();
}

std::string PluginManager::FacebookDeepLinkingMessage()
{
    // Takes the text and leaves an empty one, so a second read without a new message returns
    // nothing.
    return std::exchange(WaitingDeepLink(), {});
}

void PluginManager::SetFacebookDeepLinkingMessage(std::string message)
{
    WaitingDeepLink() = std::move(message);
}

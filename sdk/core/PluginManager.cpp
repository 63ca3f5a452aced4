#include "sdk/core/PluginManager.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/PreferenceStore.h"
#include "engine/scene/Find.h"
#include "engine/scene/World.h"

using namespace engine;

namespace
{

constexpr const char* backgroundAdActiveKey = "PM_BACKGROUND_AD_ACTIVE";

PreferenceStore& Preferences()
{
    return *World::Current().Outside().preferences;
}

std::string ValueOf(const TextDictionary* parameters, const std::string& key)
{
    const std::string* value = parameters != nullptr ? parameters->Find(key) : nullptr;
    return value != nullptr ? *value : std::string();
}

std::string& WaitingDeepLink()
{
    static std::string link;
    return link;
}

} // namespace

Ref<PluginManager> PluginManager::instance;
bool PluginManager::wasDestroyed = false;

void PluginManager::Describe(TypeBuilder<PluginManager>&) {}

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
    if (wasDestroyed || instance != nullptr || !World::Exists())
    {
        return;
    }
    instance = Find<PluginManager>();
    if (instance != nullptr)
    {
        return;
    }
    SceneObject& root = SceneObject::Create("PluginManagerStuff");
    root.KeepAcrossScenes();
    instance =
        &SceneObject::Create("PluginManager", &root.Transform()).AddComponent<PluginManager>();
}

void PluginManager::OnDestroy()
{
    wasDestroyed = true;
}

IPlatformPluginManager& PluginManager::Platform()
{
    static IPlatformPluginManager nothing;
    const Ref<PluginManager> facade = Instance();
    return facade != nullptr && facade->platformPluginManager != nullptr
               ? *facade->platformPluginManager
               : nothing;
}

std::string PluginManager::GetParameter(Text key)
{
    const std::string remote = GetRemoteParameter(key);
    return !remote.empty() ? remote : GetLocalParameter(key);
}

std::string PluginManager::GetRemoteParameter(Text key)
{
    return ValueOf(Platform().GetRemoteParameters(), key);
}

std::string PluginManager::GetLocalParameter(Text key)
{
    return ValueOf(Platform().LocalParameters(), key);
}

std::string PluginManager::GetLocalParameterKey(Text value)
{
    if (const TextDictionary* parameters = Platform().LocalParameters())
    {
        for (const auto& [key, present] : *parameters)
        {
            if (present == value)
            {
                return key;
            }
        }
    }
    return {};
}

void PluginManager::ShowAdWithVariant(Text adVariant, bool alwaysShow)
{
    Platform().ShowAdWithVariant(ToUpper(adVariant), alwaysShow);
}

void PluginManager::ShowAdWithVariant(AdVariant adVariant)
{
    ShowAdWithVariant(TypeOf<AdVariant>().ValueName(static_cast<int>(adVariant)));
}

bool PluginManager::IsBackgroundAdActive()
{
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
    return std::exchange(WaitingDeepLink(), {});
}

void PluginManager::SetFacebookDeepLinkingMessage(std::string message)
{
    WaitingDeepLink() = std::move(message);
}

void PluginManager::ShowPopup(Text title, Text message, Text button)
{
    ShowPopup(title, message, std::vector{button});
}

void PluginManager::ShowPopup(Text /*title*/, Text /*message*/, Texts /*buttons*/) {}

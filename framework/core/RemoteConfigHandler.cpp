/*
 * Applies configuration patches that the plug-in service has downloaded. Since that service starts
 * after this handler, the work is put off through a chain of events: Core is initialized, plug-ins
 * are ready, a new config has arrived. Each stage looks the service up again and copes with its
 * absence.
 */
#include "framework/core/RemoteConfigHandler.h"

#include "engine/core/TypeBuilder.h"
#include "framework/config/ConfigTools.h"
#include "framework/core/Core.h"
#include "framework/core/OptionalServices.h"

namespace Stavix::Initialization
{

void PluginsRemoteHandlerConfig::Describe(engine::TypeBuilder<PluginsRemoteHandlerConfig>& type)
{
    type.Base<ConfigNode>().Field("coreDiffKey", &PluginsRemoteHandlerConfig::coreDiffKey);
}

void PluginsRemoteConfigHandler::Describe(engine::TypeBuilder<PluginsRemoteConfigHandler>& type)
{
    type.Implements<IRemoteConfigHandler>();
}

void PluginsRemoteConfigHandler::Initialize(std::function<void()> configDownloadedCallback)
{
    coreDiffKey = Core::Config().GetConfigNode<PluginsRemoteHandlerConfig>()->coreDiffKey;
    // Without a key there is nothing to look up, so the chain of events is never begun.
    if (!coreDiffKey.empty())
    {
        Core::InitializationSucceeded.Add(this, &PluginsRemoteConfigHandler::OnCoreInitialized);
    }
    if (configDownloadedCallback)
    {
        // Called at once, so the start of Core does not wait for a download.
        configDownloadedCallback();
    }
}

void PluginsRemoteConfigHandler::OnCoreInitialized()
{
    const auto plugins = Core::Plugins();
    if (plugins == nullptr)
    {
        return;
    }
    // Ready may have been raised before this point, and waiting for it then could miss it.
    if (plugins->IsReady())
    {
        OnPluginsReady();
    }
    else
    {
        plugins->Ready.Add(this, &PluginsRemoteConfigHandler::OnPluginsReady);
    }
}

void PluginsRemoteConfigHandler::OnPluginsReady()
{
    const auto plugins = Core::Plugins();
    if (plugins == nullptr)
    {
        return;
    }
    // Unsubscribes so that a later Ready does not add TryApplyPatch to the config a second time.
    plugins->Ready.Remove(this, &PluginsRemoteConfigHandler::OnPluginsReady);
    TryApplyPatch();
    if (IConfig* config = plugins->Config())
    {
        config->NewConfigDownloaded.Add(this, &PluginsRemoteConfigHandler::TryApplyPatch);
    }
}

void PluginsRemoteConfigHandler::TryApplyPatch()
{
    const auto plugins = Core::Plugins();
    IConfig* const config = plugins != nullptr ? plugins->Config() : nullptr;
    const std::string patch = config != nullptr ? config->GetParameter(coreDiffKey, "") : "";
    if (!patch.empty())
    {
        Config::ConfigTools::ApplyPatch(patch, true);
    }
}

void PluginsRemoteConfigHandler::Deinitialize(std::function<void()> callback)
{
    Core::InitializationSucceeded.Remove(this, &PluginsRemoteConfigHandler::OnCoreInitialized);
    if (const auto plugins = Core::Plugins())
    {
        plugins->Ready.Remove(this, &PluginsRemoteConfigHandler::OnPluginsReady);
        if (IConfig* config = plugins->Config())
        {
            config->NewConfigDownloaded.Remove(this, &PluginsRemoteConfigHandler::TryApplyPatch);
        }
    }
    // Has to stay the last step: CoreInitializer lets go of the handler inside this callback.
    if (callback)
    {
        callback();
    }
}

} // namespace Stavix::Initialization

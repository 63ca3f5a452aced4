#pragma once

#include "framework/config/ConfigNode.h"

#include <functional>
#include <string>

namespace Stavix
{

/// Fetches patches of the configuration from somewhere.
class IRemoteConfigHandler : public engine::Referable
{
public:
    /// Whether the start of the services can wait for it.
    virtual bool IsAwaitable() const = 0;

    /// Both call back, when there is a callback.
    virtual void Initialize(std::function<void()> configDownloadedCallback) = 0;
    virtual void Deinitialize(std::function<void()> callback) = 0;
};

} // namespace Stavix

namespace Stavix::Initialization
{

class PluginsRemoteHandlerConfig : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "PluginsRemoteHandlerConfig";
    static void Describe(engine::TypeBuilder<PluginsRemoteHandlerConfig>& type);

    std::string coreDiffKey = "CORE_CONFIG_DIFF"; ///< the remote parameter that holds the patch
};

/// Takes patches from a remote parameter of the plug-in service, now and after each download.
class PluginsRemoteConfigHandler final : public IRemoteConfigHandler
{
public:
    static void Describe(engine::TypeBuilder<PluginsRemoteConfigHandler>& type);

    bool IsAwaitable() const override { return false; }
    void Initialize(std::function<void()> configDownloadedCallback) override;
    void Deinitialize(std::function<void()> callback) override;

private:
    void OnCoreInitialized();
    void OnPluginsReady();
    void TryApplyPatch();

    std::string coreDiffKey;
};

} // namespace Stavix::Initialization

#pragma once

#include "engine/core/Event.h"

#include <string>

namespace engine
{
class Type;
template <class T>
class TypeBuilder;
} // namespace engine

namespace Stavix
{

/// Says whether patches may change an object that is in use.
class IExternalUpdateController
{
public:
    virtual ~IExternalUpdateController() = default;
    virtual bool WantsExternalUpdates() const = 0;
};

/// Hears when a patch has changed it.
class IExternalUpdateNotifier
{
public:
    virtual ~IExternalUpdateNotifier() = default;
    virtual void NotifyUpdatedExternally() = 0;
};

} // namespace Stavix

namespace Stavix::Config
{

/// The settings of one service: an object at the top of the configuration file. Its class names its
/// place there, and its fields have the defaults:
///
///     class InputConfig : public ConfigNode
///     {
///     public:
///         static constexpr std::string_view ConfigKey = "inputConfig";
///         static void Describe(engine::TypeBuilder<InputConfig>& type);
///
///         bool createEventSystem = true;
///     };
class ConfigNode : public engine::Referable,
                   public IExternalUpdateController,
                   public IExternalUpdateNotifier
{
public:
    static void Describe(engine::TypeBuilder<ConfigNode>& type);

    bool WantsExternalUpdates() const override { return true; }
    void NotifyUpdatedExternally() final;

    /// A patch has changed the settings.
    engine::Event<> UpdatedExternally;

protected:
    /// Comes before the event.
    virtual void OnContentExternallyUpdated() {}
};

/// Settings that stand under the name of their class.
class JsonConfigNode : public ConfigNode
{
public:
    static void Describe(engine::TypeBuilder<JsonConfigNode>& type);

    static std::string GetConfigKey(const engine::Type& type);
};

} // namespace Stavix::Config

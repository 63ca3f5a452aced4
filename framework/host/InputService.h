#pragma once

#include "framework/config/ConfigNode.h"
#include "framework/core/CoreService.h"

namespace engine
{
class EventSystem;
}

namespace Stavix
{

/// Sees to it that canvases answer touches, keys and pads.
class IInputService
{
public:
    static void Describe(engine::TypeBuilder<IInputService>& type);
    virtual ~IInputService() = default;

    /// What this service has made; null when the configuration leaves that to others.
    virtual engine::Ref<engine::EventSystem> EventSystem() const = 0;
};

} // namespace Stavix

namespace Stavix::Input
{

class InputConfig : public Config::ConfigNode
{
public:
    static constexpr std::string_view ConfigKey = "inputConfig";
    static void Describe(engine::TypeBuilder<InputConfig>& type);

    bool createEventSystem = true;
};

class InputService final : public CoreService, public IInputService
{
public:
    static void Describe(engine::TypeBuilder<InputService>& type);

    engine::Ref<engine::EventSystem> EventSystem() const override { return eventSystem; }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    engine::Ref<engine::EventSystem> eventSystem;
};

} // namespace Stavix::Input

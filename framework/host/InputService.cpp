/*
 * Describes the input service to the start-up and gives it an event system of its own when the
 * configuration asks for one. OnInitialize makes the object and OnDeinitialize destroys it; in
 * between, the service only hands out the reference.
 */
#include "framework/host/InputService.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/EventSystem.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "framework/config/ConfigTools.h"
#include "framework/log/LoggerConfigurator.h"

namespace Stavix
{

void IInputService::Describe(engine::TypeBuilder<IInputService>& type)
{
    // The path is where the configuration may name another class; the second text is the default
    // that ServiceStarter falls back on. The true makes a failed start of this service fail the
    // core initialization.
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/inputServiceType",
                             "Stavix.Input.InputService"})
        .With(ServiceInitializationConfiguration{true});
}

} // namespace Stavix

namespace Stavix::Input
{

void InputConfig::Describe(engine::TypeBuilder<InputConfig>& type)
{
    type.Base<ConfigNode>().Field("createEventSystem", &InputConfig::createEventSystem);
}

void InputService::Describe(engine::TypeBuilder<InputService>& type)
{
    type.Base<CoreService>()
        .Implements<IInputService>()
        .With(RequiredServices{})
        .With(InitializeAfterServices{{&engine::TypeOf<ILoggerConfiguratorService>}});
}

void InputService::OnInitialize()
{
    if (Config::ConfigTools::LoadConfig()->GetConfigNode<InputConfig>()->createEventSystem)
    {
        engine::SceneObject& object = engine::SceneObject::Create("Event System");
        // Without this the next scene load would take the event system away while the service is
        // still running.
        object.KeepAcrossScenes();
        eventSystem = &object.AddComponent<engine::EventSystem>();
    }
}

void InputService::OnDeinitialize()
{
    // Null when the configuration turned the creation off, in which case there is nothing of its
    // own to destroy.
    if (eventSystem != nullptr)
    {
        engine::Destroy(eventSystem->Object());
    }
}

} // namespace Stavix::Input

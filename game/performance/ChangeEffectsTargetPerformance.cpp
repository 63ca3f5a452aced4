/*
 * Switches off named components on its own object according to the performance class. OnCreate
 * gathers the candidates, then either applies the list for Slow for good or leaves the choice to
 * the base class. In the second case SetParameters enables all candidates and TrunOffComponents
 * disables those listed for the class that the parameter names.
 */
#include "game/performance/ChangeEffectsTargetPerformance.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

void ChangeEffectsTargetPerformance::CameraClassEffects::Describe(
    engine::TypeBuilder<CameraClassEffects>& type)
{
    type.Field("devicePerformance", &CameraClassEffects::devicePerformance)
        .Field("TurnOffEffects", &CameraClassEffects::TurnOffEffects);
}

void ChangeEffectsTargetPerformance::CameraDeviceEffects::Describe(
    engine::TypeBuilder<CameraDeviceEffects>& type)
{
    type.Field("deviceType", &CameraDeviceEffects::deviceType);
}

void ChangeEffectsTargetPerformance::Describe(
    engine::TypeBuilder<ChangeEffectsTargetPerformance>& type)
{
    type.Base<ChangeParametersOnTargetPerformanceBaseClass>()
        .Field("forceSlowOnPhones", &ChangeEffectsTargetPerformance::forceSlowOnPhones)
        .Field("cameraClassEffects", &ChangeEffectsTargetPerformance::cameraClassEffects)
        .Field("cameraDeviceEffects", &ChangeEffectsTargetPerformance::cameraDeviceEffects);
}

void ChangeEffectsTargetPerformance::OnCreate()
{
    for (engine::Component* const component : Object().Components())
    {
        // Components of the engine's own module never enter the list, so naming one in
        // TurnOffEffects has no effect.
        if (component->GetType().Module() != "Engine") // the camera itself stays
        {
            componetnList.emplace_back(component);
        }
    }
    functionality = PerformanceFunctionality::CAMERA_SETTINGS;
    // This way leaves out the base's OnCreate and with it the subscriptions, so later changes of
    // class do not reach this object. As forceSlowOnPhones is true by default, the tables by class
    // and device count only once it is cleared.
    if (forceSlowOnPhones)
    {
        TrunOffComponents(engine::NameOf(Performance::DevicePerformanceClass::Slow));
        return;
    }
    ChangeParametersOnTargetPerformanceBaseClass::OnCreate();
}

void ChangeEffectsTargetPerformance::TrunOffComponents(const std::string& className)
{
    // Compares names and not enum values, because the class arrives as the text of a parameter.
    // The first row for a class wins; a second one for the same class is not looked at.
    const auto effects = std::ranges::find_if(cameraClassEffects, [&](const auto& entry) {
        return engine::NameOf(entry.devicePerformance) == className;
    });
    if (effects == cameraClassEffects.end())
    {
        return;
    }
    for (const std::string& effect : effects->TurnOffEffects)
    {
        engine::LogInfo("???" + engine::ToText(componetnList.size()) + ":");
        // Searches from the back and stops at the first hit: of two components of the same class,
        // the later one is switched off and the earlier one stays on. A name must be listed twice
        // in vain, since the same one is found again.
        const auto found = std::find_if(
            componetnList.rbegin(), componetnList.rend(), [&effect](const auto& component) {
                return component != nullptr && component->GetType().Name() == effect;
            });
        if (found != componetnList.rend())
        {
            (*found)->SetEnabled(false);
        }
    }
}

bool ChangeEffectsTargetPerformance::SetParameters(const Parameters& parameters)
{
    // Everything goes on first, so that what an earlier class had switched off comes back if the
    // new list does not name it.
    for (const engine::Ref<engine::Component>& component : componetnList)
    {
        if (component != nullptr)
        {
            component->SetEnabled(true);
        }
    }
    if (const auto className = Performance::GetParam(parameters, cameraClassEffectsName))
    {
        TrunOffComponents(*className);
    }
    return false; // after a device's entry its class has a say as well
}

void ChangeEffectsTargetPerformance::InitFunctionalityParams(PerformanceFunctionality)
{
    for (const CameraClassEffects& row : cameraClassEffects)
    {
        if (!row.TurnOffEffects.empty())
        {
            // The value is the name of the class itself; TrunOffComponents uses it to find the row
            // again, so the list of effects need not be put into text.
            localParameters.Add(row.devicePerformance,
                                {{cameraClassEffectsName, engine::NameOf(row.devicePerformance)}});
        }
    }
    for (const CameraDeviceEffects& row : cameraDeviceEffects)
    {
        localParameters.Add(row.deviceType,
                            {{cameraDeviceEffectsName, engine::NameOf(row.deviceType)}});
    }
}

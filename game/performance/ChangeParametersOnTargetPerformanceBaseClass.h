#pragma once

#include "engine/core/Component.h"
#include "game/performance/DisabledFunctionalityParams.h"

/// Base of what changes with the device. For one functionality it finds the parameters that hold
/// here, and hands them to the derived class: those for this very device before those for its
/// class, and what the publisher says before the scene's own tables. It does so again whenever the
/// class changes.
class ChangeParametersOnTargetPerformanceBaseClass : public engine::Component
{
public:
    using Parameters = Performance::Parameters;
    using PerformanceFunctionality = Performance::PerformanceFunctionality;

    static void Describe(engine::TypeBuilder<ChangeParametersOnTargetPerformanceBaseClass>& type);

    void OnCreate() override;

    void ChangeParameters(PerformanceFunctionality func);

    /// Brings parameters into force; false when they are of no use.
    virtual bool SetParameters(const Parameters& parameters) = 0;

protected:
    /// Makes `localParameters` from the scene's tables.
    virtual void InitFunctionalityParams(PerformanceFunctionality func) = 0;

    virtual void HandlePerformanceClassChanged();

    PerformanceFunctionality functionality = PerformanceFunctionality::NONE;
    Performance::DisabledFunctionalityParams localParameters;

private:
    void HandlePerformanceInitializedEvent();
};

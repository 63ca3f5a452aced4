#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace Stavix
{

/// Tells plain objects what becomes of the scene object that it is put on.
class TesselWatcher final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TesselWatcher>& type);

    void OnEnable() override { Enabled(); }
    void OnDisable() override { Disabled(); }
    void OnDestroy() override { Destroyed(); }

    engine::Event<> Enabled;
    engine::Event<> Disabled;
    engine::Event<> Destroyed;
};

} // namespace Stavix

#pragma once

#include "engine/core/Event.h"
#include "game/ui/touch/TouchSurface.h"

/// A touchable part of a group of controls, which may set it up, and which hears when it comes and
/// goes.
class GUIMember : public TouchSurface
{
public:
    static void Describe(engine::TypeBuilder<GUIMember>& type);

    virtual void Initialize() {}

    /// Whether its object is now active in the scene.
    engine::Event<GUIMember&, bool> ActiveStateChanged;

    void OnEnable() override;
    void OnDisable() override;
};

#pragma once

#include "engine/core/Event.h"
#include "engine/core/Vector.h"

/// Lets players tell others about the game.
class SocialAgent
{
public:
    static SocialAgent& Instance();

    /// Opens the panel beside a button.
    void OpenSharePanel(const engine::Vector3& buttonPosition);

    /// Opens the game's page in the store.
    void RateThisApp();

    static inline engine::Event<> OpeningSharePanel;
    static inline engine::Event<> OpeningRateThisApp;
};

#pragma once

#include "engine/core/Time.h"

/// How long the SDK waits for the end of an advert that nobody reports. Only time in which the game
/// runs counts: an advert pauses it while it covers the screen. To be asked once a frame.
class AdvertPatience
{
public:
    bool IsOver()
    {
        waited += engine::Time::UnscaledDelta();
        return waited >= limit;
    }

private:
    static constexpr float limit = 12; ///< s; some adverts load only once they are to show

    float waited = 0; ///< s
};

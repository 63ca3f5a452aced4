#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

/// Takes the Java side's wish that the game pauses, which it sends to the object of this name.
class AndroidPauseCollector final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AndroidPauseCollector>& type);

    engine::Event<> PMMakePauseEvent;

private:
    void CollectPause() { PMMakePauseEvent(); }
};

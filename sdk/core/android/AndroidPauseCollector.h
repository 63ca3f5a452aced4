#pragma once

#include "engine/core/Component.h"

/// Takes the Java side's wish that the game pauses, which it sends to the object of this name.
class AndroidPauseCollector final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AndroidPauseCollector>& type);

private:
    void CollectPause();
};

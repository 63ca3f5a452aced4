#pragma once

#include "engine/core/Component.h"

/// Tells on the end screen, on the label beside it, why the level was lost.
class FailureReason final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FailureReason>&) {}

    void OnFirstFrame() override;

private:
    void HandleGameFinished();
};

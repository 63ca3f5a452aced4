#pragma once

#include "engine/core/Component.h"
#include "engine/core/OnePerWorld.h"

/// Tells the player, once in a run, that the game can't store anything.
class StorageWarning final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<StorageWarning>&) {}

    void OnFrame() override;

private:
    static inline engine::PerWorld<bool> hasTold = false;
};

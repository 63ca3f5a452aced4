#pragma once

#include "engine/core/Component.h"

/// Lets its object outlive the scene that it is in.
class DontDestroyOnLoad final : public engine::Component
{
public:
    void OnCreate() override;
};

#pragma once

#include "engine/core/Component.h"

/// Base of rules that show or hide their own object by what the game's services say. They look once
/// the services are there, when the publisher's parameters change, and whenever the object is
/// switched on.
class ShowElement : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElement>&) {}

    void OnCreate() override;
    void OnEnable() override;

protected:
    virtual bool IsShown() = 0;

    void Evaluate();
};

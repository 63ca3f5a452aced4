#pragma once

#include "game/level/LevelElement.h"

/// Fills the seats of an open vehicle, the children of its "Passengers": with those who are aboard
/// from the start, and with everybody who is picked up on the way.
class Passengers final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Passengers>&) {}

    void OnFrame() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    int aboard = 0; ///< from the start
};

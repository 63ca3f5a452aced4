#pragma once

#include "game/level/LevelElement.h"

namespace Hints
{

/// Shows a hint while the vehicle is near, once.
class HintsTrigger final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<HintsTrigger>& type);

    void ResetObjectState() override;

    void OnTriggerStay(engine::Collider& other) override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    int hintNumber = 0;
    bool isForArrival = false; ///< it waits until all waypoints have been visited
    bool lockHint = false;     ///< it was shown
};

} // namespace Hints

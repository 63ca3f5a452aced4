#pragma once

#include "game/level/LevelElement.h"

namespace Hints
{

/// Shows a hint when the vehicle comes near, once.
class HintsTrigger final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<HintsTrigger>& type);

    void ResetObjectState() override;

    void OnTriggerEnter(engine::Collider& other) override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    int hintNumber = 0;
    bool lockHint = false; ///< it was shown
};

} // namespace Hints

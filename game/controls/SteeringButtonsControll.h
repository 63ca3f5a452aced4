#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/controls/SteeringOptionsManager.h"

/// Remembers which driving controls the player prefers, for all vehicles together.
class SteeringButtonsControll final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SteeringButtonsControll>& type);

    /// Null when the scene has none.
    static engine::Ref<SteeringButtonsControll> Instance();

    /// Store a choice and show it.
    void SetSteeringHand(SteeringHand hand);
    void SetSteeringType(int type);

    engine::Event<SteeringHand> SteeringHandSet; ///< the stored choice was applied
    engine::Event<int> SteeringTypeSet;
    engine::Event<SteeringHand> SteeringHandChanged;
    engine::Event<int> SteeringTypeChanged;

    void OnCreate() override;

private:
    /// Applies what is stored, or what suits the vehicle.
    void Init();
};

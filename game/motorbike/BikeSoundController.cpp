/*
 * The engine idles at rest only while the tread runs slower than 0.5 m/s and the motorbike is on
 * the ground; SoundOfParts reads the rest.
 */
#include "game/motorbike/BikeSoundController.h"

#include "engine/core/TypeBuilder.h"

void BikeSoundController::Describe(engine::TypeBuilder<BikeSoundController>& type)
{
    type.Base<VehicleSound>();
}

VehicleSound::EngineState BikeSoundController::ReadEngine() const
{
    constexpr float almostStanding = 0.5f; // m/s
    EngineState engine = SoundOfParts::ReadEngine();
    engine.idlesAtRest =
        std::abs(drivetrain->wheelTireVelo) < almostStanding && drivetrain->OnGround();
    return engine;
}

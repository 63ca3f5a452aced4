/*
 * Rewrites the label in each frame from the gear of the current vehicle's drivetrain, so it needs
 * no events and follows a change of vehicle by itself.
 */
#include "game/controls/GearLabel.h"

#include "engine/carphysics/Drivetrain.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using carphysics::Drivetrain;
using VorurazIvoz::Gameplay::GameManager;

void GearLabel::Describe(engine::TypeBuilder<GearLabel>& type)
{
    type.Field("onlyReverse", &GearLabel::onlyReverse);
}

void GearLabel::OnFrame()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // Before a level or its vehicle exists there is no gearbox, and the label stays empty.
    const engine::Ref<Drivetrain> gearbox = level != nullptr && level->Vehicle() != nullptr
                                                ? level->Vehicle()->GetComponent<Drivetrain>()
                                                : engine::Ref<Drivetrain>();
    std::string text;
    if (gearbox != nullptr && gearbox->gear == Drivetrain::firstReverse)
    {
        text = "REVERSE";
    }
    else if (gearbox != nullptr && gearbox->gear >= Drivetrain::first && !onlyReverse)
    {
        // Counted from neutral, so a gear two above it reads "GEAR 2".
        text = "GEAR " + std::to_string(gearbox->gear - Drivetrain::neutral);
    }
    // Empty text is written too; otherwise the last gear would stay on show.
    GetComponent<engine::SpriteFont>()->SetText(text);
}

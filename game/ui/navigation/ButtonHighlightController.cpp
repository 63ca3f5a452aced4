/*
 * Glides a frame from button to button. Each call of UpdateHighlight compares the new place with
 * the last target; a jump starts a new way by storing how far the frame is from there in place and
 * size, and later calls shrink that remainder to nothing. The frame moves only within these calls,
 * so they have to go on while it is shown.
 */
#include "game/ui/navigation/ButtonHighlightController.h"

#include "engine/core/Geometry.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteBorder.h"
#include "game/sound/AudioManager.h"

using engine::Vector2;
using engine::Vector3;

void ButtonHighlightController::Describe(engine::TypeBuilder<ButtonHighlightController>& type)
{
    type.Field("zPosOffset", &ButtonHighlightController::zPosOffset)
        .Field("boarderScaleFactor", &ButtonHighlightController::boarderScaleFactor)
        .Field("addScaleFactor", &ButtonHighlightController::addScaleFactor)
        .Field("speed", &ButtonHighlightController::speed)
        .Field("highlightSwitchSound", &ButtonHighlightController::highlightSwitchSound)
        .Field("movingColor", &ButtonHighlightController::movingColor);
}

void ButtonHighlightController::OnCreate()
{
    border = GetComponent<engine::SpriteBorder>();
    activeColor = border->Colour();
}

void ButtonHighlightController::DisableHighlight()
{
    Object().SetActive(false);
}

void ButtonHighlightController::UpdateHighlight(const engine::Bounds& bounds)
{
    const Vector3 place{bounds.centre.x, bounds.centre.y, bounds.Min().z + zPosOffset};
    // With the default factors, half extents of 2 by 1 give 2 * 20 + 40 = 80 by 1 * 20 + 40 = 60
    // pixels.
    const Vector2 size = Vector2{bounds.Extents().x, bounds.Extents().y} * boarderScaleFactor +
                         Vector2{addScaleFactor, addScaleFactor};
    // A place that has moved no farther than this is the same button in motion: the frame follows
    // it without a new glide or sound.
    constexpr float sameButton = 0.5f;
    if (!Object().IsActive())
    {
        // A hidden frame appears right at its button, with no way to glide and no sound.
        Object().SetActive(true);
        offset = {};
        sizeOffset = {};
    }
    else if (Distance(place, target) > sameButton)
    {
        // Measured from where the frame is now, not from the old target, so a switch in the middle
        // of a glide does not make it jump.
        offset = Transform().Position() - place;
        sizeOffset = Vector2{border->Width(), border->Height()} - size;
        startTime = engine::Time::Real();
        constexpr double shortestPause = 0.05; // s
        const double now = startTime;
        const engine::Ref<AudioManager> audio = AudioManager::Instance();
        // The time is stored even when the sound is withheld, so quick switches stay silent until
        // a pause of more than 0.05 s.
        if (now - std::exchange(lastPlayedSoundTime, now) > shortestPause && audio != nullptr)
        {
            audio->PlayOneShot(highlightSwitchSound);
        }
    }
    target = place;

    const float progress =
        engine::Clamp01(static_cast<float>(engine::Time::Real() - startTime) * speed);
    // Fast at first, then slowing down: at speed 4, after 0.125 s, progress is 0.5 and rest 0.25,
    // so three quarters of the way are done.
    const float rest = (1.0f - progress) * (1.0f - progress);
    Transform().SetPosition(target + offset * rest);
    border->SetWidth(size.x + sizeOffset.x * rest);
    border->SetHeight(size.y + sizeOffset.y * rest);
    // A frame that has just appeared has a startTime from an earlier way, so the zero offset
    // decides that it gets its full colour.
    border->SetColour(offset == Vector3() ? activeColor : Lerp(movingColor, activeColor, progress));
}

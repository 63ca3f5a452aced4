/*
 * Lets drops of rain appear, slide, fade and wait for reuse. A drop is live while its renderer is
 * enabled, so no other flag is kept. Initialize has to come before Spawn, since it supplies the
 * renderer and the rain settings. Spawn starts a life through Fall, and OnFrame then ages, fades
 * and moves the drop until its time is up. GlassDrop shares this but has its own scales and slip,
 * and neither turns nor sinks.
 */
#include "game/mission/weather/ScreenDrop.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/common/RandomChoice.h"
#include "game/level/GameManager.h"
#include "game/mission/weather/RainSystem.h"
#include "game/vehicles/Vehicle.h"

namespace VorurazIvoz::Weather
{

void ScreenDrop::Initialize(RainSystem& newRainSystem)
{
    rainSystem = &newRainSystem;
    renderer = GetComponent<engine::Renderer>();
    currentFrame = Chance().Int(0, rainSystem->screenDropFrames);
    DisableDrop();
}

bool ScreenDrop::IsLive() const
{
    return renderer->Enabled();
}

void ScreenDrop::DisableDrop()
{
    renderer->SetEnabled(false);
}

void ScreenDrop::Fall(const engine::Vector3& localPosition, float minScale, float maxScale)
{
    constexpr int firstDistortion = 384;
    constexpr int distortions = 128;
    currentTime = 0.0f;
    randomSpeed = Chance().Float(0.5f, 1.2f);
    randomTime = Chance().Float(-0.5f, 0.5f);
    // Drawn anew for each fall, while currentFrame keeps what Initialize chose.
    currentDistortion = firstDistortion + Chance().Int(0, distortions);
    const float scale = Chance().Float(minScale, maxScale);
    Transform().SetLocalPosition(localPosition);
    Transform().SetLocalScale({scale, scale, 1.0f});
    // Away from the middle, three times as strongly sideways and never downwards: from (1, 1) it
    // is about (0.95, 0.32), from (1, -1) it is (1, 0).
    direction =
        engine::Vector3{3.0f * localPosition.x, std::max(localPosition.y, 0.0f), 0.0f}.Normalised();
    renderer->SetEnabled(true);
}

void ScreenDrop::Spawn(const engine::Vector3& localPosition)
{
    Fall(localPosition, rainSystem->screenDropMinScale, rainSystem->screenDropMaxScale);
    // Needs the direction that Fall has just worked out.
    Transform().SetRight(direction);
    Transform().SetLocalEulerAngles(Transform().LocalEulerAngles() +
                                    engine::Vector3{0.0f, 0.0f, 90.0f});
}

void ScreenDrop::OnFrame()
{
    if (renderer == nullptr || !IsLive())
    {
        return;
    }
    // Counts in shares of a life: with screenDropLifeTime at 1 s and randomTime at -0.5 s, it
    // reaches 1 after half a second.
    currentTime += engine::Time::Delta() / (rainSystem->screenDropLifeTime + randomTime);
    if (currentTime >= 1.0f)
    {
        DisableDrop();
    }
    // Runs once more in the frame that disables the drop; the clamp in FadeDrop keeps its alpha
    // from going below 0.
    FadeDrop();
    SlipDrop();
}

void ScreenDrop::FadeDrop()
{
    engine::Properties look;
    look.SetInt("_Offset", currentFrame);
    look.SetInt("_Distortion", currentDistortion);
    engine::Colour colour = rainSystem->screenDropColor;
    colour.a *= 1.0f - engine::Clamp01(currentTime);
    look.SetColour("_Color", colour);
    renderer->SetOwnProperties(look);
}

engine::Vector3 ScreenDrop::SlipBy(float slip) const
{
    const engine::Ref<Vehicle> vehicle = Gameplay::GameManager::Instance()->Vehicle();
    // Without a vehicle SlipBy gives no movement, and a screen drop only sinks.
    const float speed = vehicle != nullptr ? vehicle->Velocity() * randomSpeed : 0.0f;
    return direction * (slip * engine::Time::Delta() * speed);
}

void ScreenDrop::SlipDrop()
{
    constexpr float sinking = -0.05f; // units per second
    Transform().SetLocalPosition(Transform().LocalPosition() + SlipBy(rainSystem->screenDropSlip) +
                                 engine::Vector3{0.0f, sinking * engine::Time::Delta(), 0.0f});
}

void GlassDrop::Describe(engine::TypeBuilder<GlassDrop>& type)
{
    type.Base<ScreenDrop>();
}

void GlassDrop::Spawn(const engine::Vector3& localPosition)
{
    Fall(localPosition, rainSystem->glassDropMinScale, rainSystem->glassDropMaxScale);
}

void GlassDrop::SlipDrop()
{
    Transform().SetLocalPosition(Transform().LocalPosition() + SlipBy(rainSystem->glassDropSlip));
}

} // namespace VorurazIvoz::Weather

#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Renderer;
}

namespace VorurazIvoz::Weather
{

class RainSystem;

/// A drop of rain on the screen: it slides away as the vehicle drives, fades, and waits for its
/// next fall.
class ScreenDrop : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ScreenDrop>&) {}

    /// Its rain says how it looks and how long it lasts.
    void Initialize(RainSystem& newRainSystem);

    virtual void Spawn(const engine::Vector3& localPosition);
    void DisableDrop();
    bool IsLive() const;

    void OnFrame() override;

protected:
    virtual void SlipDrop();

    /// Begins to fall, as large as one of the range.
    void Fall(const engine::Vector3& localPosition, float minScale, float maxScale);

    /// Along the way that it slides in, as far as the vehicle's speed carries it.
    engine::Vector3 SlipBy(float slip) const;

    engine::Ref<RainSystem> rainSystem;

private:
    void FadeDrop();

    engine::Ref<engine::Renderer> renderer;
    engine::Vector3 direction;
    float currentTime = 0.0f; ///< share of its life
    int currentFrame = 0;     ///< its picture in the sheet
    int currentDistortion = 0;
    float randomSpeed = 1.0f;
    float randomTime = 0.0f; ///< added to its life, s
};

/// A drop on the windscreen, which the wipers take along.
class GlassDrop final : public ScreenDrop
{
public:
    static void Describe(engine::TypeBuilder<GlassDrop>& type);

    void Spawn(const engine::Vector3& localPosition) override;

    void OnTriggerEnter(engine::Collider&) override { DisableDrop(); }

protected:
    void SlipDrop() override;
};

} // namespace VorurazIvoz::Weather

#pragma once

#include "engine/core/Component.h"
#include "engine/scene/Layers.h"

#include <optional>

/// Somebody whom the player may hit, which is a crash of the level; where it doesn't count, they
/// fall. Stands in a trigger.
class Bystander : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<Bystander>& type);

    static bool IsPlayerDrivingTowards(const engine::Vector3& place);

    void OnFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;

    engine::LayerMask playerCrashLayer; ///< of what hits them

protected:
    virtual void HitByPlayer();
    virtual void Fall();

private:
    std::optional<float> fallenSince; ///< level time, s
    bool isLying = false;             ///< as it is shown
};

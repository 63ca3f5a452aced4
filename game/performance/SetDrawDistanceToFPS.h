#pragma once

#include "engine/core/Component.h"
#include "game/level/GameMode.h"

#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Camera;
}

namespace VorurazIvoz
{

/// Sets how far the camera on its object sees, by the level that is played and the engine's quality
/// level. The publisher's distances come before the scene's own:
///
///     Quarnel,level01:300|level05:450
class SetDrawDistanceToFPS final : public engine::Component
{
public:
    struct LevelModeData
    {
        std::string levelName;
        GameMode modeName = GameMode::Quarnel;

        static void Describe(engine::TypeBuilder<LevelModeData>& type);
    };

    struct LevelDrawDistanceData
    {
        LevelModeData levelModeData;
        float drawDistance = 0.0f;              ///< m
        bool forceDistanceOnAllQuality = false; ///< the same on low quality levels

        static void Describe(engine::TypeBuilder<LevelDrawDistanceData>& type);
    };

    static void Describe(engine::TypeBuilder<SetDrawDistanceToFPS>& type);

    void OnCreate() override;

    /// A distance that leaves the camera as it is.
    static constexpr float unchanged = -1.0f;

    void SetDrawDistanceOnQualityChange();

    /// Less on low quality levels, and never less than the publisher's least.
    void SetDrawDistance(float drawDistance);
    float GetDrawDistance() const;

    std::vector<LevelDrawDistanceData> levelDrawDistances;

private:
    /// Waits until whatever else follows the device's class has done so.
    void ChangeParameters();
    engine::Routine ChangeDrawDistanceAfterQualityHasChanged();

    /// None when nobody gives the level one. Notes whether it holds on all quality levels.
    std::optional<float> GetCurrentLevelDrawDistance();

    engine::Ref<engine::Camera> myCamera;
    int defaultMinDistance = 100; ///< m
    bool forceDistance = false;
};

} // namespace VorurazIvoz

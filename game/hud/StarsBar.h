#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class SpriteFont;
}
namespace VorurazIvoz::Gameplay
{
class GameManager;
}
class ScenodeAnimation;

/// The level's clock, the stars that the player would get now, and the time that keeps them.
class StarsBar final : public engine::Component
{
public:
    struct Star
    {
        engine::Ref<ScenodeAnimation> starAnimation; ///< half-way through, the star is at rest
        engine::Ref<engine::SceneObject> starOff;    ///< this number of stars is lost
        engine::Ref<engine::SceneObject> starOn;     ///< it is what the player has

        static void Describe(engine::TypeBuilder<Star>& type);
    };

    static void Describe(engine::TypeBuilder<StarsBar>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    using GameManager = VorurazIvoz::Gameplay::GameManager;

    void HandleVehicleLoaded();
    void ResetStars(const GameManager& level);
    void ShowClock(GameManager& level);
    void CheckStars(const GameManager& level);
    void ChangeStar(int newStar);
    void WarnAboutStar(bool isAboutToBeLost);
    engine::Routine BringToRest(engine::Ref<ScenodeAnimation> animation);

    /// Null when there is no such entry.
    Star* StarAt(int index);

    engine::Ref<engine::SpriteFont> elapsedTime;
    std::vector<Star> stars;                   ///< for one star, two stars and so on
    engine::Ref<engine::SpriteFont> medalTime; ///< the time that keeps the stars; may be absent

    int currentStar = -1; ///< the entry that holds now
};

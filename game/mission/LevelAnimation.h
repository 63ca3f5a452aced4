#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

namespace engine
{
class SpriteAtlas;
}

/// The comic that is shown after a step of a level. Its panels are the frames of an atlas.
class LevelAnimation final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<LevelAnimation>& type);

    /// Null before it was read, and when there is none.
    engine::Ref<engine::SpriteAtlas> ComicAtlas() const { return comicAtlas; }

    void OnFirstFrame() override;

    std::string comicAtlasPath = "2D/Comics/";
    engine::Vector2 tileSize{1.0f, 1.0f}; ///< scale of a panel
    engine::Vector2 tilePositionOffset;   ///< kept for the level's author
    float tileAnimationTime = 2.0f;       ///< in which a panel comes in, s
    float animationStartDelay = 0.0f;     ///< kept for the level's author
    float delayBetweenTiles = 0.0f;       ///< before a panel moves, s

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    engine::Routine Register();

    engine::Ref<engine::SpriteAtlas> comicAtlas;
};

/*
 * Loads the comic of a level step and hands it to the animation manager. The parameters bring the
 * atlas path and the timing, and OnFirstFrame starts Register, which waits, loads the atlas and
 * then registers this element. The path therefore has to be set before that wait is over.
 */
#include "game/mission/LevelAnimation.h"

#include "engine/core/TypeBuilder.h"
#include "engine/sprites/SpriteAtlas.h"
#include "game/mission/AnimationManager.h"

void LevelAnimation::Describe(engine::TypeBuilder<LevelAnimation>& type)
{
    type.Base<LevelElement>();
}

void LevelAnimation::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    comicAtlasPath = Parameter<std::string>("comicAtlasPath");
    // A vector is kept as two numbers under keys of their own, which have to match those in
    // ElementParametersSaving.
    tileSize = {Parameter<float>("tileSizeX"), Parameter<float>("tileSizeY")};
    tilePositionOffset = {Parameter<float>("tilePositionOffsetX"),
                          Parameter<float>("tilePositionOffsetY")};
    tileAnimationTime = Parameter<float>("tileAnimationTime");
    animationStartDelay = Parameter<float>("animationStartDelay");
    delayBetweenTiles = Parameter<float>("delayBetweenTiles");
}

void LevelAnimation::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("comicAtlasPath", comicAtlasPath);
    elementParameters->Set("tileSizeX", tileSize.x);
    elementParameters->Set("tileSizeY", tileSize.y);
    elementParameters->Set("tilePositionOffsetX", tilePositionOffset.x);
    elementParameters->Set("tilePositionOffsetY", tilePositionOffset.y);
    elementParameters->Set("tileAnimationTime", tileAnimationTime);
    elementParameters->Set("animationStartDelay", animationStartDelay);
    elementParameters->Set("delayBetweenTiles", delayBetweenTiles);
}

void LevelAnimation::OnFirstFrame()
{
    StartRoutine(Register());
}

engine::Routine LevelAnimation::Register()
{
    co_await engine::Seconds(1.0); // the level comes first
    // Comes before the registering, so that the manager finds the atlas already in place. The
    // result isn't tested: an element without an atlas is registered too.
    comicAtlas = engine::Resources::Load<engine::SpriteAtlas>(comicAtlasPath);
    // A scene without a manager is allowed; the atlas is then loaded but nobody is told.
    if (const engine::Ref<AnimationManager> comics = AnimationManager::Instance())
    {
        comics->RegisterAnimation(*this);
    }
}

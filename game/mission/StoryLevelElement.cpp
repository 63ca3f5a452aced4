/*
 * Carries the dialogue of a level between the element parameters and two shared StoryData objects.
 * The Describe functions of the nested structs name the properties of that data. Loading and
 * saving use the same two keys, so a key has to be changed in both.
 */
#include "game/mission/StoryLevelElement.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::Story
{

void StoryLevelElement::LineData::Describe(engine::TypeBuilder<LineData>& type)
{
    // The strings are independent of the C++ names: renaming a member leaves its key as it was,
    // and the key has to stay in step with stored levels.
    type.Name("VorurazIvoz.Story.StoryLevelElement+LineData")
        .Property("characterName", &LineData::characterName)
        .Property("lines", &LineData::lines);
}

void StoryLevelElement::AvatarTextures::Describe(engine::TypeBuilder<AvatarTextures>& type)
{
    type.Name("VorurazIvoz.Story.StoryLevelElement+AvatarTextures")
        .Property("characterName", &AvatarTextures::characterName)
        .Property("avatarTexturePath", &AvatarTextures::avatarTexturePath);
}

void StoryLevelElement::StoryData::Describe(engine::TypeBuilder<StoryData>& type)
{
    type.Name("VorurazIvoz.Story.StoryLevelElement+StoryData")
        .Property("dialogText", &StoryData::dialogText)
        .Property("avatars", &StoryData::avatars)
        .Property("backgroundTexturePath", &StoryData::backgroundTexturePath);
}

void StoryLevelElement::Describe(engine::TypeBuilder<StoryLevelElement>& type)
{
    type.Base<LevelElement>();
}

void StoryLevelElement::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    const auto read = [this](const char* key) {
        const engine::Value* value = elementParameters->Find(key);
        // A missing key gives null, and the assignments below then clear what the element held
        // before.
        return value != nullptr ? value->Object<StoryData>() : nullptr;
    };
    storyStartData = read("dialogStartData");
    storyData = read("dialogData");
}

void StoryLevelElement::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("dialogStartData", storyStartData);
    elementParameters->Set("dialogData", storyData);
}

} // namespace VorurazIvoz::Story

#pragma once

#include "game/level/LevelElement.h"

#include <memory>

namespace VorurazIvoz::Story
{

/// What the people of a level say, before it and after it was won.
class StoryLevelElement final : public LevelElement
{
public:
    /// What somebody says at one go.
    struct LineData
    {
        std::string characterName;
        engine::Array<std::string> lines; ///< shown one after another

        static void Describe(engine::TypeBuilder<LineData>& type);
    };

    /// What somebody looks like.
    struct AvatarTextures
    {
        std::string characterName;
        std::string avatarTexturePath; ///< atlas and frame: "Sprites/Story/anna"

        static void Describe(engine::TypeBuilder<AvatarTextures>& type);
    };

    struct StoryData
    {
        engine::Array<std::shared_ptr<LineData>> dialogText;
        engine::Array<std::shared_ptr<AvatarTextures>> avatars;
        std::string backgroundTexturePath; ///< behind the dialogue at the end; may be empty

        static void Describe(engine::TypeBuilder<StoryData>& type);
    };

    static void Describe(engine::TypeBuilder<StoryLevelElement>& type);

    std::shared_ptr<StoryData> storyStartData; ///< may be null
    std::shared_ptr<StoryData> storyData;      ///< for the end; may be null

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;
};

} // namespace VorurazIvoz::Story

/*
 * Describes the stored form of a level by member names: the level has settings and elements, and
 * each placement has a transform and parameters. The names are separate text, so renaming a member
 * does not change them.
 */
#include "game/level/LevelData.h"

#include "engine/core/TypeBuilder.h"

namespace VorurazIvoz::Levels
{

void Describe(engine::TypeBuilder<LevelElementParameters>& type)
{
    type.Value("MinimumPerformanceClass", LevelElementParameters::MinimumPerformanceClass);
}

void LevelElementSerializable::Describe(engine::TypeBuilder<LevelElementSerializable>& type)
{
    type.Property("TransformValue", &LevelElementSerializable::TransformValue)
        .Property("ElementParameters", &LevelElementSerializable::ElementParameters);
}

void LevelData::Describe(engine::TypeBuilder<LevelData>& type)
{
    type.Property("Settings", &LevelData::Settings).Property("Elements", &LevelData::Elements);
}

} // namespace VorurazIvoz::Levels

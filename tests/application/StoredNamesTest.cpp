#include "engine/RegisterTypes.h"
#include "engine/core/TypeBuilder.h"
#include "game/RegisterTypes.h"

#include <gtest/gtest.h>

/// Players keep documents that name these classes and properties. One that gets another name lists
/// the old one with FormerName; a property keeps its name.
TEST(StoredNames, AreStillKnown)
{
    const struct
    {
        const char* type;
        std::vector<const char*> properties;
    } stored[] = {
        {"VorurazIvoz.Scoring.ScoresData", {"ModeScores"}},
        {"VorurazIvoz.Scoring.LevelScoreData",
         {"LevelState", "ScoreBest", "StarCount", "TimeBest"}},
        {"LevelState", {}},
        {"VehicleType", {}},
        {"GameDifficulty", {}},
    };
    engine::RegisterEngineTypes();
    RegisterGameTypes();
    for (const auto& [name, properties] : stored)
    {
        const engine::Type* type = engine::TypeRegistry::Instance().FindFullName(name, true);
        ASSERT_NE(type, nullptr) << name;
        EXPECT_EQ(type->Module(), "Game") << name;
        for (const char* property : properties)
        {
            const engine::Member* member = type->FindMember(property);
            EXPECT_TRUE(member != nullptr && member->isProperty) << name << "::" << property;
        }
    }
}

/*
 * Looks up a fixed table of type and property names in the type registry after both registration
 * calls have filled it. For each entry it checks the module, then that each listed name is a
 * property, and for object types it also writes a newly created instance in binary form. A name
 * that was changed without care therefore fails here before it makes a stored document unreadable.
 */
#include "engine/RegisterTypes.h"
#include "engine/core/TypeBuilder.h"
#include "engine/serialise/Serialiser.h"
#include "game/RegisterTypes.h"

#include <gtest/gtest.h>

/// Players keep documents that name these classes and properties. One that gets another name lists
/// the old one with FormerName; a property keeps its name.
TEST(StoredNames, AreStillKnown)
{
    const struct
    {
        const char* type;
        // An empty list, as for LevelState, means that the type's name and module are checked but
        // no property.
        std::vector<const char*> properties;
    } stored[] = {
        {"VorurazIvoz.Scoring.ScoresData", {"ModeScores"}},
        {"VorurazIvoz.Scoring.LevelScoreData",
         {"LevelState", "ScoreBest", "StarCount", "TimeBest"}},
        {"IAP.ShopData", {"CurrencyCount", "ItemCount", "ItemsPurchaseHistory"}},
        {"IAP.ShopData+ItemPurchaseHistory", {"PurchaseCount"}},
        {"IAP.GameItemID", {}},
        {"Garage.GarageConfig", {"vehiclesParameters", "currentVehicleType", "CurrentVehicleType"}},
        {"Garage.GarageVehicleSerializableParameters",
         {"currentColorID", "upgradeLevel", "maxUpgradeLevel"}},
        {"VorurazIvoz.Levels.LevelData", {"Settings", "Elements"}},
        {"VorurazIvoz.GameConfiguration.GameConfig", {"ModeConfigs"}},
        {"VorurazIvoz.Levels.PersistentLevelState", {"ObjectsState"}},
        {"VorurazIvoz.Levels.PersistentObjectState", {"ObjectGUID", "ObjectState"}},
        {"VorurazIvoz.Statistics.StatisticsData",
         {"VehicleStats", "GameStatTotal", "LevelsStats", "LevelHistory"}},
        {"VorurazIvoz.Statistics.VehicleStats",
         {"VehicleType", "Distance", "DistanceReverse", "DistanceClean"}},
        {"VorurazIvoz.Statistics.LevelStatTotals",
         {"LevelName", "GameDifficulty", "VehicleType", "FailsCount", "StarCount3Runs"}},
        {"VorurazIvoz.Statistics.LevelHistoryData",
         {"PlayedFirstTime", "WasHighscore", "StarCount", "Score", "LevelName", "Vehicle"}},
        {"PellorGhost.GhostRecordsTable", {"Data", "Count", "Time"}},
        {"PellorGhost.GhostRecord", {"BodyPosition_x", "WheelsRotations_w", "FrameTime"}},
        {"LevelState", {}},
        {"VehicleType", {}},
        {"GameDifficulty", {}},
    };
    engine::RegisterEngineTypes();
    RegisterGameTypes();
    for (const auto& [name, properties] : stored)
    {
        const engine::Type* type = engine::TypeRegistry::Instance().FindFullName(name, true);
        // An assertion, since type is dereferenced below; it ends the test at the first unknown
        // type, whereas an unknown property is reported and the loop goes on.
        ASSERT_NE(type, nullptr) << name;
        EXPECT_EQ(type->Module(), "Game") << name;
        for (const char* property : properties)
        {
            const engine::Member* member = type->FindMember(property);
            // A member of the right name is not enough: it must be marked as a property.
            EXPECT_TRUE(member != nullptr && member->isProperty) << name << "::" << property;
        }
        if (type->kind == engine::TypeKind::Object)
        {
            // Fails when the class holds something that is not registered.
            const std::shared_ptr<void> object = type->Create();
            // The object travels as an untyped pointer, so its type must be passed alongside.
            EXPECT_NO_THROW(
                engine::SerialiseValue(*type, object.get(), engine::DocumentForm::Binary))
                << name;
        }
    }
}

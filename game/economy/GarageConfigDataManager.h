#pragma once

#include "game/economy/GarageConfig.h"
#include "game/saving/DocsDataManager.h"

namespace Garage
{

/// Keeps the player's garage, and stores it when asked to.
class GarageConfigDataManager final : public DocsDataManager
{
public:
    static GarageConfigDataManager& Instance();

    GarageConfig& Config() const { return *config; }

    GarageConfig& LoadGarageConfig();
    void SaveGarageConfig();

    /// The store that follows the player has loaded: no upgrade gets lost.
    void MeetTravellingConfig();

    std::string FilePath() const { return relativeFilePath + fileName; }

private:
    GarageConfigDataManager() { LoadGarageConfig(); }

    std::string relativeFilePath = "Garage/";
    std::string fileName = "GarageConfig";
    std::shared_ptr<GarageConfig> config; ///< never null
};

/// The player's garage.
inline GarageConfig& CurrentConfig()
{
    return GarageConfigDataManager::Instance().Config();
}

} // namespace Garage

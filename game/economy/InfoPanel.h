#pragma once

#include "engine/core/Component.h"
#include "game/level/GameDifficulty.h"
#include "game/level/VehicleType.h"

#include <string>
#include <vector>

namespace engine
{
class SpriteFont;
}
class GarageVehicle;

/// Shows the figures of the vehicle in the garage, to whoever thinks of buying it.
class InfoPanel final : public engine::Component
{
public:
    /// Any of them may be absent.
    struct InputFields
    {
        engine::Ref<engine::SpriteFont> speed;
        engine::Ref<engine::SpriteFont> steering;
        engine::Ref<engine::SpriteFont> axles;
        engine::Ref<engine::SpriteFont> weight;
        engine::Ref<engine::SpriteFont> lenght;

        static void Describe(engine::TypeBuilder<InputFields>& type);
    };

    struct Units
    {
        std::string speed = "mph";
        std::string weight = "tn";
        std::string length = "m";

        static void Describe(engine::TypeBuilder<Units>& type);
    };

    /// Of one vehicle at one difficulty, in the units above.
    struct VehicleInfo
    {
        GameDifficulty gameMode = static_cast<GameDifficulty>(0);
        VehicleType carType = static_cast<VehicleType>(0);
        float speed = 0.0f;
        std::string steering;
        float length = 0.0f;
        float weight = 0.0f;
        float axles = 0.0f;

        static void Describe(engine::TypeBuilder<VehicleInfo>& type);
    };

    static void Describe(engine::TypeBuilder<InfoPanel>& type);

    /// Leaves the panel as it is when the vehicle is not listed.
    void LoadCarInfo(VehicleType type, GameDifficulty difficulty);

    void OnFirstFrame() override;

    std::vector<VehicleInfo> vehicleInfos;

private:
    void HandleVehicleChanged(GarageVehicle& vehicle);
    void ApplyInfo(const VehicleInfo& info);

    InputFields inputFields;
    Units units;
};

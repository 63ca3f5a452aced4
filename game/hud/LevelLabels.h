#pragma once

#include "engine/core/Component.h"
#include "game/level/GameMode.h"
#include "game/level/VehicleType.h"

#include <string>
#include <vector>

class Label;

// Labels that name what is being played. Each writes on the label of its own object unless another
// one is set.

class SetGameModeName final : public engine::Component
{
public:
    struct GameModeDisplay
    {
        GameMode gameMode = GameMode::Quarnel;
        std::string displayName;

        static void Describe(engine::TypeBuilder<GameModeDisplay>& type);
    };

    static void Describe(engine::TypeBuilder<SetGameModeName>& type);

    void OnFirstFrame() override;

private:
    void Show(GameMode mode);

    engine::Ref<Label> label;
    std::vector<GameModeDisplay> displayNames; ///< a mode without one shows its own name
};

class SetGarageVehicleName final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetGarageVehicleName>& type);

    void OnFirstFrame() override;

private:
    void Show(VehicleType vehicle);

    engine::Ref<Label> label;
};

/// Shows the number of a level, or its name when it has none.
class SetLevelName final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SetLevelName>& type);

    /// "level05" is "5", and "level05b" too.
    static std::string DisplayName(const std::string& levelName);

    void OnFirstFrame() override;

private:
    void HandleVehicleLoaded();

    engine::Ref<Label> label;
};

#pragma once

#include "engine/core/Component.h"
#include "game/level/GameDifficulty.h"
#include "game/level/GameMode.h"
#include "game/level/GameplayType.h"
#include "game/level/VehicleType.h"

#include <vector>

// Rules that follow what the player has chosen to play.

/// Only with certain difficulties, or only with others.
class ShowElementWithDifficulty final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithDifficulty>& type);

    void OnFirstFrame() override;

    std::vector<GameDifficulty> difficultiesActive;
    bool stateWithDifficulty = false;

private:
    void HandleChange(GameDifficulty difficulty);
};

/// Only alone, or only against others.
class ShowElementWithGameplayType final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithGameplayType>& type);

    void OnCreate() override;

    GameplayType gameplayTypeEnabled = GameplayType::SinglePlayer;

private:
    void HandleChange(GameplayType gameplayType);
};

/// Only in one mode.
class ShowElementWithMode final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithMode>& type);

    void OnFirstFrame() override;

    GameMode gameModeActive = GameMode::Quarnel;

private:
    void HandleChange(GameMode mode);
};

/// Only with one vehicle.
class ShowElementWithVehicle final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithVehicle>& type);

    void OnFirstFrame() override;

    VehicleType gameModeActive = VehicleType::ClassicAmerican;

private:
    void HandleChange(VehicleType vehicle);
};

/// Hides its object for good in certain modes.
class DisableObjectInMode final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisableObjectInMode>& type);

    void OnEnable() override;

    std::vector<GameMode> gameMode;
};

/// Only with certain vehicles, or only with others; chosen anew for each step of a level.
class EnableObjectForVehicle final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<EnableObjectForVehicle>& type);

    void OnCreate() override;

    std::vector<VehicleType> vehicles;
    bool aeroplanes = false; ///< are among them
    bool disableForSelected = false;

private:
    void BindToLevel();
    void Choose();
};

/// Only in free roam, or only outside of it.
class ToggleObjectInSandboxMode final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ToggleObjectInSandboxMode>& type);

    void OnEnable() override;

    bool ActiveInSandbox = false;
};

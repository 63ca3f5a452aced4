#pragma once

#include "engine/core/Component.h"

#include <concepts>
#include <functional>
#include <string>

class Car;
namespace carphysics
{
class CarDynamics;
}

/// Applies set-up texts to vehicles and trailers. One with a mistake in it changes nothing, and is
/// named in the log.
struct VantorCarSettingsProcessor
{
    static void LoadSetting(const std::string& data, carphysics::CarDynamics& carDynamics);
    static void LoadSetting(const std::string& data, engine::SceneObject& vehicle);
};

/// Applies set-up texts to the player's car and its trailer. The garage gives them; a scene that
/// has this component can also fetch them from a server, to try them out.
class SettingsLoader final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SettingsLoader>& type);

    /// The car of the scene.
    static engine::Ref<::Car> Car();

    /// The name of a set-up that belongs to the trailer of a named one.
    static std::string GetTrailerFileName(const std::string& name) { return name + "_trailer"; }

    /// An empty text for the car changes nothing; the trailer may be without.
    static void LoadCar(const std::string& carData, const std::string& trailerData);

    /// Applies what was fetched last, unless it shall be fetched anew. Takes no text for a flag.
    static void LoadCar(const std::string& /*name*/, std::same_as<bool> auto forceSettingsReload)
    {
        if (!forceSettingsReload)
        {
            LoadFromData();
        }
    }

    /// Applies texts to the car and its trailer; either may be empty.
    static void LoadFromData(const std::string& carData, const std::string& trailerData);

    /// Applies what was fetched last.
    static void LoadFromData() { LoadFromData(settingsData, settingsDataTrailer); }

    /// Told null when the texts have come, else what went wrong.
    using DownloadCallback = std::function<void(const char* error)>;

    /// Fetches the texts of a name, and keeps them.
    static void LoadCarWWW(const std::string& name, DownloadCallback callback);

    void OnCreate() override { instance = this; }

private:
    engine::Routine LoadCarSettingsWWW(std::string carName, DownloadCallback downloadCallback);

    static inline engine::Ref<SettingsLoader> instance;
    static inline std::string settingsData; ///< fetched last; the trailer's as well
    static inline std::string settingsDataTrailer;

    std::string levelURL; ///< where the texts are, with the last slash
};

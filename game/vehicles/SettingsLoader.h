#pragma once

#include "engine/core/Ref.h"

#include <string>

class Car;

/// Applies set-up texts to the player's car and its trailer. The garage gives them.
class SettingsLoader
{
public:
    /// The car of the scene.
    static engine::Ref<::Car> Car();

    /// The name of a set-up that belongs to the trailer of a named one.
    static std::string GetTrailerFileName(const std::string& name) { return name + "_trailer"; }

    /// An empty text for the car changes nothing; the trailer may be without.
    static void LoadCar(const std::string& carData, const std::string& trailerData);
};

#pragma once

#include "engine/core/Component.h"

#include <optional>
#include <string>

class BikeDynamics;

/// Applies a set-up text to the motorbike on the same object, or writes the motorbike into one:
///
///     [engine]
///     maxPower=48             # CV
///     [suspensions-frontAxle]
///     suspensionTravel=0.3
///     [wheels-frontAxle-wheel]
///     position=(0, 0.5, 0.7)
///
/// What a text leaves out stays as it is. One with a mistake in it changes nothing, and is named in
/// the log. BikeSetup.cpp lists all keys.
class BikeSetup final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BikeSetup>& type);

    void LoadSetup(const std::string& data);

    /// Writes the motorbike's present values into the text; its comments stay.
    void SaveSetup();

    /// The value of a key; empty when it is missing or commented out.
    std::string LoadValue(const std::string& parameter, const std::string& section) const;

    /// Changes the value of a key, which is added when it is missing.
    void SaveValue(const std::string& parameter, const std::string& value,
                   const std::string& section);

    std::string setupFileText;
    std::string filePath; ///< where the text comes from, for messages

private:
    /// A part of the text, from one place to before another.
    struct Span
    {
        std::size_t begin = 0;
        std::size_t end = 0;
    };
    std::optional<Span> FindSection(const std::string& section) const;
    std::optional<Span> FindValue(const std::string& parameter, const Span& section) const;
};

/// Applies set-up texts to motorbikes.
struct VantorBikeSettingsProcessor
{
    static void LoadSetting(const std::string& data, BikeDynamics& bikeDynamics);
};

#pragma once

#include "engine/core/Component.h"
#include "game/saving/PrefNames.h"

#include <string>

class ElementsBar;

/// Keeps the value of the bar on its object among the player's settings. Derived classes apply it.
class PrefSlider : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PrefSlider>& type);

    /// The setting's key; empty while there is nothing to set.
    virtual std::string PrefName() const;
    virtual void UpdatePrefValue(float value);

    void OnFirstFrame() override;

    PrefNames pref = PrefNames::Default;
    float defaultValue = 0.5f; ///< until the player has chosen

protected:
    /// Shows what is stored, and applies it.
    void Load();

private:
    engine::Ref<ElementsBar> bar;
};

/// How loud the sounds are, or the music, as its preference says.
class AudioSlider final : public PrefSlider
{
public:
    static void Describe(engine::TypeBuilder<AudioSlider>& type);

    void UpdatePrefValue(float value) override;

    // The volume of an empty and of a full bar.
    float minSensitivity = 0.0f;
    float maxSensitivity = 1.0f;
};

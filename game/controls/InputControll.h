#pragma once

#include "engine/core/Component.h"

#include <string>

/// Base of everything that the player drives with: keeps one number under a name that vehicles
/// know.
class InputControll : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<InputControll>& type);

    float Value() const { return value; }
    void SetValue(float newValue) { value = newValue; }

    const std::string& ControlName() const { return name; }

    /// What the vehicle gets under this name, also from a key. The control's picture shows it.
    float Asked() const;

    /// Takes over the name from whichever control has it.
    void OnCreate() override;
    void OnEnable() override;

protected:
    std::string name; ///< that of its object when empty

private:
    float value = 0.0f;
};

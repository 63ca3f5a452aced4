#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "engine/input/Key.h"

#include <string>

/// Which axes and keys of a game pad mean what. A pad without a mapping of its own has this one.
struct PadInputMapping
{
    static constexpr engine::Key KeycodeEmpty = engine::Key::None;

    /// The one for a pad, which may have more in its name than the mapping.
    static const PadInputMapping& Of(const std::string& pad);

    std::string padName;

    std::string leftStickHorizontal = "joystickAxis1";
    std::string leftStickVertical = "joystickAxis2";
    std::string rightStickHorizontal = "joystickAxis3";
    std::string rightStickVertical = "joystickAxis4";
    std::string dPadHorizontal = "joystickAxis5";
    std::string dPadVertical = "joystickAxis6";
    std::string R2Analog = "joystickAxis12";
    std::string L2Analog = "joystickAxis13";

    bool flipHorizontalLeftStick = false;
    bool flipHorizontalRightStick = false;
    bool flipVerticalLeftStick = false;
    bool flipVerticalRightStick = false;

    engine::Key leftStickButton = engine::PadButton(8);
    engine::Key rightStickButton = engine::PadButton(9);
    engine::Key dPadLeft = engine::Key::Left;
    engine::Key dPadRight = engine::Key::Right;
    engine::Key dPadUp = engine::Key::Up;
    engine::Key dPadDown = engine::Key::Down;
    engine::Key pause = engine::PadButton(10);
    engine::Key buttonA = engine::PadButton(0);
    engine::Key buttonB = engine::PadButton(1);
    engine::Key buttonX = engine::PadButton(2);
    engine::Key buttonY = engine::PadButton(3);
    engine::Key L1 = engine::PadButton(4);
    engine::Key L2 = KeycodeEmpty;
    engine::Key R1 = engine::PadButton(5);
    engine::Key R2 = KeycodeEmpty;

    float dPadDeadZone = 0.05f;
    float stickDeadZone = 0.05f;
};

/// A game pad as it stands; with "Press", what went down in this frame.
struct PadInputData
{
    bool padConnected = false;
    std::string padName = "NONE";
    int deviceID = -1;
    const PadInputMapping* mapping = nullptr; ///< null until the first look at a new pad

    engine::Vector2 leftStick;
    engine::Vector2 rightStick;
    engine::Vector2 dPadAxis; ///< to the right and up
    float L2Analog = 0.0f;
    float R2Analog = 0.0f;

    bool leftStickButton = false, leftStickButtonPress = false;
    bool rightStickButton = false, rightStickButtonPress = false;
    bool dPadLeft = false, dPadLeftPress = false;
    bool dPadRight = false, dPadRightPress = false;
    bool dPadUp = false, dPadUpPress = false;
    bool dPadDown = false, dPadDownPress = false;
    bool pause = false, pausePress = false;
    bool buttonA = false, buttonAPress = false;
    bool buttonB = false, buttonBPress = false;
    bool buttonX = false, buttonXPress = false;
    bool buttonY = false, buttonYPress = false;
    bool L1 = false, L1Press = false;
    bool L2 = false, L2Press = false;
    bool R1 = false, R1Press = false;
    bool R2 = false, R2Press = false;
};

/// Watches a game pad by its plain axes and keys, for scenes that want those. What drives and works
/// windows is read through InputManager.
class PadInput final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PadInput>& type);

    static inline engine::Event<> PadConnected;
    static inline engine::Event<> PadDisconnected;
    static inline PadInputData padInputData;

    void OnFirstFrame() override;
    void OnFrame() override;

    float padConnectionCheckInterval = 1.0f; ///< s

private:
    static void CheckConnection();
    static void Read();

    double lastCheck = 0.0; ///< on the wall clock
};

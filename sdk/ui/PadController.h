#pragma once

#include "engine/core/Component.h"

#include <array>
#include <cstdint>
#include <string>

enum class ControllerButtons : std::int32_t
{
    LAS_BUTTON = 0, ///< pressing the left stick
    RAS_BUTTON = 1,
    BUTX = 2,
    BUTY = 3,
    BUTA = 4,
    BUTB = 5,
    UP = 6,
    DOWN = 7,
    LEFT = 8,
    RIGHT = 9,
    LEFTTOP = 10,
    RIGHTTOP = 11,
    PAUSE = 12
};

enum class ControllerAnalogs : std::int32_t
{
    LEFTX = 0,
    LEFTY = 1,
    RIGHTX = 2,
    RIGHTY = 3,
    LEFTTRIGGER = 4,
    RIGHTTRIGGER = 5
};

/// How a game pad stands: the buttons and the sticks, by the numbers of their enumerations.
struct ControllerPacket
{
    std::array<bool, 13> buttons{};
    std::array<float, 6> analogs{};

    bool IsDown(ControllerButtons button) const;
    float Analog(ControllerAnalogs analog) const;
};

/// Reads the game pads for the SDK's own screens.
class PadController final : public engine::Component
{
public:
    static constexpr int mMAXCONTROLLERS = 4;
    static constexpr const char* mVersion = "0.03";

    static void Describe(engine::TypeBuilder<PadController>&) {}

    // Of one pad, or of any. Pressed: down now, but not in the frame before.
    bool isDown(int id, ControllerButtons button) const;
    bool isDown(ControllerButtons button) const;
    bool isPressed(int id, ControllerButtons button) const;
    bool isPressed(ControllerButtons button) const;
    float getAnalog(int id, ControllerAnalogs analog) const;
    float getAnalog(ControllerAnalogs analog) const;

    int PadCount() const { return mActivePadCount; }

    /// Whether the pad's buttons are known to be where they are read.
    bool KnownPad(int id) const;

    void OnFrame() override;
    void OnGui() override;

private:
    int mActivePadCount = 0;
    std::array<ControllerPacket, mMAXCONTROLLERS> mPadData;
    std::array<ControllerPacket, mMAXCONTROLLERS> mPadDataOld;
};

#pragma once

#include "game/devtools/PaxelWindow.h"

/// Shows the frames per second. In a scene it follows the publisher's ENABLE_FPS.
class HUDFPS final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<HUDFPS>& type);

    HUDFPS();

    void OnFirstFrame() override;
    void OnFrame() override;

    bool followsConfiguration = true;
    float frequency = 0.5f; ///< s between two numbers
    int nbDecimal = 1;

private:
    void StartCounter();
    engine::Routine FPS();
    void Draw() override;

    engine::RoutineHandle running;
    float accum = 0.0f; ///< sum of the rates of all frames since the last number
    int frames = 0;
    float fps = 0.0f;
};

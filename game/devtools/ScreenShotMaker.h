#pragma once

#include "engine/core/Component.h"

#include <string>

/// Saves what the camera on its object sees as a large picture when K is pressed.
class ScreenShotMaker final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ScreenShotMaker>& type);

    static std::string ScreenShotName(int width, int height, const std::string& p);

    void OnLateFrame() override;

    int resWidth = 8192; ///< pixels
    int resHeight = 4096;
    bool useApplicationDataPath = false;
    std::string path; ///< a folder; empty: where the game keeps its data

private:
    void TakeScreenShot() const;
};

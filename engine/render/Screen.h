#pragma once

#include "engine/core/Event.h"
#include "engine/core/Type.h"

#include <memory>

namespace engine
{

class Texture;

template <class T>
class TypeBuilder;

enum class ScreenOrientation
{
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4
};
void Describe(TypeBuilder<ScreenOrientation>& type);

struct Resolution
{
    int width = 1280;
    int height = 720;
    int refreshRate = 60; ///< Hz

    bool operator==(const Resolution&) const = default;
};

/// Where the screen's wishes go: the window.
class ScreenOutput
{
public:
    virtual ~ScreenOutput() = default;
    virtual void Apply(const Resolution& resolution, bool fullScreen) = 0;
};

/// The picture that the player looks at. Pixels count from the bottom left. Without a window it is
/// as large as it was last set to.
class Screen
{
public:
    static int Width();
    static int Height();
    static float Dpi(); ///< dots per inch
    static Resolution CurrentResolution();
    static ScreenOrientation Orientation();

    static void SetDpi(float dpi);
    static void SetOrientation(ScreenOrientation orientation);

    /// Whether the picture turns with the device, into any position.
    static bool IsAutoRotating();
    static void SetAutoRotation(bool on);

    /// Asks the window for a size; the screen has it as soon as the window does.
    static void SetResolution(int width, int height, bool fullScreen, int refreshRate = 60);

    /// What this frame has drawn, so ask at its end; black without a graphics device.
    static std::unique_ptr<Texture> Capture();

    /// Width or height has changed.
    static Event<> Resized;

    /// For the window: where wishes go, and what became of them.
    static void SetOutput(ScreenOutput* output);
    static void Report(const Resolution& resolution);
};

} // namespace engine

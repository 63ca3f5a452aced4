/*
 * Holds size, density and orientation of the screen for each world, and passes wishes for another
 * size on. SetResolution asks the ScreenOutput if there is one; the stored size changes when
 * Report is called, which also raises Resized.
 */
#include "engine/render/Screen.h"

#include "engine/core/Guard.h"
#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/Texture.h"

namespace engine
{

namespace
{

struct ScreenState
{
    Resolution resolution;
    float dpi = 160.0f;
    ScreenOrientation orientation = ScreenOrientation::LandscapeLeft;
    bool isAutoRotating = false;
    // Not owned: whoever sets it has to take it back with SetOutput(nullptr) before destroying it.
    ScreenOutput* output = nullptr;
};

PerWorld<ScreenState> state;

} // namespace

Event<> Screen::Resized;

void Describe(TypeBuilder<ScreenOrientation>& type)
{
    type.Value("Portrait", ScreenOrientation::Portrait)
        .Value("PortraitUpsideDown", ScreenOrientation::PortraitUpsideDown)
        .Value("LandscapeLeft", ScreenOrientation::LandscapeLeft)
        .Value("LandscapeRight", ScreenOrientation::LandscapeRight);
}

int Screen::Width()
{
    return state->resolution.width;
}

int Screen::Height()
{
    return state->resolution.height;
}

float Screen::Dpi()
{
    return state->dpi;
}

Resolution Screen::CurrentResolution()
{
    return state->resolution;
}

ScreenOrientation Screen::Orientation()
{
    return state->orientation;
}

void Screen::SetDpi(float dpi)
{
    state->dpi = dpi;
}

void Screen::SetOrientation(ScreenOrientation orientation)
{
    state->orientation = orientation;
}

bool Screen::IsAutoRotating()
{
    return state->isAutoRotating;
}

void Screen::SetAutoRotation(bool on)
{
    state->isAutoRotating = on;
}

void Screen::SetResolution(int width, int height, bool fullScreen, int refreshRate)
{
    const Resolution wanted{width, height, refreshRate};
    if (state->output != nullptr)
    {
        state->output->Apply(wanted, fullScreen);
    }
    else
    {
        // With no window to ask, the wish is fulfilled at once, and fullScreen has no meaning.
        Report(wanted);
    }
}

std::unique_ptr<Texture> Screen::Capture()
{
    if (GraphicsDevice* device = RenderSystem::CurrentDevice())
    {
        return device->ReadScreen();
    }
    return std::make_unique<Texture>(Width(), Height(), Colour::Black());
}

void Screen::SetOutput(ScreenOutput* output)
{
    state->output = output;
}

void Screen::Report(const Resolution& resolution)
{
    // A new refresh rate alone is stored without raising Resized: 1280 x 720 going from 60 to 120
    // Hz is no change of size.
    const bool hasChanged = resolution.width != state->resolution.width ||
                            resolution.height != state->resolution.height;
    // Stored before the event, so that listeners who ask for Width() and Height() get the new
    // size.
    state->resolution = resolution;
    if (hasChanged)
    {
        RunGuarded("the screen has another size", [] { Resized(); });
    }
}

} // namespace engine

#pragma once

#include "engine/render/Screen.h"

#include <memory>
#include <string>

namespace engine
{

class DeviceInput;
struct PictureData;

/// What happened to the window since the last time of asking.
struct WindowEvents
{
    bool isCloseRequested = false;
    bool hasLostFocus = false;
    bool hasGainedFocus = false;
    bool isOutdated = false; ///< it was uncovered or resized: its picture is to be drawn anew
};

/// The game's window, resizable and able to fill the screen, ready to be drawn into. Without a
/// display it works just the same, unseen.
class Window final : public ScreenOutput
{
public:
    /// Throws when no picture can be drawn at all.
    Window(const std::string& title, const Resolution& size, bool isHidden);
    ~Window() override;
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// Shows a picture for the window in task bars and lists.
    void SetIcon(const PictureData& picture);

    void Apply(const Resolution& resolution, bool fullScreen) override;

    /// Handles what the system has to say; keys and fingers go to the input. F11 fills the screen,
    /// and a second time gives it back.
    WindowEvents Poll(DeviceInput& input);

    /// Shows what has been drawn.
    /// @param verticalSync screen refreshes to wait for; 0 for none
    void Present(int verticalSync);

private:
    struct Handles;

    void ReportSize();
    void ToggleFullScreen();

    std::unique_ptr<Handles> handles;
    int lastVerticalSync = -1;
};

} // namespace engine

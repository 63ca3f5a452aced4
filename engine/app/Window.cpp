/*
 * Opens an SDL window with an OpenGL ES 3 context and connects it to the rest of the engine. The
 * constructor starts the video system, opens window and context, reports the size and makes the
 * window the output of Screen until it is destroyed. Poll sorts the waiting events: those about
 * the window become flags for the caller, and nearly all others go to DeviceInput. Whatever
 * changes the size ends in ReportSize, so that Screen agrees with what is drawn on.
 */
#include "engine/app/Window.h"

#include "engine/app/DeviceInput.h"
#include "engine/render/Texture.h"

#include <SDL2/SDL.h>
#include <X11/Xlib.h>

#include <csignal>
#include <string_view>
#include <utility>

namespace engine
{

namespace
{

// Set by the handler in EndWithDisplay and read by ~Handles; it outlives the window because both
// need it while the run unwinds.
bool isDisplayLost = false;

} // namespace

// Owns what SDL has opened. As a finished member it is destroyed even if the constructor of Window
// throws halfway, when ~Window would not run.
struct Window::Handles
{
    ~Handles()
    {
        if (isDisplayLost)
        {
            return; // the graphics driver would wait for it for ever
        }
        // The context goes before its window, and the video system after both.
        SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
};

namespace
{

// Call it straight after the SDL call that failed, since a later one may replace the error text.
[[noreturn]] void Fail(const std::string& what)
{
    throw std::runtime_error(what + ": " + SDL_GetError());
}

SDL_Window* Open(const char* title, const Resolution& size)
{
    SDL_Window* window =
        SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.width,
                         size.height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (window == nullptr)
    {
        Fail("the window cannot be opened");
    }
    return window;
}

/// Without its server Xlib would end the program on the spot. This way the run ends as usual, and
/// stores what the player has done.
void EndWithDisplay()
{
    XSetIOErrorHandler([](Display*) -> int {
        // Set before the throw, because the unwinding reaches ~Handles. The handler must not
        // return, or Xlib would exit the process.
        isDisplayLost = true;
        throw std::runtime_error("the display has gone");
    });
}

/// A terminal that is closed ends the game as SIGTERM does, which the library takes for a request
/// to close the window.
void EndWithTerminal()
{
    // signal gives back the former setting. If that was to ignore the hangup, as under nohup, it
    // is put back.
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
    {
        std::signal(SIGHUP, SIG_IGN); // started to outlive it
    }
}

/// A hidden window's picture keeps the size that the window was opened with.
bool IsSizeFixed()
{
    // Needs a running video system, as SDL names no driver before that.
    return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen";
}

/// Whether nobody could see a window, and nobody has asked for that.
bool IsWithoutDisplay()
{
    // SDL picked the offscreen driver by itself if no hint, from the constructor or the
    // environment, asks for a driver.
    return SDL_GetHint(SDL_HINT_VIDEODRIVER) == nullptr && IsSizeFixed();
}

/// The size, or the largest of its shape that the screen has room for beside bars and frames.
Resolution FitScreen(Resolution size)
{
    constexpr float roomForFrame = 0.92f;
    SDL_Rect room;
    if (!IsSizeFixed() && SDL_GetDisplayUsableBounds(0, &room) == 0)
    {
        // For a size of 2000x1000 and room for 1000x1000, the smaller ratio is 0.5 and fit 0.46,
        // which gives about 920x460. 1280x720 with room for 1920x1050 gives a fit above 1 and
        // stays as it is.
        const float fit = roomForFrame * std::min(static_cast<float>(room.w) / size.width,
                                                  static_cast<float>(room.h) / size.height);
        if (fit < 1.0f)
        {
            size.width = static_cast<int>(size.width * fit);
            size.height = static_cast<int>(size.height * fit);
        }
    }
    return size;
}

} // namespace

Window::Window(const std::string& title, const Resolution& size, bool isHidden)
    : handles(std::make_unique<Handles>())
{
    if (isHidden)
    {
        // Has to precede the start of the video system, which chooses its driver then.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    }
    // A finger is a finger, not a mouse as well.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0 || IsWithoutDisplay())
    {
        throw NoDisplay();
    }
    EndWithTerminal();
    // SDL reads these attributes when it creates the window and the context, so they must be set
    // before both.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr channel :
         {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE, SDL_GL_ALPHA_SIZE})
    {
        SDL_GL_SetAttribute(channel, 8);
    }
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    handles->window = Open(title.c_str(), FitScreen(size));
    handles->context = SDL_GL_CreateContext(handles->window);
    if (handles->context == nullptr)
    {
        Fail("the graphics driver offers no OpenGL ES 3");
    }
    EndWithDisplay();
    ReportSize();
    Screen::SetOutput(this);
}

Window::~Window()
{
    Screen::SetOutput(nullptr);
}

void Window::SetIcon(const PictureData& picture)
{
    constexpr int bytesPerPixel = 4;
    const int rowLength = picture.width * bytesPerPixel;
    std::vector<std::uint8_t> rows; // from the top, unlike those of textures
    for (int row = picture.height - 1; row >= 0; --row)
    {
        // Walks from the last stored row to the first, which turns the picture over. The cast
        // keeps the offset from overflowing an int in large pictures.
        const auto begin = picture.pixels.begin() + static_cast<std::ptrdiff_t>(row) * rowLength;
        rows.insert(rows.end(), begin, begin + rowLength);
    }
    // The surface borrows the memory of rows instead of copying it, so rows must live until the
    // surface is freed.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(rows.data(), picture.width, picture.height,
                                           8 * bytesPerPixel, rowLength, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(handles->window, surface); // takes a copy; null changes nothing
    SDL_FreeSurface(surface);
}

void Window::ReportSize()
{
    Resolution size;
    // Asks for the size in pixels, which can differ from the window's own units on dense displays.
    SDL_GL_GetDrawableSize(handles->window, &size.width, &size.height);
    SDL_DisplayMode mode;
    const int display = SDL_GetWindowDisplayIndex(handles->window);
    // If SDL does not know the refresh rate, size keeps its default one; an unknown dpi likewise
    // leaves that of Screen alone.
    if (SDL_GetCurrentDisplayMode(display, &mode) == 0 && mode.refresh_rate > 0)
    {
        size.refreshRate = mode.refresh_rate;
    }
    float dpi = 0.0f;
    if (SDL_GetDisplayDPI(display, &dpi, nullptr, nullptr) == 0 && dpi > 0.0f)
    {
        Screen::SetDpi(dpi);
    }
    Screen::SetOrientation(size.width >= size.height ? ScreenOrientation::LandscapeLeft
                                                     : ScreenOrientation::Portrait);
    Screen::Report(size);
}

void Window::Apply(const Resolution& resolution, bool fullScreen)
{
    if (IsSizeFixed())
    {
        // Opens a second window of the new size and moves the same context there, so that textures
        // and other graphics objects survive. The old window goes only once the context has left
        // it. Full screen means nothing here and is ignored.
        SDL_Window* next = Open(SDL_GetWindowTitle(handles->window), resolution);
        SDL_GL_MakeCurrent(next, handles->context);
        SDL_DestroyWindow(std::exchange(handles->window, next));
        return ReportSize();
    }
    // This kind of full screen keeps the desktop's own size, so the resolution counts only for a
    // window.
    SDL_SetWindowFullscreen(handles->window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    if (!fullScreen)
    {
        SDL_SetWindowSize(handles->window, resolution.width, resolution.height);
    }
    ReportSize();
}

void Window::ToggleFullScreen()
{
    const bool isFull = (SDL_GetWindowFlags(handles->window) & SDL_WINDOW_FULLSCREEN) != 0;
    SDL_SetWindowFullscreen(handles->window, isFull ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    ReportSize();
}

// Empties the queue in one go. Of several changes of focus the last one counts: lost and then
// gained reports only the gain, and the game does not pause.
WindowEvents Window::Poll(DeviceInput& input)
{
    WindowEvents events;
    SDL_Event event;
    while (SDL_PollEvent(&event) != 0)
    {
        if (event.type == SDL_QUIT)
        {
            events.isCloseRequested = true;
        }
        else if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F11)
        {
            // A held key repeats, and would switch back and forth. The press of F11 is kept from
            // the game in either case.
            if (event.key.repeat == 0)
            {
                ToggleFullScreen();
            }
        }
        else if (event.type != SDL_WINDOWEVENT)
        {
            input.Take(event);
        }
        else if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
        {
            ReportSize();
            // Tells a paused run to draw one more frame, as the old picture no longer fits.
            events.isOutdated = true;
        }
        else if (event.window.event == SDL_WINDOWEVENT_EXPOSED)
        {
            events.isOutdated = true;
        }
        else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST)
        {
            events.hasLostFocus = true;
            events.hasGainedFocus = false;
        }
        else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED)
        {
            events.hasGainedFocus = true;
            events.hasLostFocus = false;
        }
    }
    return events;
}

void Window::Present(int verticalSync)
{
    // The interval is passed on only when it changes, not with each frame.
    if (verticalSync != lastVerticalSync)
    {
        lastVerticalSync = verticalSync;
        SDL_GL_SetSwapInterval(verticalSync);
    }
    SDL_GL_SwapWindow(handles->window);
}

} // namespace engine

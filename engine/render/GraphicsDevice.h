#pragma once

#include <memory>

namespace engine
{

class RenderTexture;
class Texture;
struct OverlayDrawing;
struct RenderStatistics;
struct View;

/// Draws. There is one in a program with a window, none in most tests.
class GraphicsDevice
{
public:
    virtual ~GraphicsDevice() = default;

    virtual void Draw(const View& view, RenderStatistics& statistics) = 0;
    virtual void Draw(const OverlayDrawing& drawing, RenderStatistics& statistics) = 0;

    /// What is on the screen so far.
    virtual std::unique_ptr<Texture> ReadScreen() = 0;
    virtual void ReadBack(RenderTexture& texture) = 0;

    /// Finishes the picture in the window's buffer.
    virtual void EndFrame() = 0;
};

} // namespace engine

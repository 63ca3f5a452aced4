#pragma once

namespace engine
{

class Camera;
class DrawList;
struct OverlayDrawing;
struct RenderStatistics;

/// Draws. There is one in a program with a window, none in most tests.
class GraphicsDevice
{
public:
    virtual ~GraphicsDevice() = default;

    virtual void Draw(const Camera& camera, DrawList& list, RenderStatistics& statistics) = 0;
    virtual void Draw(const OverlayDrawing& drawing, RenderStatistics& statistics) = 0;
};

} // namespace engine

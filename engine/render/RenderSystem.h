#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Geometry.h"
#include "engine/render/Frustum.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine
{

class Camera;
class GraphicsDevice;
class Renderer;
class Texture;
struct View;

/// Flat triangles over the finished picture, in pixels from the top left, as an immediate GUI draws
/// them.
struct OverlayDrawing
{
    struct Vertex
    {
        Vector2 position;
        Vector2 textureCoordinate; ///< (0, 0) is the texture's first pixel, at its bottom left
        std::uint32_t colour = 0xFFFFFFFF; ///< bytes red, green, blue, opacity
    };

    struct Command
    {
        const Texture* texture = nullptr; ///< null for plain colour
        Rect clip;                        ///< nothing is drawn outside, pixels
        int firstIndex = 0;
        int indexCount = 0;
    };

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices; ///< three for each triangle
    std::vector<Command> commands;
};

/// What drawing the last frame took.
struct RenderStatistics
{
    int drawCalls = 0;
    int triangles = 0;
    int visibleRenderers = 0;
};

/// What somebody looks at: a part of space, and the layers that count there.
struct Sight
{
    Frustum frustum;
    LayerMask layers;

    /// The box around a renderer in the world; empty when it is not to be seen here.
    Bounds BoundsIfSeen(const Renderer& renderer) const;
};

/// Lets the cameras draw. Without a graphics device it still knows what they see and makes all
/// calls around them.
class RenderSystem final : public WorldSystem
{
public:
    RenderSystem();
    explicit RenderSystem(std::shared_ptr<GraphicsDevice> newDevice);
    ~RenderSystem() override;

    void Draw() override;

    /// Draws one camera now.
    void Draw(Camera& camera);

    /// Draws over everything that is on the screen so far.
    void Draw(const OverlayDrawing& drawing);

    /// Whether a renderer stands where some camera looked in the last frame.
    bool Saw(const Renderer& renderer) const;

    /// The running world's graphics device; null when it has none.
    static GraphicsDevice* CurrentDevice();

    const RenderStatistics& Statistics() const { return statistics; }

private:
    void AddWhatIsSeen(View& view, const Sight& sight);

    std::shared_ptr<GraphicsDevice> device;
    std::vector<Sight> sights;     ///< of the cameras that have drawn in this frame
    std::vector<Sight> lastSights; ///< of all cameras in the last whole frame
    RenderStatistics statistics;
};

} // namespace engine

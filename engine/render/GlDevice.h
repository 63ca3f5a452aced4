#pragma once

#include "engine/render/GraphicsDevice.h"

#include <functional>
#include <memory>

namespace engine
{

/// Draws with OpenGL ES 3. Needs a window whose context is current.
class GlDevice final : public GraphicsDevice
{
public:
    GlDevice();
    ~GlDevice() override;

    void Draw(const View& view, RenderStatistics& statistics) override;
    void Draw(const OverlayDrawing& drawing, RenderStatistics& statistics) override;
    std::unique_ptr<Texture> ReadScreen() override;
    void ReadBack(RenderTexture& texture) override;
    void EndFrame() override;

    /// Asked before anything is drawn: false saves the work for a picture that nobody will see.
    /// Empty: always.
    std::function<bool()> isWatched;

private:
    class Implementation;

    std::unique_ptr<Implementation> implementation;
};

} // namespace engine

#pragma once

#include "engine/render/GlObject.h"

namespace engine
{

/// Something to draw into: colours with depth. It keeps its memory until its size changes.
class GlTarget
{
public:
    /// Colours with several samples of each pixel, or with one and to be looked up.
    void Resize(int newWidth, int newHeight, int newSamples);

    /// Colours that go into a texture.
    void Attach(unsigned texture, int newWidth, int newHeight);

    /// Depth only, to be looked up as shadow maps that stand side by side.
    void ResizeShadowMaps(int newWidth, int newHeight);

    int Width() const { return width; }
    int Height() const { return height; }
    bool HasSeveralSamples() const { return samples > 1; }

    unsigned Framebuffer() const { return framebuffer.Name(); }
    unsigned ColourTexture() const { return colour.Name(); }
    unsigned DepthTexture() const { return depth.Name(); }

private:
    GlObject framebuffer;
    GlObject colour;
    GlObject depth;
    unsigned texture = 0;
    int width = 0;
    int height = 0;
    int samples = 0;
};

} // namespace engine

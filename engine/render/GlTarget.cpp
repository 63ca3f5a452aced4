/*
 * Builds framebuffers for three uses: a picture with colour storage of its own, a picture that
 * goes into a texture given by name, and shadow maps that have depth only. Each of the three
 * methods compares the request with the stored size and returns early when nothing has changed.
 * Otherwise it makes new GL objects, attaches them and checks the result. It leaves the new
 * framebuffer bound, while an early return binds nothing, so callers must bind the target
 * themselves before they draw.
 */
#include "engine/render/GlTarget.h"

#include "engine/core/Log.h"

#include <epoxy/gl.h>

#include <string>

namespace engine
{

namespace
{

// Attaches to whatever framebuffer is bound at the moment, so callers bind their own first.
GlObject MakeRenderbuffer(GLenum format, GLenum attachment, int width, int height, int samples)
{
    GlObject buffer(GlObject::Kind::Renderbuffer);
    glBindRenderbuffer(GL_RENDERBUFFER, buffer.Name());
    // 0 asks for plain storage. Every attachment of a framebuffer must have the same number of
    // samples, and an ordinary texture counts as 0, so a request for 1 becomes 0 here.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, width,
                                     height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, attachment, GL_RENDERBUFFER, buffer.Name());
    return buffer;
}

/// Tells of a framebuffer that the driver cannot draw into: the picture stays black then.
void CheckFramebuffer(const char* purpose, int width, int height)
{
    // This asks about the bound framebuffer, so it comes after the last attachment. A failure is
    // only logged and the caller goes on.
    const GLenum status = glCheckFramebufferStatus(GL_FRAMEBUFFER);
    if (status != GL_FRAMEBUFFER_COMPLETE)
    {
        LogError("the graphics driver cannot draw into " + std::string(purpose) + " of " +
                 std::to_string(width) + " by " + std::to_string(height) + " pixels (status " +
                 std::to_string(status) + ")");
    }
}

} // namespace

void GlTarget::Resize(int newWidth, int newHeight, int newSamples)
{
    if (newWidth == width && newHeight == height && newSamples == samples)
    {
        return;
    }
    width = newWidth;
    height = newHeight;
    samples = newSamples;
    framebuffer = GlObject(GlObject::Kind::Framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Name());
    if (samples > 1)
    {
        // A renderbuffer cannot be looked up by a shader, so this picture must be copied into a
        // target with one sample first. HasSeveralSamples() tells the two cases apart.
        colour = MakeRenderbuffer(GL_RGBA8, GL_COLOR_ATTACHMENT0, width, height, samples);
    }
    else
    {
        colour = GlObject(GlObject::Kind::Texture);
        glBindTexture(GL_TEXTURE_2D, colour.Name());
        // Storage made this way cannot change its size, which is why a new size needs a new
        // texture object.
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        // GL repeats textures by default, and lookups at the border would then mix in the opposite
        // edge.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, colour.Name(),
                               0);
    }
    // Depth takes the same sample count as the colours, or the framebuffer would be incomplete.
    depth = MakeRenderbuffer(GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, width, height, samples);
    CheckFramebuffer("a picture", width, height);
}

void GlTarget::Attach(unsigned newTexture, int newWidth, int newHeight)
{
    // The name is compared as well, since another texture may have the same size.
    if (newTexture == texture && newWidth == width && newHeight == height)
    {
        return;
    }
    texture = newTexture;
    width = newWidth;
    height = newHeight;
    framebuffer = GlObject(GlObject::Kind::Framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Name());
    // The texture stays the caller's: only its name is kept, and the colour member is not set
    // here.
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    depth = MakeRenderbuffer(GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, width, height, 1);
    CheckFramebuffer("a texture", width, height);
}

void GlTarget::ResizeShadowMaps(int newWidth, int newHeight)
{
    if (newWidth == width && newHeight == height)
    {
        return;
    }
    width = newWidth;
    height = newHeight;
    framebuffer = GlObject(GlObject::Kind::Framebuffer);
    depth = GlObject(GlObject::Kind::Texture);
    glBindTexture(GL_TEXTURE_2D, depth.Name());
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT16, width, height);
    // Shadow samplers then get the outcome of a depth comparison instead of the depth itself.
    // Together with the linear filters this can blend neighbouring outcomes, which softens the
    // shadow's edge.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer.Name());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth.Name(), 0);
    CheckFramebuffer("shadow maps", width, height);
}

} // namespace engine

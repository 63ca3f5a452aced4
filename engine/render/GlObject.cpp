/*
 * Makes OpenGL objects and puts off their deletion. A destructor makes no GL call: it only notes
 * kind, name and window number in a process-wide list, which Sweep() later works through. So the
 * constructor that takes a kind and Sweep() need a current context, while giving an object up does
 * not.
 */
#include "engine/render/GlObject.h"

#include <epoxy/gl.h>

#include <utility>
#include <vector>

namespace engine
{

namespace
{

struct Abandoned
{
    GlObject::Kind kind;
    GLuint name;
    int window;
};

/// Lives as long as the process: assets may go after everything else.
std::vector<Abandoned>& AbandonedObjects()
{
    static auto* objects = new std::vector<Abandoned>;
    return *objects;
}

GLuint Make(GlObject::Kind kind)
{
    GLuint name = 0;
    switch (kind)
    {
    case GlObject::Kind::Buffer:
        glGenBuffers(1, &name);
        break;
    case GlObject::Kind::Framebuffer:
        glGenFramebuffers(1, &name);
        break;
    case GlObject::Kind::Program:
        name = glCreateProgram();
        break;
    case GlObject::Kind::Renderbuffer:
        glGenRenderbuffers(1, &name);
        break;
    case GlObject::Kind::Texture:
        glGenTextures(1, &name);
        break;
    case GlObject::Kind::VertexArray:
        glGenVertexArrays(1, &name);
        break;
    }
    return name;
}

void Free(GlObject::Kind kind, GLuint name)
{
    switch (kind)
    {
    case GlObject::Kind::Buffer:
        glDeleteBuffers(1, &name);
        break;
    case GlObject::Kind::Framebuffer:
        glDeleteFramebuffers(1, &name);
        break;
    case GlObject::Kind::Program:
        glDeleteProgram(name);
        break;
    case GlObject::Kind::Renderbuffer:
        glDeleteRenderbuffers(1, &name);
        break;
    case GlObject::Kind::Texture:
        glDeleteTextures(1, &name);
        break;
    case GlObject::Kind::VertexArray:
        glDeleteVertexArrays(1, &name);
        break;
    }
}

} // namespace

int GlObject::openWindow = 0;

GlObject::GlObject(Kind newKind) : kind(newKind), name(Make(newKind)), window(openWindow) {}

GlObject::~GlObject()
{
    // Zero marks an object that was made empty or moved from: it owns nothing.
    if (name != 0)
    {
        AbandonedObjects().push_back({kind, name, window});
    }
}

GlObject::GlObject(GlObject&& other) noexcept
    : kind(other.kind),
      name(std::exchange(other.name, 0)),
      window(other.window)
{
}

GlObject& GlObject::operator=(GlObject&& other) noexcept
{
    // The old name lands in the other object, whose destructor puts it on the list.
    std::swap(kind, other.kind);
    std::swap(name, other.name);
    std::swap(window, other.window);
    return *this;
}

void GlObject::Sweep()
{
    for (const Abandoned& object : AbandonedObjects())
    {
        // Names of an earlier window are dropped without a GL call: the same number may by now
        // denote a new object. With openWindow at 2, an entry of window 1 is only forgotten.
        if (object.window == openWindow)
        {
            Free(object.kind, object.name);
        }
    }
    AbandonedObjects().clear();
}

} // namespace engine

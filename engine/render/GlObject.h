#pragma once

namespace engine
{

/// An object of the graphics library: freed when its owner goes, from whatever place in the program
/// and also after the window has closed.
class GlObject
{
public:
    enum class Kind
    {
        Buffer,
        Framebuffer,
        Program,
        Renderbuffer,
        Texture,
        VertexArray
    };

    GlObject() = default;

    /// Makes a new one.
    explicit GlObject(Kind newKind);
    ~GlObject();
    GlObject(GlObject&& other) noexcept;
    GlObject& operator=(GlObject&& other) noexcept;

    unsigned Name() const { return name; }

    /// Whether it belongs to the window that is open now.
    bool IsValid() const { return name != 0 && window == openWindow; }

    /// A window with its own objects has opened; those of the one before are gone.
    static void BeginWindow() { ++openWindow; }

    /// Frees what was given up since the last time.
    static void Sweep();

private:
    static int openWindow;

    Kind kind = Kind::Buffer;
    unsigned name = 0;
    int window = 0;
};

} // namespace engine

/*
 * Shows a frame of an atlas stretched to a chosen size, to one camera or to all. The setters for
 * what the picture is made of store their value and call Touch(); PictureSize and MakePicture read
 * these values later. Draw only decides whether the camera of the list may see the border and
 * leaves the rest to SpritePlane.
 */
#include "engine/sprites/SpriteBorder.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"

namespace engine
{

void SpriteBorder::Describe(TypeBuilder<SpriteBorder>& type)
{
    type.Base<SpritePlane>()
        .Property("atlas", &SpriteBorder::Atlas, &SpriteBorder::SetAtlas)
        .Property("frame", &SpriteBorder::Frame, &SpriteBorder::SetFrame)
        .Property("colour", &SpriteBorder::Colour, &SpriteBorder::SetColour)
        .Property("width", &SpriteBorder::Width, &SpriteBorder::SetWidth)
        .Property("height", &SpriteBorder::Height, &SpriteBorder::SetHeight)
        .Property("renderCamera", &SpriteBorder::RenderCamera, &SpriteBorder::SetRenderCamera);
}

void SpriteBorder::SetAtlas(Ref<SpriteAtlas> newAtlas)
{
    atlas = newAtlas;
    Touch();
}

void SpriteBorder::SetFrame(std::string name)
{
    frame = std::move(name);
    Touch();
}

void SpriteBorder::SetColour(const engine::Colour& newColour)
{
    colour = newColour;
    Touch();
}

void SpriteBorder::SetWidth(float newWidth)
{
    width = newWidth;
    Touch();
}

void SpriteBorder::SetHeight(float newHeight)
{
    height = newHeight;
    Touch();
}

Ref<Camera> SpriteBorder::RenderCamera() const
{
    return renderCamera;
}

void SpriteBorder::SetRenderCamera(Ref<Camera> camera)
{
    // There is no Touch() here, because the picture does not depend on the camera; Draw compares
    // it anew each time.
    renderCamera = camera;
}

void SpriteBorder::Draw(DrawList& list)
{
    if (renderCamera == nullptr || renderCamera == &list.Camera())
    {
        SpritePlane::Draw(list);
    }
}

Vector2 SpriteBorder::PictureSize() const
{
    // A negative size stays in the property but counts as 0 here. MakePicture takes its size from
    // this method, so the two agree.
    return {std::max(width, 0.0f), std::max(height, 0.0f)};
}

SpriteShape SpriteBorder::MakePicture() const
{
    const Vector2 size = PictureSize();
    SpriteShape shape;
    // The frame itself is passed and not its Picture(), since slicing also needs the insets.
    shape.AddSliced({0.0f, 0.0f, size.x, size.y}, SpriteAtlas::FrameOf(atlas, frame), colour);
    return shape;
}

} // namespace engine

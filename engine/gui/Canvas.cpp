/*
 * Fits a canvas to the screen and places everything below it, once at creation and again in each
 * late frame. LayOut works out the canvas size, sets up the camera and the root rectangle from it,
 * and then walks down from parent to child. The walk also numbers the objects, and the numbers
 * become sorting orders, so the order in the hierarchy is the order of drawing.
 */
#include "engine/gui/Canvas.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/LayoutGroup.h"
#include "engine/gui/RectTransform.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

namespace
{

/// Canvas cameras draw after all others.
constexpr float firstDepth = 1000.0f;

/// How far in front of and behind the canvas things are seen, canvas units.
constexpr float viewDepth = 1000.0f;

} // namespace

void Canvas::Describe(TypeBuilder<Canvas>& type)
{
    type.Field("referenceSize", &Canvas::referenceSize)
        .Field("order", &Canvas::order)
        .Needs<RectTransform>()
        .Needs<Camera>();
}

bool Canvas::Shows(const Component& part, const Camera& camera)
{
    const Ref<Canvas> canvas = part.GetComponentInParent<Canvas>();
    return canvas != nullptr && &canvas->Object() == &camera.Object();
}

void Canvas::OnCreate()
{
    Camera& camera = *GetComponent<Camera>();
    camera.clearMode = ClearMode::DepthOnly;
    // The mask has just the bit of the canvas layer, which LayOutChildren gives to the objects it
    // visits.
    camera.layers = {1u << layer};
    camera.isOrthographic = true;
    camera.nearDistance = -viewDepth;
    camera.farDistance = viewDepth;
    LayOut();
}

void Canvas::OnEnable()
{
    GetComponent<Camera>()->SetEnabled(true);
}

void Canvas::OnDisable()
{
    if (const Ref<Camera> camera = GetComponent<Camera>())
    {
        camera->SetEnabled(false);
    }
}

void Canvas::LayOut()
{
    const Vector2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // The smaller ratio makes the reference size fit both ways. A screen of 1920 by 1200 gives
    // min(1.5, 1.67) = 1.5, so the canvas is 1280 by 800 and the camera's half height is 400.
    const float scale = std::min(screen.x / referenceSize.x, screen.y / referenceSize.y);
    if (scale <= 0.0f)
    {
        return; // a window without a size
    }
    size = screen / scale;
    Camera& camera = *GetComponent<Camera>();
    camera.orthographicSize = size.y * 0.5f;
    camera.depth = firstDepth + static_cast<float>(order);

    RectTransform& root = *GetComponent<RectTransform>();
    root.SetRoot(size);
    placedCount = 0;
    LayOutChildren(root);
}

// A parent's rectangle must be final before its children are placed by it. Renderers on one object
// share a number, and those below it get higher ones.
void Canvas::LayOutChildren(RectTransform& parent)
{
    parent.Object().SetLayer(layer);
    ++placedCount;
    for (const Ref<Renderer>& renderer : parent.GetComponents<Renderer>())
    {
        renderer->sortingOrder = placedCount;
    }

    const Ref<LayoutGroup> group = parent.GetComponent<LayoutGroup>();
    const bool isArranged = group != nullptr && group->Enabled();
    if (isArranged)
    {
        group->Arrange();
    }
    for (engine::Transform* child : parent.Transform().Children())
    {
        const Ref<RectTransform> rect = child->GetComponent<RectTransform>();
        // Skips the whole branch, which keeps its old places and numbers.
        if (rect == nullptr || !child->Object().IsActive())
        {
            continue;
        }
        // An enabled group has already placed its children, and following the parent would undo
        // that.
        if (!isArranged || LayoutGroup::IsLeftAlone(*rect))
        {
            rect->Follow(parent.Rect());
        }
        LayOutChildren(*rect);
    }
}

} // namespace engine

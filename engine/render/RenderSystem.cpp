#include "engine/render/RenderSystem.h"

#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/render/Frustum.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

namespace
{

Camera* drawing = nullptr;

/// Calls all components beside a camera.
template <class Call>
void TellNeighbours(Camera& camera, Call call)
{
    camera.Object().ForEachComponent([&](Component& component) {
        if (component.IsActiveAndEnabled())
        {
            World::Guard(component, [&] { (component.*call)(camera); });
        }
    });
}

} // namespace

Ref<Camera> Camera::Current()
{
    return drawing;
}

RenderSystem::RenderSystem() = default;

RenderSystem::RenderSystem(std::shared_ptr<GraphicsDevice> newDevice) : device(std::move(newDevice))
{
}

RenderSystem::~RenderSystem() = default;

void RenderSystem::Draw()
{
    statistics = {};
    for (Renderer* renderer : Renderer::All())
    {
        renderer->isSeen = false;
    }
    for (const Ref<Camera>& camera : Camera::AllEnabled())
    {
        if (camera != nullptr && camera->IsActiveAndEnabled())
        {
            Draw(*camera);
        }
    }
    // A copy: whoever is told may create or destroy renderers.
    std::vector<Ref<Renderer>> changed;
    for (Renderer* renderer : Renderer::All())
    {
        statistics.visibleRenderers += renderer->isSeen ? 1 : 0;
        if (renderer->isSeen != renderer->isVisible)
        {
            changed.emplace_back(renderer);
        }
    }
    for (const Ref<Renderer>& renderer : changed)
    {
        if (renderer != nullptr)
        {
            renderer->SetVisible(renderer->isSeen);
        }
    }
}

void RenderSystem::Draw(Camera& camera)
{
    Camera* const outer = drawing;
    drawing = &camera;
    TellNeighbours(camera, &Component::OnBeforeCamera);

    const Frustum frustum(camera.ProjectionMatrix() * camera.ViewMatrix());
    DrawList list(camera);
    for (Renderer* renderer : Renderer::All())
    {
        if (!renderer->IsActiveAndEnabled() || !camera.layers.Contains(renderer->Object().Layer()))
        {
            continue;
        }
        const Bounds bounds = renderer->Bounds();
        if (!bounds.IsEmpty() && frustum.Sees(bounds))
        {
            renderer->isSeen = true;
            if (device != nullptr)
            {
                renderer->Draw(list);
            }
        }
    }
    if (device != nullptr)
    {
        device->Draw(camera, list, statistics);
    }

    TellNeighbours(camera, &Component::OnAfterCamera);
    drawing = outer;
}

void RenderSystem::Draw(const OverlayDrawing& overlay)
{
    if (device != nullptr)
    {
        device->Draw(overlay, statistics);
    }
}

} // namespace engine

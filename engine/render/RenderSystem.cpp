/*
 * Draws the enabled cameras once a frame and keeps track of which renderers they could see. For
 * each camera a Sight is made from its frustum and layers; with a graphics device, a View is then
 * filled with visible renderers, lights and shadow casters and handed over. The sights of a
 * finished frame are kept, so that Saw can answer and renderers can be told about changes, even
 * without a device. AddWhatIsSeen has to run before AddLights, which looks at the items found.
 */
#include "engine/render/RenderSystem.h"

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/QualitySettings.h"
#include "engine/render/Renderer.h"
#include "engine/render/Shadow.h"
#include "engine/render/View.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

// The camera that is drawing now; null outside of RenderSystem::Draw(Camera&).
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

/// Does something with all renderers that can be seen in a sight.
template <class Visitor>
void ForEachSeen(const Sight& sight, Visitor visitor)
{
    // By index: drawing may create renderers, whose turn comes in the next frame.
    for (std::size_t index = 0; index < Renderer::All().size(); ++index)
    {
        Renderer& renderer = *Renderer::All()[index];
        if (const Bounds bounds = sight.BoundsIfSeen(renderer); !bounds.IsEmpty())
        {
            visitor(renderer, bounds);
        }
    }
}

/// Things that look smaller than this are left out; below the other sizes ever simpler meshes will
/// do. Pixels at a detail bias of 1.
constexpr float smallestSeen = 2.0f;
// Both limits are tested separately and added up: 50 pixels is below the first alone and gives 1,
// 25 is below both and gives 2.
constexpr float simplerBelow = 64.0f;
constexpr float simplestBelow = 28.0f;

/// How large a pixel is at a distance of 1 m, for a detail bias of 1; 0 for cameras without depth.
float PixelSize(const Camera& camera)
{
    // With 0 any size passes the tests in AddWhatIsSeen, so nothing is left out or simplified.
    if (camera.isOrthographic)
    {
        return 0.0f;
    }
    // At 1 m a perspective camera sees a height of 2 / At(1, 1). With At(1, 1) = 1 and 1000
    // pixels, one pixel is 0.002 m; a detail bias of 2 makes that 0.001, so things count as twice
    // as large. The absolute value allows for a projection that is upside down, and the lower
    // limit of 0.01 prevents a division by zero.
    const float pixel = 2.0f / (camera.ProjectionMatrix().At(1, 1) * camera.PixelRect().height);
    return std::abs(pixel) / std::max(QualitySettings::Current().detailBias, 0.01f);
}

// Without a material or a shader an item counts as lit, so that lights are rather gathered than
// forgotten.
bool IsLit(const DrawList::Item& item)
{
    return item.material == nullptr || item.material->Shader() == nullptr ||
           item.material->Shader()->lighting != Lighting::Unlit;
}

/// A box together with the shadow that it throws.
Bounds WithShadow(const Bounds& bounds, const Vector3& direction)
{
    constexpr float longestShadow = 40.0f; ///< m
    Bounds both = bounds;
    // For light straight down and a box centred 50 m up, the second box is centred at 10 m, and
    // the result spans both.
    both.Encapsulate(Bounds{bounds.centre + direction * longestShadow, bounds.size});
    return both;
}

/// Finds the lights that matter to what a camera sees, and what throws a shadow into it.
void AddLights(View& view, const Sight& sight)
{
    const std::vector<DrawList::Item>& items = view.shown.Items();
    // An empty list has no lit items either. The sky still needs the sun, even when nothing else
    // is shown.
    if (std::none_of(items.begin(), items.end(), &IsLit) && view.camera.clearMode != ClearMode::Sky)
    {
        return;
    }
    const Vector3 eye = view.camera.Transform().Position();
    const Light* sun = nullptr;
    for (const Ref<Light>& light : FindAll<Light>())
    {
        if (!light->Enabled())
        {
            continue;
        }
        if (light->kind == LightKind::Point)
        {
            view.pointLights.push_back(
                {light->Transform().Position(), light->colour * light->intensity, light->range});
        }
        else if (sun == nullptr)
        {
            // The first enabled light that is not a point light becomes the sun; further ones are
            // ignored.
            sun = light.Get();
        }
    }
    // Sorted by the distance to the edge of a light's reach, not to its centre: range 20 at 25 m
    // gives 5 and comes before range 2 at 10 m, which gives 8. Inside the reach the value is
    // negative.
    std::sort(view.pointLights.begin(), view.pointLights.end(),
              [eye](const auto& a, const auto& b) {
                  return Distance(a.position, eye) - a.range < Distance(b.position, eye) - b.range;
              });
    // The minimum matters: resizing to the limit alone would fill a short list up with blank
    // lights.
    view.pointLights.resize(std::min(view.pointLights.size(), View::mostPointLights));
    if (sun == nullptr)
    {
        return;
    }

    const Vector3 direction = sun->Transform().Forward();
    view.sun = View::Sun{direction, sun->colour * sun->intensity, 0.0f};
    const QualitySettings::Level& quality = QualitySettings::Current();
    const bool needsShadow = !view.camera.isOrthographic && !items.empty(); // maps do without
    if (sun->castsShadow && quality.shadowDistance > 0.0f && needsShadow)
    {
        view.sun->shadowStrength = sun->shadowStrength;
        constexpr float nearPart = 0.3f;
        // Two maps, one for the near part and one for the whole distance: a shadowDistance of 100
        // m gives 30 m and 100 m.
        for (const float part : {nearPart, 1.0f})
        {
            View::ShadowMap& map = view.shadowMaps.emplace_back(
                View::ShadowMap{FitShadow(view.camera, direction, quality.shadowDistance * part,
                                          quality.shadowMapSize),
                                DrawList(view.camera)});
            const Sight fromSun{Frustum(map.fromWorld), sight.layers};
            ForEachSeen(fromSun, [&](Renderer& renderer, const Bounds& bounds) {
                // A caster may stand outside the picture while its shadow falls into it, so the
                // lengthened box is tested against the camera's frustum.
                if (renderer.castsShadow && sight.frustum.Sees(WithShadow(bounds, direction)))
                {
                    // Shadows make do with simpler meshes than the picture: step 1 in the near
                    // map, step 2 in the far one.
                    map.casters.Add(renderer, bounds, part < 1.0f ? 1 : 2);
                }
            });
        }
    }
}

} // namespace

// The box is worked out after the switches and layers have been checked. Things hidden behind
// others still count as seen.
Bounds Sight::BoundsIfSeen(const Renderer& renderer) const
{
    if (renderer.IsActiveAndEnabled() && layers.Contains(renderer.Object().Layer()))
    {
        const Bounds bounds = renderer.Bounds();
        if (!bounds.IsEmpty() && frustum.Sees(bounds))
        {
            return bounds;
        }
    }
    return {};
}

Ref<Camera> Camera::Current()
{
    return drawing;
}

RenderSystem::RenderSystem() = default;

RenderSystem::RenderSystem(std::shared_ptr<GraphicsDevice> newDevice) : device(std::move(newDevice))
{
}

RenderSystem::~RenderSystem() = default;

GraphicsDevice* RenderSystem::CurrentDevice()
{
    const RenderSystem* system =
        World::Exists() ? World::Current().FindSystem<RenderSystem>() : nullptr;
    return system != nullptr ? system->device.get() : nullptr;
}

void RenderSystem::Draw()
{
    statistics = {};
    sights.clear();
    for (const Ref<Camera>& camera : Camera::AllEnabled())
    {
        // The calls around an earlier camera may have destroyed this one or switched it off.
        if (camera != nullptr && camera->IsActiveAndEnabled())
        {
            Draw(*camera);
        }
    }
    // Replaced after the last camera, so that Saw gives answers from one whole frame while the
    // next is being drawn.
    lastSights = sights;

    // Only those are looked for of whom somebody wants to know.
    std::vector<Ref<Renderer>> watched;
    World::Current().TellAll(Hook::Sight, [&watched](Component& component) {
        const std::vector<Ref<Renderer>> own = component.GetComponents<Renderer>();
        watched.insert(watched.end(), own.begin(), own.end());
    });
    // Telling starts after the collecting is done, as the components told may destroy renderers;
    // hence the null check. A renderer listed twice is told once, since TellVisible ignores what
    // is not news.
    for (const Ref<Renderer>& renderer : watched)
    {
        if (renderer != nullptr)
        {
            renderer->TellVisible(Saw(*renderer));
        }
    }
}

bool RenderSystem::Saw(const Renderer& renderer) const
{
    return std::any_of(lastSights.begin(), lastSights.end(), [&renderer](const Sight& sight) {
        return !sight.BoundsIfSeen(renderer).IsEmpty();
    });
}

void RenderSystem::Draw(Camera& camera)
{
    // OnBeforeCamera and OnAfterCamera may draw another camera, so the outer one is remembered and
    // put back.
    Camera* const outer = drawing;
    drawing = &camera;
    TellNeighbours(camera, &Component::OnBeforeCamera);

    // The matrices are read after OnBeforeCamera, so a component can still move the camera for
    // this picture.
    const Sight sight{Frustum(camera.ProjectionMatrix() * camera.ViewMatrix()), camera.layers};
    sights.push_back(sight);
    if (device != nullptr)
    {
        View view(camera);
        AddWhatIsSeen(view, sight);
        AddLights(view, sight);
        device->Draw(view, statistics);
    }

    TellNeighbours(camera, &Component::OnAfterCamera);
    drawing = outer;
}

void RenderSystem::AddWhatIsSeen(View& view, const Sight& sight)
{
    const float pixel = PixelSize(view.camera);
    const Vector3 eye = view.camera.Transform().Position();
    ForEachSeen(sight, [&](Renderer& renderer, const Bounds& bounds) {
        // Counts a renderer once a frame, however many cameras see it.
        if (std::exchange(renderer.lastDrawn, Time::FrameCount()) != Time::FrameCount())
        {
            ++statistics.visibleRenderers;
        }
        const float size = bounds.size.Length();
        const float seenPixel = pixel * Distance(bounds.centre, eye);
        // With a pixel of 0.002 m at 1 m, a thing of 1 m covers 50 pixels at 10 m and is drawn at
        // step 1, 25 pixels at 20 m at step 2, and is left out beyond 250 m.
        if (size >= smallestSeen * seenPixel)
        {
            view.shown.Add(renderer, bounds,
                           (size < simplerBelow * seenPixel ? 1 : 0) +
                               (size < simplestBelow * seenPixel ? 1 : 0));
        }
    });
}

// Adds to the statistics of the frame, which Draw() resets at its start.
void RenderSystem::Draw(const OverlayDrawing& overlay)
{
    if (device != nullptr)
    {
        device->Draw(overlay, statistics);
    }
}

} // namespace engine

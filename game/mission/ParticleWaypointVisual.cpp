/*
 * Shows a waypoint with meshes whose size, colour and transparency can be set. OnCreate measures
 * the meshes and gives the renderers materials of their own; the other methods build on both
 * results. Sizes are turned into scales by way of startingBounds, and colours are written to the
 * materials in defaultColors, which also holds the colour each started with.
 */
#include "game/mission/ParticleWaypointVisual.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Transform.h"
#include "game/common/Util.h"

#include <map>

using engine::Colour;
using engine::Material;
using engine::Vector3;
using VorurazIvoz::Util;

void ParticleWaypointVisual::Describe(engine::TypeBuilder<ParticleWaypointVisual>& type)
{
    type.Field("renderers", &ParticleWaypointVisual::renderers)
        .Field("defaultColor", &ParticleWaypointVisual::defaultColor)
        .Field("allowColorChanges", &ParticleWaypointVisual::allowColorChanges)
        .Field("overrideDefaultMaterialColor",
               &ParticleWaypointVisual::overrideDefaultMaterialColor)
        .Field("materialColorPorperty", &ParticleWaypointVisual::materialColorPorperty);
}

void ParticleWaypointVisual::OnCreate()
{
    // The scale must be 1 before measuring, since Size() multiplies the bounds by the scale and
    // ScaleFor() divides by them. Any other scale would be counted twice.
    Transform().SetLocalScale(Vector3::One());
    startingBounds = MeasureMeshes();
    InitMaterials();
}

engine::Bounds ParticleWaypointVisual::MeasureMeshes() const
{
    return Util::CalculateObjectBounds(Object());
}

void ParticleWaypointVisual::InitMaterials()
{
    defaultColors.clear();
    // Renderers that shared a material go on sharing its copy. With materials A, A and B there are
    // two copies and two entries in defaultColors, so a change of colour is written once for each
    // copy.
    std::map<Material*, engine::Ref<Material>> ownMaterials; // by the one that others use as well
    for (const engine::Ref<engine::Renderer>& renderer : renderers)
    {
        Material* shared = renderer != nullptr ? renderer->SharedMaterial().Get() : nullptr;
        if (shared == nullptr)
        {
            continue;
        }
        // The lookup inserts a null entry for a material met for the first time; the code below
        // fills it through this reference.
        engine::Ref<Material>& own = ownMaterials[shared];
        if (own != nullptr)
        {
            renderer->SetSharedMaterial(own);
            continue;
        }
        own = &renderer->OwnMaterial();
        // The override is only noted here; the material itself takes that colour at the next
        // SetVisibility.
        defaultColors.emplace_back(
            own, overrideDefaultMaterialColor ? defaultColor : own->Colour(materialColorPorperty));
    }
    if (defaultColor == Colour::Clear() && !defaultColors.empty())
    {
        defaultColor = defaultColors.front().second;
        color = defaultColor;
    }
}

Vector3 ParticleWaypointVisual::Size() const
{
    return startingBounds.size.Scaled(Transform().LocalScale());
}

void ParticleWaypointVisual::SetSize(const Vector3& size)
{
    Transform().SetLocalScale(ScaleFor(size));
}

Vector3 ParticleWaypointVisual::ScaleFor(const Vector3& size) const
{
    // A flat marker stays as it is along the axis that it has no size on.
    const auto stretch = [](float wanted, float own) { return own != 0.0f ? wanted / own : 1.0f; };
    const Vector3& own = startingBounds.size;
    return {stretch(size.x, own.x), stretch(size.y, own.y), stretch(size.z, own.z)};
}

Vector3 ParticleWaypointVisual::Position() const
{
    return Transform().Position();
}

void ParticleWaypointVisual::SetPosition(const Vector3& position)
{
    constexpr float lift = 0.05f; // m
    Transform().SetPosition(position + Vector3::Up() * lift);
}

void ParticleWaypointVisual::SetVisibility(float newVisibility)
{
    // The factor applies to the noted alpha, not to the present one, so repeated calls don't add
    // up: 0.8 at visibility 0.5 gives 0.4 each time.
    visibility = engine::Clamp01(newVisibility);
    for (const auto& [material, own] : defaultColors)
    {
        material->SetColour(materialColorPorperty, {own.r, own.g, own.b, own.a * visibility});
    }
}

bool ParticleWaypointVisual::IsShown() const
{
    return Object().IsActiveInHierarchy();
}

void ParticleWaypointVisual::SetShown(bool shown)
{
    Object().SetActive(shown);
}

void ParticleWaypointVisual::SetColor(const Colour& newColor)
{
    // Kept even if the materials may not change, so that Color() returns what was last asked for.
    color = newColor;
    if (!allowColorChanges)
    {
        return;
    }
    for (const auto& [material, own] : defaultColors)
    {
        // The alpha still comes from the material's own colour and the visibility, so a new colour
        // doesn't undo a fade; the alpha of newColor isn't used.
        material->SetColour(materialColorPorperty, {color.r, color.g, color.b, own.a * visibility});
    }
}

/*
 * Fades a mesh between clear and dark by setting its corner colours frame by frame. EnableDimm and
 * DisableDimm set the flag at once and start a Fade routine, which follows the real clock and
 * raises an event when done. The mesh is drawn only while it fades or if it ends up visible.
 */
#include "game/ui/dimmers/Dimmer.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

using engine::Colour;

void Dimmer::Describe(engine::TypeBuilder<Dimmer>& type)
{
    type.Field("animationTime", &Dimmer::animationTime)
        .Field("colorsDimm", &Dimmer::colorsDimm)
        .Field("colorsTransparent", &Dimmer::colorsTransparent);
}

void Dimmer::OnCreate()
{
    mesh = &GetComponent<engine::MeshFilter>()->OwnMesh();
    renderer = GetComponent<engine::Renderer>();
    // Fade indexes both lists by corner; a single colour on a mesh of 4 corners becomes 4 equal
    // ones.
    for (std::vector<Colour>* colours : {&colorsDimm, &colorsTransparent})
    {
        const Colour last = colours->empty() ? Colour{} : colours->back();
        colours->resize(static_cast<std::size_t>(mesh->VertexCount()), last);
    }
    mesh->SetColours(colorsTransparent);
    renderer->SetEnabled(false);
}

void Dimmer::EnableDimm()
{
    isEnabled = true;
    FadeTo(colorsDimm);
}

void Dimmer::DisableDimm()
{
    isEnabled = false;
    FadeTo(colorsTransparent);
}

void Dimmer::FadeTo(const std::vector<Colour>& colours)
{
    // Two fades at once would overwrite each other's colours; the new one starts from those now
    // shown.
    StopRoutine(fade);
    fade = StartRoutine(Fade(colours));
}

engine::Routine Dimmer::Fade(std::vector<Colour> colours)
{
    const std::vector<Colour> first = mesh->Colours();
    renderer->SetEnabled(true);
    const double start = engine::Time::Real();
    co_await engine::EndOfFrame();
    for (float elapsed = 0.0f; elapsed < animationTime;
         elapsed = static_cast<float>(engine::Time::Real() - start))
    {
        std::vector<Colour> shown = first;
        for (std::size_t corner = 0; corner < shown.size(); ++corner)
        {
            shown[corner].a =
                engine::Lerp(first[corner].a, colours[corner].a, elapsed / animationTime);
        }
        mesh->SetColours(std::move(shown));
        co_await engine::NextFrame();
    }
    // Has to read colours before the next line moves them away.
    renderer->SetEnabled(!colours.empty() && colours.front().a > 0.0f);
    mesh->SetColours(std::move(colours));
    isEnabled ? DimmerEnabled(*this) : DimmerDisabled(*this);
}

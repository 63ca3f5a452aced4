/*
 * Tints a mesh to suit the open window by giving its vertices one colour and fading between
 * colours. The menu manager's open and close events lead through Find to FadeTo, which replaces a
 * running Fade with a new one. Fade and OnCreate both paint through Show, which records the colour
 * in shown, the starting point of the next fade. The renderer is switched off whenever the colour
 * at rest is fully transparent.
 */
#include "game/ui/dimmers/VoskDimmer.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"

#include <algorithm>

using engine::Colour;

void VoskDimmer::DimHelperClass::Describe(engine::TypeBuilder<DimHelperClass>& type)
{
    type.Field("menuName", &DimHelperClass::menuName)
        .Field("dimColor", &DimHelperClass::dimColor)
        .Field("goToDefaultOnMenuClose", &DimHelperClass::goToDefaultOnMenuClose);
}

void VoskDimmer::Describe(engine::TypeBuilder<VoskDimmer>& type)
{
    type.Field("defaultColor", &VoskDimmer::defaultColor)
        .Field("menus", &VoskDimmer::menus)
        .Field("animationTime", &VoskDimmer::animationTime);
}

void VoskDimmer::OnCreate()
{
    mesh = &GetComponent<engine::MeshFilter>()->OwnMesh();
    renderer = GetComponent<engine::Renderer>();
    Show(defaultColor);
    renderer->SetEnabled(defaultColor.a > 0.0f);
}

void VoskDimmer::OnFirstFrame()
{
    MenuManager::Instance().MenuOpen.Add(this, &VoskDimmer::HandleMenuOpen);
    MenuManager::Instance().MenuClose.Add(this, &VoskDimmer::HandleMenuClose);
}

// Gives the first entry with the window's name, so a later duplicate has no effect, or null for a
// window without an entry. The pointer leads into menus and is good only until that vector
// changes.
const VoskDimmer::DimHelperClass* VoskDimmer::Find(const MenuWindow& menu) const
{
    const auto found = std::ranges::find(menus, menu.Name(), &DimHelperClass::menuName);
    return found != menus.end() ? &*found : nullptr;
}

void VoskDimmer::HandleMenuOpen(MenuWindow& menu)
{
    if (const DimHelperClass* entry = Find(menu))
    {
        FadeTo(entry->dimColor);
    }
}

void VoskDimmer::HandleMenuClose(MenuWindow& menu)
{
    const DimHelperClass* entry = Find(menu);
    if (entry != nullptr && entry->goToDefaultOnMenuClose)
    {
        FadeTo(defaultColor);
    }
}

// The old fade has to stop first, or two routines would paint the mesh in turn. The new one sets
// out from shown, so a fade cut off halfway goes on without a jump.
void VoskDimmer::FadeTo(const Colour& colour)
{
    StopRoutine(fade);
    fade = StartRoutine(Fade(colour));
}

void VoskDimmer::Show(const Colour& colour)
{
    shown = colour;
    mesh->SetColours(std::vector<Colour>(static_cast<std::size_t>(mesh->VertexCount()), colour));
}

// The colour is taken by value because the routine lives on across frames, after the caller's
// reference may have gone.
engine::Routine VoskDimmer::Fade(Colour colour)
{
    const Colour first = shown;
    // Switched on before the first step, since a fade from transparent starts with the renderer
    // off.
    renderer->SetEnabled(true);
    const double start = engine::Time::Real();
    for (float elapsed = 0.0f; elapsed < animationTime;
         elapsed = static_cast<float>(engine::Time::Real() - start))
    {
        Show(Lerp(first, colour, elapsed / animationTime));
        co_await engine::NextFrame();
    }
    // The loop ends before the share reaches 1, so the exact colour is set here. With an
    // animationTime of 0 the loop is skipped and the colour changes at once.
    Show(colour);
    renderer->SetEnabled(colour.a > 0.0f);
}

/*
 * Keeps the flags for selection and press that events set, and leaves it to ShowState, run by
 * OnCreate and then by OnFrame, to turn them into the graphic's colour, so a change shows at its
 * next call.
 */
#include "engine/gui/Selectable.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasGraphic.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

void Selectable::Describe(TypeBuilder<Selectable>& type)
{
    type.Implements<PointerHandler>()
        .Field("isInteractable", &Selectable::isInteractable)
        .Field("graphic", &Selectable::graphic)
        .Field("normalColour", &Selectable::normalColour)
        .Field("selectedColour", &Selectable::selectedColour)
        .Field("pressedColour", &Selectable::pressedColour)
        .Field("disabledColour", &Selectable::disabledColour);
}

void Selectable::OnCreate()
{
    if (graphic == nullptr)
    {
        graphic = GetComponent<CanvasGraphic>();
    }
    ShowState();
}

void Selectable::OnSelect(const CanvasEvent& /*event*/)
{
    isSelected = true;
}

void Selectable::OnDeselect(const CanvasEvent& /*event*/)
{
    isSelected = false;
}

void Selectable::OnPointerDown(const CanvasEvent& /*event*/)
{
    isPressed = true;
}

void Selectable::OnPointerUp(const CanvasEvent& /*event*/)
{
    isPressed = false;
}

void Selectable::ShowState()
{
    if (graphic != nullptr)
    {
        // The first condition that holds wins: with isInteractable false, an object that is
        // pressed and selected still gets disabledColour.
        const Colour& colour = !isInteractable ? disabledColour
                               : isPressed     ? pressedColour
                               : isSelected    ? selectedColour
                                               : normalColour;
        // ShowState runs again in OnFrame, so SetColour is kept for a real difference.
        if (!(graphic->Colour() == colour))
        {
            graphic->SetColour(colour);
        }
    }
}

} // namespace engine

/*
 * Enters the GUI's value types and components into the given registry, each under "Engine".
 */
#include "engine/gui/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "engine/gui/Canvas.h"
#include "engine/gui/CanvasControls.h"
#include "engine/gui/CanvasImage.h"
#include "engine/gui/CanvasMesh.h"
#include "engine/gui/CanvasText.h"
#include "engine/gui/EventSystem.h"
#include "engine/gui/LayoutGroup.h"
#include "engine/gui/ScrollView.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

void RegisterGuiTypes(TypeRegistry& types)
{
    types.Add<FillOrigin>("Engine");
    // Stands ahead of LayoutGroup, which has a field of this type.
    types.Add<LayoutDirection>("Engine");
    types.Add<SceneCall>("Engine");
    // LayoutGroup and ScrollView state a need for this one and come after it; a new component of
    // the GUI has to be added to this list too.
    types.Add<RectTransform>("Engine");
    types.Add<Canvas>("Engine");
    types.Add<CanvasImage>("Engine");
    types.Add<CanvasPicture>("Engine");
    types.Add<CanvasText>("Engine");
    types.Add<CanvasMesh>("Engine");
    types.Add<LayoutElement>("Engine");
    types.Add<LayoutGroup>("Engine");
    types.Add<CanvasButton>("Engine");
    types.Add<Slider>("Engine");
    types.Add<ScrollView>("Engine");
    types.Add<EventSystem>("Engine");
}

} // namespace engine

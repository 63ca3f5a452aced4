/*
 * Moves an element between a shown and a hidden place. OnCreate works out both places, then the
 * component stays disabled until Slide notes the start time and enables it. From then on OnFrame
 * steps towards the chosen place and disables the component on arrival, so an element at rest
 * costs no frame work.
 */
#include "game/ui/tween/GuiTranslateObject.h"

#include "engine/core/Maths.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

using engine::Vector3;

void GuiTranslateObject::Describe(engine::TypeBuilder<GuiTranslateObject>& type)
{
    type.Field("useLocalPos", &GuiTranslateObject::useLocalPos)
        .Field("speed", &GuiTranslateObject::speed)
        .Field("hideOrDeltaPos", &GuiTranslateObject::hideOrDeltaPos)
        .Field("delta", &GuiTranslateObject::delta)
        .Field("hideAtAwake", &GuiTranslateObject::hideAtAwake)
        .Field("showAnimAtAwake", &GuiTranslateObject::showAnimAtAwake)
        .Field("disableObjectAfterHide", &GuiTranslateObject::disableObjectAfterHide)
        .Field("is3D", &GuiTranslateObject::is3D);
}

Vector3 GuiTranslateObject::Place() const
{
    return useLocalPos ? Transform().LocalPosition() : Transform().Position();
}

void GuiTranslateObject::SetPlace(const Vector3& place)
{
    useLocalPos ? Transform().SetLocalPosition(place) : Transform().SetPosition(place);
}

void GuiTranslateObject::OnCreate()
{
    showPos = Place();
    // The shown place must be read before the element is moved to the hidden one. With delta set,
    // a place of (100, 0, 5) and an offset of (0, -200, 9) give (100, -200, 14), and the depth
    // then goes back to 5 unless is3D is set.
    hidePos = delta ? showPos + hideOrDeltaPos : hideOrDeltaPos;
    if (!is3D)
    {
        hidePos.z = showPos.z;
    }
    if (hideAtAwake || showAnimAtAwake)
    {
        SetPlace(hidePos);
    }
    // Comes before Show, which enables the component again.
    SetEnabled(false);
    if (showAnimAtAwake)
    {
        Show();
    }
}

void GuiTranslateObject::Slide(bool in)
{
    startTime = engine::Time::Real();
    show = in;
    SetEnabled(true);
}

void GuiTranslateObject::OnFrame()
{
    constexpr float arrived = 0.03f;
    const Vector3& target = show ? showPos : hidePos;
    const float passed = static_cast<float>(engine::Time::Real() - startTime);
    // Starts from the present place, not from the far end, so a slide that is turned round midway
    // goes on without a jump.
    SetPlace(engine::Lerp(Place(), target, engine::Time::ShareAt60(passed * speed)));
    if (Distance(Place(), target) >= arrived)
    {
        return;
    }
    SetPlace(target);
    SetEnabled(false);
    if (!show && disableObjectAfterHide)
    {
        Object().SetActive(false);
    }
}

void GuiTranslateObject::TranslateObject(const Vector3& offset)
{
    showPos += offset;
    hidePos += offset;
    Transform().Translate(offset);
}

void GuiTranslateObject::FixShowPos()
{
    SetPlace(showPos);
    SetEnabled(false);
}

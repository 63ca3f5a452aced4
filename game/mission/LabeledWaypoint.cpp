/*
 * Puts a numbered text on a waypoint and fades it along with the waypoint. The message is loaded
 * and saved with the element's parameters, and it has to be loaded before OnFirstFrame, which
 * writes the text a single time. Each override calls the base first and then adds its own part.
 */
#include "game/mission/LabeledWaypoint.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"

void Describe(engine::TypeBuilder<LabeledWaypoint::Message>& type)
{
    using Message = LabeledWaypoint::Message;
    type.Name("LabeledWaypoint+Message")
        .Value("Message1", Message::Message1)
        .Value("Message2", Message::Message2)
        .Value("Message3", Message::Message3);
}

void LabeledWaypoint::Describe(engine::TypeBuilder<LabeledWaypoint>& type)
{
    type.Base<Waypoint>()
        .Field("message", &LabeledWaypoint::message)
        .Field("font", &LabeledWaypoint::font);
}

void LabeledWaypoint::ElementParametersLoaded()
{
    Waypoint::ElementParametersLoaded();
    // The key has to be the same as in ElementParametersSaving, or a saved message isn't found
    // again.
    message = Parameter<Message>("message");
}

void LabeledWaypoint::ElementParametersSaving()
{
    Waypoint::ElementParametersSaving();
    elementParameters->Set("message", message);
}

void LabeledWaypoint::OnFirstFrame()
{
    Waypoint::OnFirstFrame();
    font->SetText("Msg " + std::to_string(static_cast<int>(message) + 1));

    // The letters keep their size, however large the waypoint is.
    const engine::Vector3 scale = Transform().LocalScale();
    // Undoes the waypoint's scale: at 4 the letters get 0.25. No axis may have a scale of zero.
    font->Transform().SetLocalScale({1.0f / scale.x, 1.0f / scale.y, 1.0f / scale.z});
}

void LabeledWaypoint::SetActive(float visibility)
{
    Waypoint::SetActive(visibility);
    engine::Colour top = font->TopColour();
    engine::Colour bottom = font->BottomColour();
    // Only the alpha changes, so the gradient keeps its colours.
    top.a = visibility;
    bottom.a = visibility;
    font->SetTopColour(top);
    font->SetBottomColour(bottom);
    font->Object().SetActive(visibility != 0.0f);
}

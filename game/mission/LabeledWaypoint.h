/*
 * Declares a waypoint that carries one of three numbered messages.
 */
#pragma once

#include "game/mission/Waypoint.h"

namespace engine
{
class SpriteFont;
}

/// A waypoint with a short text on it.
class LabeledWaypoint final : public Waypoint
{
public:
    // Counts from 0, while the text shows one more: Message1 reads "Msg 1".
    enum class Message : std::int32_t
    {
        Message1 = 0,
        Message2 = 1,
        Message3 = 2
    };

    static void Describe(engine::TypeBuilder<LabeledWaypoint>& type);

    void SetActive(float visibility) override;

    void OnFirstFrame() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    Message message = Message::Message1;
    engine::Ref<engine::SpriteFont> font;
};
// Stands outside the class, since an enum can't have a member function.
void Describe(engine::TypeBuilder<LabeledWaypoint::Message>& type);

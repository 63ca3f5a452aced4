#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Vector.h"
#include "game/hud/MessageStyle.h"

#include <string>
#include <vector>

/// Shows one message at a time: it springs up, stays and folds away. Runs on while the game is
/// paused.
class MessageLabel final : public engine::Component
{
public:
    enum class Priority
    {
        Note,    ///< what was won or lost on the way
        Warning, ///< what is wrong
        Command  ///< what has to be done now, or how the drive goes on
    };

    /// A message on the screen.
    struct Message
    {
        engine::Vector3 position; ///< in the interface's space
        Priority priority = Priority::Note;
        std::string text;
        int index = -1; ///< of the label that shows it
    };

    static void Describe(engine::TypeBuilder<MessageLabel>& type);

    void ApplyStyle(const MessageStyle& style);

    /// @param duration how long the message stands still, s
    /// @param animationTime how long it takes to come, and to go, s
    void StartAnimation(float duration, float animationTime, Message newMessage);

    /// Takes the message away at once.
    void StopAnimation();

    engine::Event<const Message&> AnimationFinished; ///< the message has gone, or was taken away

private:
    engine::Routine DisplayMessage(float animationTime, float duration);
    void SetIconPlacement();
    void Hide();

    std::vector<engine::Ref<engine::SceneObject>> icons; ///< by the number of MessageIcon
    engine::Ref<engine::SceneObject> activeIcon;
    Message message;
};

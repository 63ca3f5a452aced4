/*
 * Shows messages on a fixed pool of labels that are used in turn. Every overload of DisplayMessage
 * ends in the one that takes a position and a priority; it decides whether the message may appear,
 * picks a label and records the message. The index of the label is also the id handed to the
 * caller. When a label reports its end, HandleMessageFinished drops the record, so messages lists
 * what is being shown.
 */
#include "game/hud/MessageDisplayManager.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameManager.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/placement/PlacementManager.h"

#include <algorithm>

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

void Describe(engine::TypeBuilder<MessageDisplayManager::TextDisplayMode>& type)
{
    using TextDisplayMode = MessageDisplayManager::TextDisplayMode;
    type.Value("Normal", TextDisplayMode::Normal)
        .Value("ForceUpper", TextDisplayMode::ForceUpper)
        .Value("ForceLower", TextDisplayMode::ForceLower);
}

void MessageDisplayManager::Describe(engine::TypeBuilder<MessageDisplayManager>& type)
{
    type.Field("textDisplayMode", &MessageDisplayManager::textDisplayMode)
        .Field("label", &MessageDisplayManager::label)
        .Field("messageElementPool", &MessageDisplayManager::messageElementPool)
        .Field("displayMessageDurationDefault",
               &MessageDisplayManager::displayMessageDurationDefault)
        .Field("messageTextAnimationTimeDefault",
               &MessageDisplayManager::messageTextAnimationTimeDefault);
}

engine::Ref<MessageDisplayManager> MessageDisplayManager::Instance()
{
    return SceneSingleton<MessageDisplayManager>::Find();
}

void MessageDisplayManager::OnFirstFrame()
{
    // The default position is taken from the camera, so the setup has to wait for it. Until then
    // there are no labels, and DisplayMessage returns noMessage.
    PlacementManager::Instance().WhenCameraIsThere(this, &MessageDisplayManager::Initialise);
}

void MessageDisplayManager::Initialise()
{
    defaultPosition = PlacementManager::Instance().Cam()->Transform().Position();
    // Only x and y come from the camera; the depth is that of this object. A camera at (0, 50,
    // -10) and an object at z = 5 give (0, 50, 5).
    defaultPosition.z = Transform().Position().z;

    for (int index = 0; index < messageElementPool; ++index)
    {
        labels.push_back(
            engine::Instantiate(label->Object(), &Transform()).GetComponent<MessageLabel>());
        // The copy is stopped before the handler is added, so this first stop is not reported as
        // the end of a message.
        labels.back()->StopAnimation();
        labels.back()->AnimationFinished.Add(this, &MessageDisplayManager::HandleMessageFinished);
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameFinished.Add(this, &MessageDisplayManager::StopAll);
        level->LevelLoaded.Add(this, &MessageDisplayManager::StopAll);
        // When the end begins only warnings go; other messages may stay until GameFinished stops
        // everything.
        level->EndGameAnimationStarted.Add(this, &MessageDisplayManager::StopWarnings);
    }
    if (const engine::Ref<CrashHandling> crashes = CrashHandling::Instance())
    {
        crashes->CrashHandlingStarted.Add(this, &MessageDisplayManager::StopWarnings);
    }
}

void MessageDisplayManager::StopAll()
{
    for (const engine::Ref<MessageLabel>& shown : labels)
    {
        shown->StopAnimation();
    }
}

void MessageDisplayManager::HandleMessageFinished(const Message& message)
{
    // A label carries one message at a time, so its index is enough to find the record.
    std::erase_if(messages, [&](const Message& other) { return other.index == message.index; });
}

void MessageDisplayManager::StopWarnings()
{
    // The loop runs over a copy, because stopping a label can lead to HandleMessageFinished, which
    // erases from messages and would upset the iteration.
    for (const Message& message : std::vector(messages))
    {
        if (message.priority == Priority::Warning)
        {
            StopMessageDisplay(message.index);
        }
    }
}

const MessageDisplayManager::Message* MessageDisplayManager::MessageAt(
    const Vector3& position) const
{
    // Places are compared for equality, so two messages compete only if they were given the same
    // position.
    const auto found = std::ranges::find(messages, position, &Message::position);
    // The pointer leads into messages and holds only until that vector changes.
    return found != messages.end() ? &*found : nullptr;
}

engine::Ref<MessageLabel> MessageDisplayManager::DefaultLabel() const
{
    // The record keeps the position that was asked for. GaugeColumn may therefore move the label
    // itself in each frame, and the message is still found here.
    const Message* message = MessageAt(defaultPosition);
    return message != nullptr ? labels[static_cast<std::size_t>(message->index)] : nullptr;
}

std::string MessageDisplayManager::ApplyDisplayMode(const std::string& text) const
{
    switch (textDisplayMode)
    {
    case TextDisplayMode::ForceUpper:
        return engine::ToUpper(text);
    case TextDisplayMode::ForceLower:
        return engine::ToLower(text);
    // Normal leaves the switch and returns the text unchanged.
    case TextDisplayMode::Normal:
        break;
    }
    return text;
}

int MessageDisplayManager::DisplayMessage(const std::string& text, const MessageStyle& style,
                                          const Vector3& position, float textAnimationTime,
                                          float duration, Priority priority)
{
    const Message* other = MessageAt(position);
    // A newcomer must have a higher priority than the message in its place; at equal priority the
    // earlier one stays. The test for empty labels also protects the remainder below from a
    // division by zero.
    if (labels.empty() || (other != nullptr && other->priority >= priority))
    {
        return noMessage;
    }
    if (other != nullptr)
    {
        // The pointer is not used after this call, since stopping may erase the record it leads
        // to.
        StopMessageDisplay(other->index);
    }
    // The labels take turns; one that is still in use gives up its message.
    const int index = labelIndex;
    // With three labels the turn goes 0, 1, 2 and then 0 again, whether or not the label is free.
    labelIndex = (labelIndex + 1) % static_cast<int>(labels.size());
    MessageLabel& next = *labels[static_cast<std::size_t>(index)];
    // Must come before the new record is added: the old message has the same index, and
    // HandleMessageFinished would erase both.
    next.StopAnimation();
    messages.push_back({position, priority, ApplyDisplayMode(text), index});
    next.ApplyStyle(style);
    next.StartAnimation(duration, textAnimationTime, messages.back());
    return index;
}

int MessageDisplayManager::DisplayMessage(const std::string& text, const MessageStyle& style,
                                          float textAnimationTime, float duration,
                                          Priority priority)
{
    return DisplayMessage(text, style, defaultPosition, textAnimationTime, duration, priority);
}

int MessageDisplayManager::DisplayMessage(const std::string& text, const MessageStyle& style,
                                          const Vector3& position)
{
    // The priority is left to its default argument, as in the overloads below, which add the
    // default style or position.
    return DisplayMessage(text, style, position, messageTextAnimationTimeDefault,
                          displayMessageDurationDefault);
}

int MessageDisplayManager::DisplayMessage(const std::string& text, const MessageStyle& style)
{
    return DisplayMessage(text, style, defaultPosition);
}

int MessageDisplayManager::DisplayMessage(const std::string& text, const Vector3& position)
{
    return DisplayMessage(text, MessageStyle::Default, position);
}

int MessageDisplayManager::DisplayMessage(const std::string& text, float textAnimationTime,
                                          float duration)
{
    return DisplayMessage(text, MessageStyle::Default, textAnimationTime, duration);
}

int MessageDisplayManager::Warn(const std::string& text, float textAnimationTime, float duration)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const bool isPlayed =
        level != nullptr && level->GameState() == VorurazIvoz::Gameplay::GameState::Playing;
    // Outside of play a warning is dropped, not kept for later, and the caller gets noMessage.
    return isPlayed ? DisplayMessage(text, MessageStyle::Warning, textAnimationTime, duration,
                                     Priority::Warning)
                    : noMessage;
}

void MessageDisplayManager::StopMessageDisplay(int messageId)
{
    // Ids out of range are ignored. An id names a label, so once that label has been given a newer
    // message, the same id stops the newer one.
    if (messageId >= 0 && messageId < static_cast<int>(labels.size()))
    {
        labels[static_cast<std::size_t>(messageId)]->StopAnimation();
    }
}

#pragma once

#include "game/hud/MessageLabel.h"

#include <cstdint>

/// Shows short messages over the driving view, each for its time. A place holds one at a time: the
/// most important.
class MessageDisplayManager final : public engine::Component
{
public:
    using Message = MessageLabel::Message;
    using Priority = MessageLabel::Priority;

    enum class TextDisplayMode : std::int32_t
    {
        Normal = 0,
        ForceUpper = 1,
        ForceLower = 2
    };

    static constexpr int noMessage = -1; ///< the number of none

    static void Describe(engine::TypeBuilder<MessageDisplayManager>& type);

    /// Null when the scene has none.
    static engine::Ref<MessageDisplayManager> Instance();

    /// Show a message, at the default position unless another one is given, and give the number by
    /// which it can be stopped: -1 when its place is taken by one that is as important, and nothing
    /// is shown.
    /// @param textAnimationTime how long it takes to come, and to go, s
    /// @param duration how long it stands still, s
    int DisplayMessage(const std::string& text, const MessageStyle& style,
                       const engine::Vector3& position, float textAnimationTime, float duration,
                       Priority priority = Priority::Note);
    int DisplayMessage(const std::string& text, const MessageStyle& style, float textAnimationTime,
                       float duration, Priority priority = Priority::Note);
    int DisplayMessage(const std::string& text, const MessageStyle& style,
                       const engine::Vector3& position);
    int DisplayMessage(const std::string& text, const MessageStyle& style = MessageStyle::Default);
    int DisplayMessage(const std::string& text, const engine::Vector3& position);
    int DisplayMessage(const std::string& text, float textAnimationTime, float duration);

    /// Warns the driver: only while the level is played, and until a crash is handled at the
    /// latest. Gives the message's number, as DisplayMessage does.
    int Warn(const std::string& text, float textAnimationTime = 0.25f, float duration = 2.5f);

    /// Takes what DisplayMessage gave; nothing happens for -1.
    void StopMessageDisplay(int messageId);

    void OnFirstFrame() override;

    /// The label of what is shown at the default position; null when nothing is.
    engine::Ref<MessageLabel> DefaultLabel() const;

    /// The middle of the interface camera's view. While one drives, a GaugeColumn moves what is
    /// shown there to where it hides nothing.
    engine::Vector3 defaultPosition;

private:
    void Initialise();
    void HandleMessageFinished(const Message& message);
    void StopAll();
    void StopWarnings();
    const Message* MessageAt(const engine::Vector3& position) const;
    std::string ApplyDisplayMode(const std::string& text) const;

    // Settings
    TextDisplayMode textDisplayMode = TextDisplayMode::Normal;
    engine::Ref<MessageLabel> label; ///< a template
    int messageElementPool = 10;     ///< number of labels
    float displayMessageDurationDefault = 0.5f;
    float messageTextAnimationTimeDefault = 0.25f;

    std::vector<engine::Ref<MessageLabel>> labels;
    int labelIndex = 0;            ///< the label that is next, used or not
    std::vector<Message> messages; ///< on the screen now
};
void Describe(engine::TypeBuilder<MessageDisplayManager::TextDisplayMode>& type);

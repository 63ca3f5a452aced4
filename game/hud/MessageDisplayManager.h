#pragma once

#include "game/hud/MessageLabel.h"

#include <cstdint>

/// Shows short messages over the driving view, each for its time. A place holds one at a time.
class MessageDisplayManager final : public engine::Component
{
public:
    using Message = MessageLabel::Message;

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

    /// Show a message, in the middle of the screen unless a position is given, and give the number
    /// by which it can be stopped: -1 when its place is taken and nothing is shown.
    /// @param textAnimationTime how long it takes to come, and to go, s
    /// @param duration how long it stands still, s
    int DisplayMessage(const std::string& text, const MessageStyle& style,
                       const engine::Vector3& position, float textAnimationTime, float duration);
    int DisplayMessage(const std::string& text, const MessageStyle& style, float textAnimationTime,
                       float duration);
    int DisplayMessage(const std::string& text, const MessageStyle& style,
                       const engine::Vector3& position);
    int DisplayMessage(const std::string& text, const MessageStyle& style = MessageStyle::Default);
    int DisplayMessage(const std::string& text, const engine::Vector3& position);
    int DisplayMessage(const std::string& text, float textAnimationTime, float duration);

    /// Warns the driver, above the vehicle: only while the level is played, and until a crash is
    /// handled at the latest.
    void Warn(const std::string& text, float textAnimationTime, float duration);

    /// Takes what DisplayMessage gave; nothing happens for -1.
    void StopMessageDisplay(int messageId);

    void OnFirstFrame() override;

    /// Where a message hides neither the vehicle nor the arrow that shows its way.
    engine::Vector3 AboveVehicle() const
    {
        return defaultPosition + engine::Vector3{0.0f, 50.0f, 0.0f};
    }

    /// Ends all that are shown.
    void StopAll();

    engine::Vector3 defaultPosition; ///< the middle of the interface camera's view

private:
    void Initialise();
    void HandleMessageFinished(const Message& message);
    void StopWarning() { StopMessageDisplay(warning); }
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
    int warning = noMessage;       ///< number of the warning that is shown
};
void Describe(engine::TypeBuilder<MessageDisplayManager::TextDisplayMode>& type);

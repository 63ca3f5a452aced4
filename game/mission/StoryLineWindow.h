#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/mission/StoryLevelElement.h"
#include "game/ui/TextUtils.h"

namespace engine
{
class Sprite;
}
class exSpriteFontLayout;
class ScenodeAnimation;

namespace VorurazIvoz::Story
{

/// The speech bubble of one speaker.
class StoryLineWindow final : public engine::Component
{
public:
    using LineData = StoryLevelElement::LineData;

    static void Describe(engine::TypeBuilder<StoryLineWindow>& type);

    void ShowWindow();
    void HideWindow();
    bool IsAnimating() const { return isAnimating; }

    /// The same at once, and without telling anybody.
    void Vanish();

    /// Shows the lines, one after another, each as long as it takes to read it.
    /// @return how long that is altogether, s
    float PlayMessage(std::shared_ptr<LineData> message);

    /// Writes a text as it is.
    void DisplayText(const std::string& text);

    /// Closes the box with the text.
    void HideMessage();

    /// Goes on to the next line.
    void SkipStep() { waitTime = 0.0f; }

    /// The picture of the speaker, as atlas and frame; empty: nobody is seen.
    void SetAvatar(const std::string& path);

    engine::Event<> WindowOpened;
    engine::Event<> WindowClosed;
    engine::Event<> DialogFinished; ///< all lines were shown

    void OnFirstFrame() override;

private:
    void Animate(bool open);
    void StopTalking();
    void HandleOpened(ScenodeAnimation& animation);
    void HandleClosed(ScenodeAnimation& animation);
    engine::Routine ShowLines(std::shared_ptr<LineData> message);

    /// How long it takes to read a line, s.
    static float TimeOf(const std::string& line);

    engine::Ref<engine::Sprite> avatar; ///< may be absent
    engine::Ref<exSpriteFontLayout> linesFont;
    TextDisplayMode textDisplayMode = TextDisplayMode::Default;
    engine::Ref<ScenodeAnimation> showAnimation; ///< opens the window; without it it is just there
    engine::Ref<ScenodeAnimation> linesBoxAnimation; ///< opens the box with the text

    bool isAnimating = false;
    float waitTime = 0.0f; ///< length of the present wait, s
    engine::RoutineHandle showing;
};

} // namespace VorurazIvoz::Story

#pragma once

#include "engine/core/Component.h"
#include "game/economy/VideoAdRequest.h"

class Button;
class MissionButton;

/// Opens a blocked mission for a video that is watched to its end. Where the chapter's vehicle is
/// missing, that is for sale.
class UnlockLevelBlocker final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<UnlockLevelBlocker>& type);

    void OnCreate() override;

    engine::Ref<Button> watchVideo;
    engine::Ref<MissionButton> missionButton;
    VideoAdRequest::VideoAdVariant videoAdVariant = VideoAdRequest::VideoAdVariant::UNLOCK_LEVEL;

private:
    void HandleButtonUp(Button& button);
    void HandleOutcome(VideoAdRequest::Outcome outcome);
};

/// Marks the label of the chosen mission, whose text is the scene's.
class SelectedMissionLabel final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SelectedMissionLabel>&) {}
};

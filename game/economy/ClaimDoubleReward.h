#pragma once

#include "engine/core/Component.h"
#include "game/economy/VideoAdRequest.h"

namespace engine
{
class BoxCollider;
class ParticleSystem;
} // namespace engine
class Button;
class Label;

/// Pays a level's coins twice for a video that is watched to its end, and leaves the end screen.
class ClaimDoubleReward final : public engine::Component
{
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    static void Describe(engine::TypeBuilder<ClaimDoubleReward>& type);

    /// The coins that wait to be claimed, once.
    int GetReward() const;
    void SetReward(int coins);

    /// Leaves the end screen for the menu, where the next level is selected; clips and controls can
    /// call it.
    void moneyPlayAnim();

    void OnFirstFrame() override;

    engine::Ref<Button> watchVideoConditionalButton;
    ObjectRef activeButton; ///< how the button looks while it can be pressed
    ObjectRef disabledButton;
    engine::Ref<engine::BoxCollider> boxCollider;
    engine::Ref<Label> rewardLabel;               ///< counts up; may be absent
    engine::Ref<engine::ParticleSystem> coinAnim; ///< may be absent
    ObjectRef claimButton;                        ///< has the ClaimRewardButton

private:
    void HandleLevelLoaded() { SetPressable(true); }

    /// What was claimed the usual way can't be doubled any more: the button goes.
    void HandleBalanceChanged(int balance);

    /// Whoever goes on by himself needs nobody to lead him.
    void HandleScreenLeft() { StopAllRoutines(); }
    void HandleSceneLeft(const std::string&) { StopAllRoutines(); }
    void HandleButtonUp(Button& button);
    void HandleOutcome(VideoAdRequest::Outcome outcome);
    void SetPressable(bool isPressable);
    engine::Routine GivePlayerReward(int reward);
};

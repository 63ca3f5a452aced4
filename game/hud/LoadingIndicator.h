#pragma once

#include "engine/core/Component.h"

#include <vector>

class ScenodeAnimation;

namespace VorurazIvoz::UI
{

/// Shows that something is being loaded while the level goes on.
class LoadingIndicator final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LoadingIndicator>& type);

    static engine::Ref<LoadingIndicator> Instance();

    /// Do nothing where the scene has no indicator.
    static void ShowActivityView();
    static void HideActivityView();

    void OnFirstFrame() override;

private:
    void Show();
    void Hide();

    /// Where a fade the other way begins, s: one that is under way turns round where it is.
    float StopFade();
    void HandleHidden(ScenodeAnimation& animation);
    void SetGraphicsActive(bool active);

    engine::Ref<ScenodeAnimation> visibilityAnimation;
    std::vector<engine::Ref<ScenodeAnimation>> indicatorAnimations;
    std::vector<engine::Ref<engine::SceneObject>> graphicsObjects;
    bool isVisible = false;
};

} // namespace VorurazIvoz::UI

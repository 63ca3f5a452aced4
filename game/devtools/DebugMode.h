#pragma once

#include "game/devtools/PaxelWindow.h"

namespace engine
{
class Camera;
class Slider;
} // namespace engine

/// What the picture costs: the class of the device, the shadows, how far cameras see, and whether
/// frames wait for the screen. The console opens it as a window; in a scene it serves switches and
/// sliders there, which call its methods by name and appear with the testers' overlay.
class DebugMode final : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<DebugMode>& type);

    DebugMode();

    void ShadowToogle();
    void ShadowRange(int range);

    /// Whether frames wait for the screen, and the other way round the next time.
    void UpdateSkidmark();

    // For the scene's sliders: the first two take over what the player has set.
    void ShadowRangeChange();
    void CameraVievChange();
    void UpdateShadowSlider();
    void SetupCameraView();

    void OnFirstFrame() override;
    void OnFrame() override;

    // All may be absent.
    engine::Ref<engine::Slider> slider; ///< how far shadows reach, m
    engine::Ref<engine::Slider> cameraSlider;
    engine::Ref<engine::Camera> carCamera;
    engine::Ref<engine::Camera> interiorCamera;
    engine::Ref<engine::SceneObject> debugCanvas; ///< holds the controls

private:
    void Draw() override;
    void DrawClasses() const;
    void TesterGUIShown();

    // They outlive the window.
    static inline float cameraFarClipPlane = 200.0f; ///< m
    static inline bool shadowToogle = true;
    static inline bool showSkidmarks = false;
    static inline int shadowRange = 50; ///< m
};

#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>
#include <vector>

class Button;

namespace engine
{
class Camera;
}

/// At the start of some flood levels: shows how the flood comes, behind the vehicle, until the
/// player presses a button. Then the water is let go, and the drive begins. Sits on its camera's
/// object.
class TsunamiCamera final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TsunamiCamera>& type);

    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    void HandleLevelLoaded();
    void OnExit(Button& button);
    void OnRestart();
    void Show(bool shown);
    bool IsFloodLevel() const;
    bool IsShown() const;

    engine::Ref<Button> exit;
    std::string l = "level";                                ///< the levels' names begin so
    std::vector<std::string> floodLevels{"51", "59", "65"}; ///< and end so
    std::string menuName;                                   ///< the window with that button
    float distance = 11.0f;                                 ///< before a car, m
    float height = 2.6f;                                    ///< above it, m

    engine::Ref<engine::Camera> view;
    engine::Ref<engine::SceneObject> water; ///< null until the flood has come
    engine::Vector3 start;                  ///< where the water was then
};

#pragma once

#include "engine/core/Component.h"

class Button;

/// In some flood levels: lets the flood come when the player leaves by a button, and puts the water
/// back when the level begins anew.
class TsunamiCamera final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TsunamiCamera>& type);

    void OnFirstFrame() override;

private:
    void OnExit(Button& button);
    void OnRestart();

    engine::Ref<Button> exit;
    std::string l = "level"; ///< the levels' names begin so

    engine::Ref<engine::SceneObject> water; ///< null until the flood has come
};

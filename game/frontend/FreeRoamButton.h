#pragma once

#include "game/ui/buttons/Button.h"

#include <string>

namespace engine
{
class SpriteFont;
}

/// The pin of a chapter's free roam. It opens once all missions are done.
class FreeRoamButton final : public Button
{
public:
    static void Describe(engine::TypeBuilder<FreeRoamButton>& type);

    void AddButtonToMapOnInitialized();

    void OnButtonUp() override;
    void OnFirstFrame() override;

    int freeRoamIndex = 0; ///< the chapter
    engine::Ref<engine::SceneObject> unlocked;
    engine::Ref<engine::SceneObject> locked;
    engine::Ref<engine::SceneObject> selected;
    engine::Ref<engine::SpriteFont> about; ///< says what to do first, until that is done
    std::string freeRoam = "FreeRoam";     ///< selected like a mission

private:
    void HandleSelection(const std::string& levelName);

    bool levelUnlocked = false;
};

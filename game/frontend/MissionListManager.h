#pragma once

#include "game/frontend/BaseLevelListManager.h"
#include "game/frontend/MissionButton.h"

/// The missions of the campaign as a list; it follows the vehicle chosen in the garage.
class MissionListManager final : public BaseLevelListManager<MissionButton>
{
public:
    static void Describe(engine::TypeBuilder<MissionListManager>& type);

    static inline engine::Event<> LevelListInitialized;

    void Refresh();
    void SetCurrentElement();

    void InitList() override;
    void CreateListElements() override;
    void ClearList() override;
    void OnFirstFrame() override;

    std::vector<engine::Ref<engine::SceneObject>> images; ///< stand left of their chapters

private:
    void SetActiveElement() override;
    engine::Ref<engine::SceneObject> CreateElement(const std::string& levelName,
                                                   MissionButton& button,
                                                   const LevelScoreData& data) override;

    int currentActiveElement = -1;
};

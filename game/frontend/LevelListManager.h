/*
 * The list variant of the level selection: the templated base drives the setup, and this class
 * supplies the filling of a button and an event for when the setup is done.
 */
#pragma once

#include "game/frontend/BaseLevelListManager.h"
#include "game/frontend/LevelButton.h"

/// The levels of the selected mode as a list of numbers.
class LevelListManager final : public BaseLevelListManager<LevelButton>
{
public:
    static void Describe(engine::TypeBuilder<LevelListManager>& type);

    static inline engine::Event<> LevelListInitialized;

    void InitList() override;

private:
    engine::Ref<engine::SceneObject> CreateElement(const std::string& levelName,
                                                   LevelButton& button,
                                                   const LevelScoreData& data) override;
};

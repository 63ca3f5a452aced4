#pragma once

#include "engine/core/Array.h"
#include "game/level/GameMode.h"
#include "game/saving/ResourcesDataManager.h"

#include <map>
#include <memory>
#include <string>

/// A tip for the loading screen.
struct Hint
{
    int index = -1;
    std::string text = "HINT DATA ERROR";

    /// For a tip that there is not.
    static const Hint ErrorHint;
};

/// The tips for the loading screen: those of each mode, and those for all.
class HintsDataManager final : public XMLResourcesDataManager
{
public:
    using Tips = engine::Array<std::string>;

    HintsDataManager();

    Hint GetHint(GameMode gameMode, int hintIndex) const;
    Hint GetRandomHint(GameMode gameMode) const;
    Hint GetRandomDefaultHint() const;

private:
    /// Empty when there is no such list.
    Tips LoadHintSet(const std::string& fileName) const;
    const Tips& TipsOf(GameMode gameMode) const;

    Tips defaultHintsData;
    std::map<GameMode, Tips> hintsModeData; ///< with the default ones at the end
};

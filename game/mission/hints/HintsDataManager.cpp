/*
 * Loads the lists of tips and hands out single tips by index or at random. The constructor does
 * all the loading; later calls only read, with TipsOf choosing the list and TipAt checking the
 * index.
 */
#include "game/mission/hints/HintsDataManager.h"

#include "engine/core/TypeBuilder.h"
#include "game/common/RandomChoice.h"

const Hint Hint::ErrorHint;

namespace
{

Hint TipAt(const HintsDataManager::Tips& tips, int index)
{
    const bool exists = index >= 0 && index < static_cast<int>(tips.Size());
    return exists ? Hint{index, tips[static_cast<std::size_t>(index)]} : Hint::ErrorHint;
}

Hint RandomTip(const HintsDataManager::Tips& tips)
{
    // An empty list ends in ErrorHint, since no index passes the check in TipAt.
    return TipAt(tips, Chance().Int(0, static_cast<int>(tips.Size())));
}

} // namespace

HintsDataManager::HintsDataManager() : defaultHintsData(LoadHintSet("default"))
{
    for (const engine::EnumerationValue& mode : engine::TypeOf<GameMode>().values)
    {
        const Tips own = LoadHintSet(mode.name);
        if (own.Size() > 0)
        {
            // Three own tips and five default ones make a list of eight, the default ones at 3 to
            // 7. An index therefore only fits the mode it was drawn for.
            std::vector<std::string> all(own.begin(), own.end());
            all.insert(all.end(), defaultHintsData.begin(), defaultHintsData.end());
            hintsModeData[static_cast<GameMode>(mode.number)] = Tips(all);
        }
    }
}

// The constructor calls this while defaultHintsData is still being initialised, so it must not
// read the members.
HintsDataManager::Tips HintsDataManager::LoadHintSet(const std::string& fileName) const
{
    const std::shared_ptr<Tips> tips = LoadData<Tips>("Hints/" + fileName + "Hints");
    return tips != nullptr ? *tips : Tips();
}

const HintsDataManager::Tips& HintsDataManager::TipsOf(GameMode gameMode) const
{
    const auto own = hintsModeData.find(gameMode);
    return own != hintsModeData.end() ? own->second : defaultHintsData;
}

Hint HintsDataManager::GetHint(GameMode gameMode, int hintIndex) const
{
    return TipAt(TipsOf(gameMode), hintIndex);
}

Hint HintsDataManager::GetRandomHint(GameMode gameMode) const
{
    return RandomTip(TipsOf(gameMode));
}

Hint HintsDataManager::GetRandomDefaultHint() const
{
    return RandomTip(defaultHintsData);
}

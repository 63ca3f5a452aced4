/*
 * Registers the hint types with the engine, loads the hints of a game mode and finds those of a
 * level. A caller first splits the level's name with LevelStep, passes the levelName from it to
 * Find, and then picks by number among the step hints.
 */
#include "game/mission/hints/LevelHint.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/DataAsset.h"

namespace Hints
{

void Describe(engine::TypeBuilder<LevelHint::HintType>& type)
{
    using HintType = LevelHint::HintType;
    type.Name("Hints.LevelHint+HintType")
        .Value("None", HintType::None)
        .Value("Info", HintType::Info)
        .Value("Search", HintType::Search)
        .Value("Patrol", HintType::Patrol)
        .Value("Accident", HintType::Accident)
        .Value("Drowning", HintType::Drowning)
        .Value("Fire", HintType::Fire)
        .Value("SinkingBoat", HintType::SinkingBoat)
        .Value("Emergency", HintType::Emergency)
        .Value("Rescue", HintType::Rescue)
        .Value("Hospital", HintType::Hospital)
        .Value("Finish", HintType::Finish)
        .Value("HurryUp", HintType::HurryUp);
}

void LevelHint::StepHint::Describe(engine::TypeBuilder<StepHint>& type)
{
    type.Name("Hints.LevelHint+StepHint")
        .Field("hint_text", &StepHint::hint_text)
        .Field("step_number", &StepHint::step_number)
        .Field("hint_id", &StepHint::hint_id)
        .Field("hintType", &StepHint::hintType);
}

void LevelHint::Describe(engine::TypeBuilder<LevelHint>& type)
{
    type.Field("levelName", &LevelHint::levelName).Field("stepHints", &LevelHint::stepHints);
}

void LevelHintAsset::Describe(engine::TypeBuilder<LevelHintAsset>& type)
{
    type.Field("levelHints", &LevelHintAsset::levelHints);
}

engine::Ref<LevelHintAsset> LevelHintAsset::Load(GameMode mode)
{
    // The reader for this asset type is added before the load that needs it, and again with each
    // call.
    engine::AddDataAssetReader<LevelHintAsset>();
    return engine::Resources::Load<LevelHintAsset>("LevelHints/Assets/" + engine::NameOf(mode) +
                                                   "_Hints");
}

// Searches from the back, so the last of several entries with the same name wins. Names are
// compared whole. The pointer leads into levelHints and is valid only while the asset lives and
// the list is unchanged.
const LevelHint* LevelHintAsset::Find(const std::string& levelName) const
{
    const auto found =
        std::find_if(levelHints.rbegin(), levelHints.rend(),
                     [&](const LevelHint& hints) { return hints.levelName == levelName; });
    return found != levelHints.rend() ? &*found : nullptr;
}

LevelStep::LevelStep(const std::string& name) : levelName(name)
{
    constexpr std::size_t levelLength = 7; // "level05"
    // "level05b" has 8 characters and ends in a small letter: it becomes "level05" with number 'b'
    // - 'a' + 1 = 2. "level05" is too short and keeps number 0.
    const bool isStep = name.size() == levelLength + 1 && name.starts_with("level") &&
                        name.back() >= 'a' && name.back() <= 'z';
    if (isStep)
    {
        levelName = name.substr(0, levelLength);
        number = name.back() - 'a' + 1;
    }
}

} // namespace Hints

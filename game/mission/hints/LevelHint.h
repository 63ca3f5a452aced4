#pragma once

#include "engine/files/Resources.h"
#include "game/level/GameMode.h"

#include <cstdint>
#include <string>
#include <vector>

/// The short texts that say what to do in a level.
namespace Hints
{

/// The hints of one level.
struct LevelHint
{
    /// Picks the icon.
    enum class HintType : std::int32_t
    {
        None = 0,
        Info = 1,
        Search = 2,
        Patrol = 3,
        Accident = 4,
        Drowning = 5,
        Fire = 6,
        SinkingBoat = 7,
        Emergency = 8,
        Rescue = 9,
        Hospital = 10,
        Finish = 11,
        HurryUp = 12
    };

    struct StepHint
    {
        std::string hint_text;
        int step_number = 0; ///< 0 for a level without steps, 1 for its step "a"
        int hint_id = 0;     ///< -2: shown when the level has loaded, -1: when play begins
        HintType hintType = HintType::None;

        static void Describe(engine::TypeBuilder<StepHint>& type);
    };

    std::string levelName = "level00";
    std::vector<StepHint> stepHints;

    static void Describe(engine::TypeBuilder<LevelHint>& type);
};
void Describe(engine::TypeBuilder<LevelHint::HintType>& type);

/// The hints of all levels of a mode, as people write them.
class LevelHintAsset final : public engine::Asset
{
public:
    static void Describe(engine::TypeBuilder<LevelHintAsset>& type);

    /// Null for a mode without hints.
    static engine::Ref<LevelHintAsset> Load(GameMode mode);

    /// The hints of a level, or of the step that a name like "level05b" stands for; null when the
    /// level has none.
    const LevelHint* Find(const std::string& levelName) const;

    std::vector<LevelHint> levelHints;
};

/// A level and its step: "level05b" is step 2 of "level05". Other names are levels without steps.
struct LevelStep
{
    explicit LevelStep(const std::string& name);

    std::string levelName;
    int number = 0;
};

} // namespace Hints

/*
 * Shows how many stars the player has in one mode with one vehicle, cross-fading between
 * difficulties. On the first frame a label is copied from the template for each difficulty that
 * has stars, and the labels are sorted. With two or more of them, a routine without end then fades
 * from each to the next; a single label just stays.
 */
#include "game/frontend/AnimatedStarDisplay.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/economy/StoreManager.h"
#include "game/level/LevelDataManager.h"
#include "game/ui/displays/StarDisplay.h"

#include <algorithm>

namespace
{

struct DifficultyName
{
    GameDifficulty difficulty;
    const char* name;
};

// The order counts twice: the first entry is the one shown when there are no stars at all, and
// difficulties with equal stars appear in this order.
constexpr std::array difficultyDisplayName{
    DifficultyName{GameDifficulty::Normal, "Normal"}, DifficultyName{GameDifficulty::Kids, "Easy"},
    DifficultyName{GameDifficulty::Fun, "Fun"}, DifficultyName{GameDifficulty::Baby, "Invincible"}};

} // namespace

void AnimatedStarDisplay::Describe(engine::TypeBuilder<AnimatedStarDisplay>& type)
{
    type.Field("starDisplay", &AnimatedStarDisplay::starDisplay)
        .Field("gameMode", &AnimatedStarDisplay::gameMode)
        .Field("vehicleType", &AnimatedStarDisplay::vehicleType)
        .Field("animationTime", &AnimatedStarDisplay::animationTime)
        .Field("displayTime", &AnimatedStarDisplay::displayTime)
        .Field("starsPerLevel", &AnimatedStarDisplay::starsPerLevel);
}

void AnimatedStarDisplay::OnFirstFrame()
{
    CreateStarLabels();
    // ShowInTurn needs two labels: with one, the next label would be the shown one, and it would
    // be faded both ways at once.
    if (starLabels.size() > 1)
    {
        StartRoutine(ShowInTurn());
    }
}

void AnimatedStarDisplay::CreateStarLabels()
{
    const auto levels = LevelDataManager::Instance().GetLevelList(gameMode, false).size();
    const auto add = [&](const DifficultyName& entry, int stars) {
        const engine::Ref<StarDisplay> copy =
            engine::Instantiate(starDisplay->Object(), &Transform()).GetComponent<StarDisplay>();
        // Every copy gets the template's place and scale, so the labels lie on top of each other
        // and opacity alone decides which is seen.
        copy->Transform().SetLocalPosition(starDisplay->Transform().LocalPosition());
        copy->Transform().SetLocalScale(starDisplay->Transform().LocalScale());
        copy->SetTitle(engine::ToUpper(entry.name));
        copy->SetStarCount(stars);
        // The maximum covers the whole mode: 20 levels at 3 stars each give 60.
        copy->SetStarMax(starsPerLevel * static_cast<int>(levels));
        starLabels.push_back(copy);
    };
    for (const DifficultyName& entry : difficultyDisplayName)
    {
        const int stars = IAP::StoreManager::Instance().GetCurrentStarCount(
            gameMode, entry.difficulty, vehicleType);
        if (stars > 0)
        {
            add(entry, stars);
        }
    }
    // No stars in any difficulty: a label with 0 stars for the first one keeps the display from
    // being empty.
    if (starLabels.empty())
    {
        add(difficultyDisplayName.front(), 0);
    }
    starDisplay->Object().SetActive(false);
    // Stable, so equal counts keep the order of the table: 12, 30 and 12 stars become 30, 12, 12
    // with the two twelves as they were.
    std::stable_sort(starLabels.begin(), starLabels.end(), [](const auto& left, const auto& right) {
        return left->StarCount() > right->StarCount();
    });
}

engine::Routine AnimatedStarDisplay::ShowInTurn()
{
    for (std::size_t index = 1; index < starLabels.size(); ++index)
    {
        starLabels[index]->SetOpacity(0.0f);
    }
    // Lengthens the first turn only: with a displayTime of 3 s the first label stands for 1.5 + 3
    // = 4.5 s before it fades.
    co_await engine::RealSeconds(displayTime * 0.5f);
    std::size_t shown = 0;
    while (true)
    {
        co_await engine::RealSeconds(displayTime);
        // Wraps round: with three labels, 2 is followed by (2 + 1) % 3 = 0.
        const std::size_t next = (shown + 1) % starLabels.size();
        // The fade-out is started without waiting for it, so it runs alongside the fade-in that is
        // awaited below.
        StartRoutine(ChangeOpacity(starLabels[shown], 0.0f));
        co_await ChangeOpacity(starLabels[next], 1.0f);
        shown = next;
    }
}

engine::Routine AnimatedStarDisplay::ChangeOpacity(engine::Ref<StarDisplay> display, float target)
{
    const double start = engine::Time::Real();
    float elapsed = 0.0f;
    while (elapsed < animationTime)
    {
        // Each step starts from the opacity reached so far, not from the one at the beginning.
        display->SetOpacity(engine::Lerp(display->Opacity(), target,
                                         engine::Time::ShareAt60(elapsed / animationTime)));
        co_await engine::NextFrame();
        elapsed = static_cast<float>(engine::Time::Real() - start);
    }
    // The steps need not land exactly on the target, so it is set here. An animationTime of 0
    // skips the loop, and its division, and comes straight to this line.
    display->SetOpacity(target);
}

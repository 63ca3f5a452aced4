/*
 * Picks remarks for the end screen and writes them on labels. When the level fires GameFinished,
 * SetTimeComment and SetTotalComment hand the time or the points to a remark component on their
 * own object. Its ConditionSelector turns the value into a group index, and GetRandomText draws
 * one entry of that group. The selectors count on the order and number of the groups in Texts(),
 * so a group added, removed or moved there needs a matching change in the selector.
 */
#include "game/frontend/EndScreenComments.h"

#include "engine/core/Random.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "game/level/GameManager.h"
#include "game/level/IScore.h"
#include "game/ui/displays/Label.h"

#include <algorithm>
#include <array>

using VorurazIvoz::Gameplay::GameManager;

std::string ConditionalText::GetText(float value) const
{
    // A selector that returns an index beyond the groups makes at() throw.
    return GetRandomText(Texts().at(ConditionSelector(value)));
}

std::string ConditionalText::GetRandomText(const Group& texts)
{
    engine::Random& random = *engine::World::Current().Outside().random;
    // Relies on Int leaving out its upper bound, as an index equal to the size would throw.
    return texts.at(static_cast<std::size_t>(random.Int(0, static_cast<int>(texts.size()))));
}

void TimeComments::Describe(engine::TypeBuilder<TimeComments>& type)
{
    type.Base<ConditionalText>();
}

const std::vector<ConditionalText::Group>& TimeComments::Texts() const
{
    // Built on the first call and kept, so the returned reference stays valid.
    static const std::vector<Group> comments{
        {"Superspeedy!", "You racer!", "You smoked it!", "Top time!"},
        {"Fast driving!", "Have a star!", "Professional!", "Always in time!"},
        {"Speed up!", "Slowcoach!", "Leisurely!", "Go faster!"},
        {"Too slow!", "Out of time!", "It's the button\non the right!", "Tea break?"}};
    return comments;
}

std::size_t TimeComments::ConditionSelector(float time) const
{
    // Times the time for three stars; two of them are for up to twice that.
    constexpr std::array slowest{1.0f, 1.25f, 2.0f};
    const float best = GameManager::Instance()->BestTime();
    // With a best time of 60 s, up to 60 s gives group 0, up to 75 s group 1 and up to 120 s group
    // 2. Anything slower matches no factor, and the end position gives 3, the last group.
    const auto group =
        std::ranges::find_if(slowest, [&](float factor) { return time <= best * factor; });
    return static_cast<std::size_t>(group - slowest.begin());
}

void TotalComments::Describe(engine::TypeBuilder<TotalComments>& type)
{
    type.Base<ConditionalText>();
}

const std::vector<ConditionalText::Group>& TotalComments::Texts() const
{
    static const std::vector<Group> comments{
        {"Record breaker!"},
        {"Perfect driving!", "Professional!", "That was epic!", "That's how to do it!"},
        {"Awesome job!", "Class driving!", "Pedal to the Metal!", "Superb!"},
        {"Not too bad!", "Nice driving!", "Skilful!", "Good performance!"},
        {"Improving... slowly!", "Nice going Grandma!", "Just... OK", "Good score!"},
        {"You can do better!", "That was close!", "Concentrate!", "Unlucky!"},
        {"More practice?", "Epic Fail!", "Try again", "We said \"go\""}};
    return comments;
}

std::string TotalComments::GetText(float value, int starCount) const
{
    return GetRandomText(Texts().at(ConditionSelector(value, starCount)));
}

std::size_t TotalComments::ConditionSelector(float pointsTotal, int starCount)
{
    constexpr std::size_t worst = 6;
    // Clamped before the cast, so that negative points can't wrap round and the index stays within
    // 0 to 6. With a star, 5400 points give 6 - 5 = group 1, and 6000 or more give group 0.
    // Without one only the last two groups are in reach: 900 points give group 6, 1000 or more
    // group 5.
    const auto thousands = static_cast<std::size_t>(std::clamp(pointsTotal / 1000.0f, 0.0f, 6.0f));
    return starCount > 0 ? worst - thousands : worst - std::min<std::size_t>(thousands, 1);
}

void SetTimeComment::Describe(engine::TypeBuilder<SetTimeComment>& type)
{
    type.Field("label", &SetTimeComment::label);
}

void SetTimeComment::OnFirstFrame()
{
    if (label == nullptr)
    {
        label = GetComponent<Label>();
    }
    GameManager::Instance()->GameFinished.Add(this, &SetTimeComment::HandleGameFinished);
}

void SetTimeComment::HandleGameFinished()
{
    const GameManager& level = *GameManager::Instance();
    const bool isTimed = !level.IsInfiniteTime() && level.Score()->PointsForThreeStars() == 0;
    const float time = level.ElapsedTime() + level.PenaltyTime();
    // A level without a time limit, or one with points set for three stars, gets an empty text,
    // which also clears an earlier remark.
    label->SetText(isTimed ? GetComponent<ConditionalText>()->GetText(time) : "");
}

void SetTotalComment::Describe(engine::TypeBuilder<SetTotalComment>& type)
{
    type.Field("label", &SetTotalComment::label);
}

void SetTotalComment::OnFirstFrame()
{
    if (label == nullptr)
    {
        label = GetComponent<Label>();
    }
    GameManager::Instance()->GameFinished.Add(this, &SetTotalComment::HandleGameFinished);
}

void SetTotalComment::HandleGameFinished()
{
    // Points for comfort are fewer than those for time, but a star is a star.
    static constexpr std::array fewest{0, 2000, 3000, 5000}; // for so many stars
    const VorurazIvoz::Scoring::IScore& score = *GameManager::Instance()->Score();
    // One star with 1500 points is raised to 2000 and so lands in group 4 rather than 5.
    const int points =
        std::max(score.finalScore, fewest.at(static_cast<std::size_t>(score.StarCount)));
    // Asks for TotalComments itself, for the base class has no GetText that takes stars.
    label->SetText(
        GetComponent<TotalComments>()->GetText(static_cast<float>(points), score.StarCount));
}

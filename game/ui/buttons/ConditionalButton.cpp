/*
 * Lets the release of a button through only when its conditions hold, joined by AND or OR.
 * OnCreate gathers and sorts the conditions and listens to the async ones. A release then either
 * goes straight on to Button::OnButtonUp or starts TryFullfill, which stops at the first async
 * condition it has to ask. The event of that condition takes up the walk again at the next index,
 * which is found through IndexOf and not stored in between.
 */
#include "game/ui/buttons/ConditionalButton.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/ui/buttons/ButtonCondition.h"
#include "game/ui/lists/SlideList.h"

#include <algorithm>

void Describe(engine::TypeBuilder<ConditionalButton::ConditionFullfiledAction>& type)
{
    type.Value("NextTap", ConditionalButton::ConditionFullfiledAction::NextTap)
        .Value("Immediate", ConditionalButton::ConditionFullfiledAction::Immediate);
}

void Describe(engine::TypeBuilder<ConditionalButton::ConditionLogicMerger>& type)
{
    type.Value("AND", ConditionalButton::ConditionLogicMerger::AND)
        .Value("OR", ConditionalButton::ConditionLogicMerger::OR);
}

void ConditionalButton::Describe(engine::TypeBuilder<ConditionalButton>& type)
{
    type.Base<Button>()
        .Field("buttonConditions", &ConditionalButton::buttonConditions)
        .Field("conditionFullfiledAction", &ConditionalButton::conditionFullfiledAction)
        .Field("logicMerger", &ConditionalButton::logicMerger)
        .Field("list", &ConditionalButton::list);
}

void ConditionalButton::OnCreate()
{
    Button::OnCreate();
    // Conditions set in the field take precedence; those on the object are only looked up when
    // there are none.
    if (buttonConditions.empty())
    {
        buttonConditions = GetComponents<ButtonCondition>();
    }
    // Has to come before the sorting, which reads the priority of each entry without a test for
    // null.
    std::erase(buttonConditions, nullptr);
    // Stable, so that conditions of equal priority keep their order: 2, 0, 2 becomes 0, then the
    // first 2, then the second.
    std::stable_sort(buttonConditions.begin(), buttonConditions.end(),
                     [](const auto& left, const auto& right) {
                         return left->conditionPriority < right->conditionPriority;
                     });
    for (const engine::Ref<ButtonCondition>& condition : buttonConditions)
    {
        if (auto* async = dynamic_cast<ButtonConditionAsync*>(condition.Get()))
        {
            async->ConditionFullfilledEvent.Add(this,
                                                &ConditionalButton::HandleConditionFullfilled);
            async->ConditionFailedEvent.Add(this, &ConditionalButton::HandleConditionFailed);
        }
    }
}

void ConditionalButton::OnButtonUp()
{
    // A tap while the list is moving is dropped: no event, and no condition is asked.
    if (list != nullptr && list->IsAnimating())
    {
        return;
    }
    if (AreFullfilledNow())
    {
        Button::OnButtonUp();
    }
    else
    {
        TryFullfill(0);
    }
}

bool ConditionalButton::AreFullfilledNow() const
{
    const auto isFullfilled = [](const engine::Ref<ButtonCondition>& condition) {
        return condition->IsFullfiled();
    };
    // Without any conditions, AND lets the tap through and OR does not.
    return logicMerger == ConditionLogicMerger::AND
               ? std::all_of(buttonConditions.begin(), buttonConditions.end(), isFullfilled)
               : std::any_of(buttonConditions.begin(), buttonConditions.end(), isFullfilled);
}

// Walks on from index and returns true once the conditions are met. False means that one failed or
// that an async one has been asked. With AND, a met A, an unmet async B and a met C, a tap stops
// at B; when B reports success, the walk from index 2 passes C and returns true.
bool ConditionalButton::TryFullfill(std::size_t index)
{
    const bool needsAll = logicMerger == ConditionLogicMerger::AND;
    for (; index < buttonConditions.size(); ++index)
    {
        ButtonCondition& condition = *buttonConditions[index];
        if (condition.IsFullfiled())
        {
            if (!needsAll)
            {
                engine::LogInfo("IS FULLFILLED TRUE 1");
                return true;
            }
            continue;
        }
        if (!needsAll)
        {
            engine::LogInfo("INDEX LESSER");
        }
        if (auto* async = dynamic_cast<ButtonConditionAsync*>(&condition))
        {
            async->TryFulfilling();
            if (!needsAll)
            {
                engine::LogInfo(
                    engine::Format("TRY FULLFILING {0}:{1}", async->GetType().Name(), index));
            }
            // The conditions after this one wait until its event arrives.
            return false;
        }
        // A plain condition can't be made true, so AND ends here, while OR goes on to the next.
        if (needsAll)
        {
            return false;
        }
    }
    // At the end of the list AND has found nothing unmet, and OR nothing met.
    return needsAll;
}

std::size_t ConditionalButton::IndexOf(const ButtonConditionAsync& condition) const
{
    const auto found = std::find(buttonConditions.begin(), buttonConditions.end(), &condition);
    return static_cast<std::size_t>(found - buttonConditions.begin());
}

void ConditionalButton::HandleConditionFullfilled(ButtonConditionAsync& condition)
{
    // One is enough for OR, so the walk is skipped. AND goes on behind this condition and does not
    // ask the earlier ones again.
    const bool isDone =
        logicMerger == ConditionLogicMerger::OR || TryFullfill(IndexOf(condition) + 1);
    // With NextTap nothing happens yet; the player taps again, and the conditions are then checked
    // afresh.
    if (isDone && conditionFullfiledAction == ConditionFullfiledAction::Immediate)
    {
        // The version of the base class, since the own one would go through the conditions again.
        Button::OnButtonUp();
    }
}

void ConditionalButton::HandleConditionFailed(ButtonConditionAsync& condition)
{
    // With AND a failure ends the attempt; with OR the next condition gets its turn.
    if (logicMerger == ConditionLogicMerger::OR)
    {
        TryFullfill(IndexOf(condition) + 1);
    }
}

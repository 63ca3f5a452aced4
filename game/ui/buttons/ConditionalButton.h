#pragma once

#include "game/ui/buttons/Button.h"

#include <vector>

class ButtonCondition;
class ButtonConditionAsync;
class SlideList;

/// A button that does something only while its conditions hold. One that does not is asked to make
/// itself true.
class ConditionalButton : public Button
{
public:
    enum class ConditionFullfiledAction : std::int32_t
    {
        NextTap = 0,  ///< the player taps again
        Immediate = 1 ///< the button acts as soon as the conditions hold
    };

    enum class ConditionLogicMerger : std::int32_t
    {
        AND = 0,
        OR = 1
    };

    static void Describe(engine::TypeBuilder<ConditionalButton>& type);

    bool AreFullfilledNow() const;

    /// Asks the first condition from a place on that does not hold to make itself true. True when
    /// nothing needs to be done.
    bool TryFullfill(std::size_t index);

    void OnButtonUp() override;
    void OnCreate() override;

    std::vector<engine::Ref<ButtonCondition>> buttonConditions; ///< its object's own unless set
    ConditionFullfiledAction conditionFullfiledAction = ConditionFullfiledAction::NextTap;
    ConditionLogicMerger logicMerger = ConditionLogicMerger::AND;
    engine::Ref<SlideList> list; ///< while it moves, taps are ignored

private:
    std::size_t IndexOf(const ButtonConditionAsync& condition) const;
    void HandleConditionFullfilled(ButtonConditionAsync& condition);
    void HandleConditionFailed(ButtonConditionAsync& condition);
};
void Describe(engine::TypeBuilder<ConditionalButton::ConditionFullfiledAction>& type);
void Describe(engine::TypeBuilder<ConditionalButton::ConditionLogicMerger>& type);

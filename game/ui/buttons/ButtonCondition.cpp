/*
 * Describes the conditions a button can have; the async kind adds no fields to its base.
 */
#include "game/ui/buttons/ButtonCondition.h"

#include "engine/core/TypeBuilder.h"

void ButtonCondition::Describe(engine::TypeBuilder<ButtonCondition>& type)
{
    type.Field("conditionPriority", &ButtonCondition::conditionPriority);
}

void ButtonConditionAsync::Describe(engine::TypeBuilder<ButtonConditionAsync>& type)
{
    type.Base<ButtonCondition>();
}

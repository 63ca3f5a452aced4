/*
 * Adds one to a stored counter each time a button carrying one of these commands is pressed,
 * successes and failures under separate keys.
 */
#include "game/economy/FinishCounters.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Preferences.h"

namespace
{

void Count(const char* key)
{
    engine::PreferenceStore& preferences = engine::Preferences();
    // Reads, adds and writes back, so the total carries on from earlier levels.
    preferences.SetInt(key, preferences.GetInt(key) + 1);
}

} // namespace

void CountFinishesSuccess::Describe(engine::TypeBuilder<CountFinishesSuccess>& type)
{
    type.Base<ButtonCommand>();
}

void CountFinishesSuccess::CountSuccess()
{
    Count("Finish_Success");
}

void CountFinishesSuccess::HandlePressed(Button&)
{
    CountSuccess();
}

void CountFinishesFail::Describe(engine::TypeBuilder<CountFinishesFail>& type)
{
    type.Base<ButtonCommand>();
}

void CountFinishesFail::CountFail()
{
    Count("Finish_Fail");
}

void CountFinishesFail::HandlePressed(Button&)
{
    CountFail();
}

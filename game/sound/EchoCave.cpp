/*
 * Adds echo filters to the cabin's sources named "audio" when something enters the trigger and
 * destroys them on exit. The enter flag pairs the two, so a second entry before an exit does not
 * stack another filter on the same source.
 */
#include "game/sound/EchoCave.h"

#include "engine/audio/AudioSource.h"
#include "engine/audio/EchoFilter.h"
#include "engine/scene/Find.h"

void EchoCave::OnTriggerEnter(engine::Collider&)
{
    if (enter)
    {
        return;
    }
    // Set before the search, so when no cabin is found the search is not repeated until after an
    // exit.
    enter = true;
    car = engine::FindObject("Car/Cabin");
    if (car == nullptr)
    {
        return;
    }
    for (const auto& source : car->GetComponentsInChildren<engine::AudioSource>())
    {
        if (source->Name() == "audio")
        {
            engine::EchoFilter& echo = source->Object().AddComponent<engine::EchoFilter>();
            echo.delay = 350.0f;
            echo.decayRatio = 0.35f;
        }
    }
}

void EchoCave::OnTriggerExit(engine::Collider&)
{
    if (!enter)
    {
        return;
    }
    enter = false;
    if (car == nullptr)
    {
        return;
    }
    for (const auto& echo : car->GetComponentsInChildren<engine::EchoFilter>())
    {
        if (echo->Name() == "audio")
        {
            engine::Destroy(*echo);
        }
    }
}

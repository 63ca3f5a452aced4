/*
 * Logs and raises the events that count adverts, and puts other events off to the end of the frame
 * with routines that hold a pointer, so the event must live until then.
 */
#include "sdk/mediation/networks/AdvertProvider.h"

#include "sdk/config/ZQLogger.h"

using namespace engine;

void AdvertProvider::Track(const Event<Text>& event, const char* name, Text tag)
{
    ZQLogger::Info("-----> Reporting ", name, " for: ", tag);
    event(tag);
}

void AdvertProvider::Track(const Event<Text, Text>& event, const char* name, Text tag, Text variant)
{
    ZQLogger::Info("-----> Reporting ", name, " for: ", tag);
    event(tag, variant);
}

void AdvertProvider::RaiseLater(const Event<>& event)
{
    // The event is read through its address only when the routine resumes, so listeners removed
    // before that are not called.
    StartRoutine(Raise(&event));
}

void AdvertProvider::RaiseLater(const Event<int>& event, int points)
{
    StartRoutine(RaiseWith(&event, points));
}

Routine AdvertProvider::Raise(const Event<>* event)
{
    co_await EndOfFrame();
    (*event)();
}

Routine AdvertProvider::RaiseWith(const Event<int>* event, int points)
{
    co_await EndOfFrame();
    (*event)(points);
}

#include "sdk/mediation/networks/NetworkProvider.h"

#include "sdk/config/ZQLogger.h"
#include "sdk/mediation/ClientAnswer.h"

using namespace engine;

void NetworkProvider::StartNetwork(device::AdvertNetwork& network, const std::string& key,
                                   float refreshTime)
{
    network.Start({key, ZQLogger::Debug(), refreshTime},
                  Listener(this, &NetworkProvider::OnReport));
}

void NetworkProvider::Track(const Event<Text>& event, const char* name, Text tag)
{
    ZQLogger::Info("-----> Reporting ", name, " for: ", tag);
    event(tag);
}

void NetworkProvider::Track(const Event<Text, Text>& event, const char* name, Text tag,
                            Text variant)
{
    ZQLogger::Info("-----> Reporting ", name, " for: ", tag);
    event(tag, variant);
}

void NetworkProvider::RaiseLater(const Event<>& event)
{
    StartRoutine(Raise(&event));
}

void NetworkProvider::RaiseLater(const Event<int>& event, int points)
{
    StartRoutine(RaiseWith(&event, points));
}

Routine NetworkProvider::Raise(const Event<>* event)
{
    co_await EndOfFrame();
    (*event)();
}

Routine NetworkProvider::RaiseWith(const Event<int>* event, int points)
{
    co_await EndOfFrame();
    (*event)(points);
}

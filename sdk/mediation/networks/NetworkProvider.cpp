#include "sdk/mediation/networks/NetworkProvider.h"

#include "sdk/config/ZQLogger.h"
#include "sdk/mediation/ClientAnswer.h"

void NetworkProvider::StartNetwork(device::AdvertNetwork& network, const std::string& key,
                                   float refreshTime)
{
    network.Start({key, ZQLogger::Debug(), refreshTime},
                  Listener(this, &NetworkProvider::OnReport));
}

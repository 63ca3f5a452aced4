/*
 * Keeps a pointer to the started network so that a later change of consent reaches it at once;
 * before the start, the change waits in the field that the start passes on.
 */
#include "sdk/mediation/networks/NetworkProvider.h"

#include "sdk/config/ZQLogger.h"
#include "sdk/mediation/ClientAnswer.h"

void NetworkProvider::StartNetwork(device::AdvertNetwork& network, const std::string& key,
                                   float refreshTime)
{
    startedNetwork = &network;
    network.Start({key, consent, ZQLogger::Debug(), refreshTime},
                  Listener(this, &NetworkProvider::OnReport));
}

void NetworkProvider::ChangeConsent(bool hasConsent)
{
    consent = hasConsent;
    if (startedNetwork != nullptr)
    {
        startedNetwork->SetConsent(hasConsent);
    }
}

/*
 * Passes requests to share or rate the game on to PluginManager, then raises the matching static
 * event so that listeners learn of it.
 */
#include "game/app/SocialAgent.h"

#include "engine/render/Camera.h"
#include "game/app/MiscTexts.h"
#include "game/ui/touch/DragObserver.h"
#include "sdk/core/PluginManager.h"

SocialAgent& SocialAgent::Instance()
{
    static SocialAgent instance;
    return instance;
}

void SocialAgent::OpenSharePanel(const engine::Vector3& buttonPosition)
{
    std::vector<std::string> texts{MiscTexts::socialShareMessage};
    const engine::Ref<DragObserver> touches = DragObserver::Instance();
    if (touches != nullptr && touches->Cam != nullptr)
    {
        // The panel is placed in screen pixels, so the button's place in the world goes through
        // the touch camera first.
        const engine::Vector3 pixel = touches->Cam->WorldToScreen(buttonPosition);
        PluginManager::OpenSharePanel(texts, MiscTexts::socialMailTitle,
                                      engine::Vector2{pixel.x, pixel.y});
    }
    else
    {
        // Without a touch camera there is no pixel to give, so the panel opens without a place.
        PluginManager::OpenSharePanel(texts, std::string(MiscTexts::socialMailTitle));
    }
    OpeningSharePanel();
}

void SocialAgent::RateThisApp()
{
    PluginManager::DisplayAppInStore(PluginManager::GetLocalParameter("appId"));
    OpeningRateThisApp();
}

/*
 * Writes the player's star progress towards one item on a label at the first frame; later changes
 * of the count do not reach the text.
 */
#include "game/economy/StarsCountDisplay.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/StoreManager.h"
#include "game/ui/displays/Label.h"

void StarsCountDisplay::Describe(engine::TypeBuilder<StarsCountDisplay>& type)
{
    type.Field("itemID", &StarsCountDisplay::itemID).Field("label", &StarsCountDisplay::label);
}

void StarsCountDisplay::OnFirstFrame()
{
    if (label == nullptr)
    {
        label = GetComponent<::Label>();
    }
    IAP::StoreManager& store = IAP::StoreManager::Instance();
    // With 12 stars collected and 50 required, this reads "You have collected 12/50 stars so far."
    label->SetText("You have collected " + std::to_string(store.GetCurencyStarCount()) + "/" +
                   std::to_string(store.GetRequiredStarCount(itemID)) + " stars so far.");
}

/*
 * Switches the object to whatever IsShown returns.
 */
#include "game/ui/visibility/ShowElement.h"

#include "engine/scene/SceneObject.h"
#include "game/startup/ApplicationInitialization.h"

void ShowElement::OnCreate()
{
    ApplicationInitialization::WhenInitialized(this, &ShowElement::Evaluate);
    ApplicationInitialization::Refresh.Add(this, &ShowElement::Evaluate);
}

void ShowElement::OnEnable()
{
    // Until the services are ready the rule is not asked; the registration in OnCreate covers that
    // case.
    if (ApplicationInitialization::IsInitialized())
    {
        Evaluate();
    }
}

void ShowElement::Evaluate()
{
    Object().SetActive(IsShown());
}

/*
 * Hands the object over as soon as the component is created.
 */
#include "game/scenes/DontDestroyOnLoad.h"

#include "engine/scene/SceneObject.h"

void DontDestroyOnLoad::OnCreate()
{
    Object().KeepAcrossScenes();
}

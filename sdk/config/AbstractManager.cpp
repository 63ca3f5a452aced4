/*
 * Makes the managers' common parent object on first use, keeps it across scenes, and holds the
 * shared routine runner on it.
 */
#include "sdk/config/AbstractManager.h"

#include "sdk/ui/FibrelHelper.h"

using namespace engine;

SceneObject& AbstractManager::GetAbstractGO()
{
    static Ref<SceneObject> abstractGO;
    if (abstractGO == nullptr)
    {
        abstractGO = &SceneObject::Create("AbstractGO");
        abstractGO->KeepAcrossScenes();
    }
    return *abstractGO;
}

::FibrelHelper& AbstractManager::FibrelHelper()
{
    SceneObject& holder = GetAbstractGO();
    const Ref<::FibrelHelper> present = holder.GetComponent<::FibrelHelper>();
    // Looking first keeps repeated calls from adding a second runner.
    return present != nullptr ? *present : holder.AddComponent<::FibrelHelper>();
}

#pragma once

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"

class FibrelHelper;

/// Base of the managers that are made when somebody first needs them, and then stay for the whole
/// run.
class AbstractManager : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AbstractManager>&) {}

    /// The object below which they live.
    static engine::SceneObject& GetAbstractGO();

    /// Runs routines for those who are no components.
    static ::FibrelHelper& FibrelHelper();

protected:
    /// The manager of a class, on an object that is named after it.
    template <class Manager>
    static Manager& Initialize()
    {
        if (const engine::Ref<Manager> present = engine::Find<Manager>())
        {
            return *present;
        }
        return engine::SceneObject::Create(std::string(engine::TypeOf<Manager>().Name()),
                                           &GetAbstractGO().Transform())
            .template AddComponent<Manager>();
    }
};

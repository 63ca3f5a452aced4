#pragma once

#include "engine/core/OnePerWorld.h"
#include "engine/scene/Find.h"

#include <string>

/// A component of which there is one for the whole run. The first one to ask finds it in the loaded
/// scenes or creates it, and it stays when scenes change. Once it has been destroyed it never comes
/// back in this world: Instance is null then.
template <class TSelfType>
class TesselSingleton : public engine::Component
{
public:
    static engine::Ref<TSelfType> Instance()
    {
        if (m_Instance != nullptr || wasInitialized)
        {
            return m_Instance;
        }
        m_Instance = engine::Find<TSelfType>();
        if (m_Instance == nullptr)
        {
            const std::string name(engine::TypeOf<TSelfType>().Name());
            m_Instance = &engine::SceneObject::Create(name).AddComponent<TSelfType>();
        }
        m_Instance->Object().KeepAcrossScenes();
        wasInitialized = true;
        return m_Instance;
    }

private:
    static inline engine::Ref<TSelfType> m_Instance;
    static inline engine::PerWorld<bool> wasInitialized = false;
};

namespace BuildVersionInfo
{

/// The same with a second life: it is looked for, or created, again after it was destroyed. It
/// stays when scenes change only where it was the first to be created.
template <class TSelfType>
class TesselSingleton : public engine::Component
{
public:
    static engine::Ref<TSelfType> Instance()
    {
        if (m_Instance == nullptr)
        {
            m_Instance = engine::Find<TSelfType>();
        }
        if (m_Instance == nullptr)
        {
            const std::string name(engine::TypeOf<TSelfType>().Name());
            m_Instance = &engine::SceneObject::Create(name).AddComponent<TSelfType>();
        }
        return m_Instance;
    }

    void OnCreate() override
    {
        if (m_Instance == nullptr)
        {
            m_Instance = static_cast<TSelfType*>(this);
            Object().KeepAcrossScenes();
        }
    }

    virtual void Init() {}

private:
    static inline engine::Ref<TSelfType> m_Instance;
};

} // namespace BuildVersionInfo

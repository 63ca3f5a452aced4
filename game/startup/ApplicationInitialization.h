#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

/// Starts the SDK and, once that is ready, the game's services in their order. Lives as long as the
/// process; asking for it brings it to life.
class ApplicationInitialization final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ApplicationInitialization>&) {}

    static engine::Ref<ApplicationInitialization> Instance();
    static void InitInstance();

    /// Whether the services are there.
    static bool IsInitialized();

    /// Starts the services alone. The first launch of all does so before the first level.
    static void InitializeComponents();

    /// Calls a handler once: now when the services are there, else as soon as they are.
    template <class Receiver, class Owner>
    static void WhenInitialized(Receiver* receiver, void (Owner::*handler)())
    {
        if (IsInitialized())
        {
            (receiver->*handler)();
        }
        else
        {
            awaitingServices.Add(receiver, handler);
        }
    }

    static inline engine::Event<> InitializedEvent;
    static inline engine::Event<> Refresh; ///< the publisher's parameters have changed

    void OnCreate() override;

private:
    void HandleRefreshConfigSuccess();
    void HandlePluginManagerIsReady();
    void OnInitialize();

    static inline engine::Ref<ApplicationInitialization> instance;
    static inline engine::Event<> awaitingServices;

    bool isInitialized = false;
};

#pragma once

#include "engine/core/MainThreadQueue.h"
#include "engine/core/Ref.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

/// Member functions as callbacks for outside clients, which call when and where they like: on any
/// thread, inside the very call that asked them, or when the receiver is long gone. The receiver
/// hears of it on the main thread, in the next frame, and only while it lives.
///
///     client.Start(Listener(this, &Provider::OnReport));
///     client.LogIn(SingleAnswer(this, &Provider::OnLogIn));

/// For reports that come again and again.
template <class Receiver, class Owner, class... Arguments>
auto Listener(Receiver* receiver, void (Owner::*method)(Arguments...))
{
    return [receiver = engine::Ref<Receiver>(receiver),
            method](const std::remove_cvref_t<Arguments>&... arguments) {
        engine::PostToMainThread([receiver, method, arguments...] {
            if (receiver != nullptr)
            {
                ((*receiver).*method)(arguments...);
            }
        });
    };
}

/// For the one answer to a request: all later ones are ignored. The handler may also be a function
/// that takes the receiver first, and so remembers what was asked.
template <class Receiver, class Handler>
auto SingleAnswer(Receiver* receiver, Handler handler)
{
    return [receiver = engine::Ref<Receiver>(receiver), handler,
            wasHeard = std::make_shared<bool>(false)](const auto&... arguments) {
        engine::PostToMainThread([receiver, handler, wasHeard, arguments...] {
            if (receiver != nullptr && !std::exchange(*wasHeard, true))
            {
                std::invoke(handler, *receiver, arguments...);
            }
        });
    };
}

#pragma once

#include "engine/core/TypeBuilder.h"
#include "sdk/core/providers/IProvider.h"

/// A service that this SDK no longer reports to. Records that name it stay valid.
class ExponeaProvider final : public IProvider
{
public:
    static void Describe(engine::TypeBuilder<ExponeaProvider>& type) { type.Base<IProvider>(); }
};

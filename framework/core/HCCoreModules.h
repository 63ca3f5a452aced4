#pragma once

#include "engine/core/Dictionary.h"

#include <string>

namespace Zentiq::DadirOzezez
{

/// The parts of the framework that this program has, with their version and channel, as reports
/// name them.
struct HCCoreModules
{
    static const engine::Dictionary<std::string, std::string> Modules;
};

} // namespace Zentiq::DadirOzezez

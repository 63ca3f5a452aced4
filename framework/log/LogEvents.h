#pragma once

#include "engine/core/Component.h"

#include <string>

namespace Stavix::FilteredLogger
{

/// Lets events of a scene write to the log.
class LogEvents final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<LogEvents>& type);

    void Info();
    void Warning();
    void Error();

    std::string message;
};

} // namespace Stavix::FilteredLogger

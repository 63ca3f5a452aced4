#pragma once

#include "engine/core/Component.h"

#include <string>

/// Has the Java side look for other applications as its scene starts, and writes the report into
/// the log. The report comes to the object of this name.
class DiscoverApps final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DiscoverApps>& type);

    void OnFirstFrame() override;

private:
    void installedApps(const std::string& apps);
};

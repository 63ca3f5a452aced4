#pragma once

#include "engine/core/Component.h"

#include <map>
#include <string>

/// Knows the URL schemes by which other applications can be recognised on the device. The table
/// comes from the web: two columns with a comma between.
class WhitelistMechanism final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<WhitelistMechanism>&) {}

    /// Starts to load the table.
    void Initialize();

    /// Empty for an application that is not in the table.
    std::string TranslateAppIdToScheme(const std::string& appId) const;

    /// The parameter "PM_SCHEME_TRANSLATION", or else the table on the publisher's server: its
    /// folder is the parameter "PM_SCHEMES_URL", and "PM_SCHEME_PUBLISHERS" lists the starts of
    /// package names, with ";" between, for which there is a table of their own.
    static std::string GetWhitelistConfigUrl();

private:
    engine::Routine LoadTable(std::string url);

    std::map<std::string, std::string> schemeTranslator;
};

#pragma once

#include <string>

/// Opens the store when a player has tapped a promoted application.
class AppsFlyerReporter
{
public:
    /// Shows the application's page in the store. In some countries, and for some applications, it
    /// goes there by way of the attribution service, which credits the campaign.
    /// @param source, type what kind of advert it was, for the attribution service
    /// @param oldtype the campaign, for the store
    static void OpenStoreAndReport(const std::string& appId, const std::string& source,
                                   const std::string& type, const std::string& oldtype);

    /// Only credits the campaign, for an application that opens a link of its own.
    static void Report(const std::string& appId, const std::string& source,
                       const std::string& type);
};

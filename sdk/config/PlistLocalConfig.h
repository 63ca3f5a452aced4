#pragma once

#include "engine/core/Version.h"
#include "sdk/core/SdkTypes.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>

/// Preferences of the SDK's configuration that several of its classes use.
namespace PlayerPrefsKeys
{

/// Address of the campaign that was loaded last.
inline constexpr const char* PMLoadedCampaign = "PMLoadedCampaign";

/// Addresses that take the place of the main configuration's, for tests: until taken back, and for
/// the next start only.
inline constexpr const char* PM_NEW_START_CNF_FOR_TEST = "PM_NEW_START_CNF_FOR_TEST";
inline constexpr const char* PM_NEW_SINGLE_START_CNF_FOR_TEST = "PM_NEW_SINGLE_START_CNF_FOR_TEST";

} // namespace PlayerPrefsKeys

/// Words of parameters, and what they are where nobody has set them.
namespace ParameterValues
{

inline constexpr const char* IsLandscapeDefault = "TRUE";
inline constexpr const char* XmlUpdateInterval_hoursDefault = "2";
inline constexpr const char* AppIdDefault = "com.Zentiq.ZQSDK";
inline constexpr const char* XmlUrlDefault = "https://configuration.invalid/test.xml";

/// The folder of the campaigns.
inline constexpr const char* FtpUrlDefault = "https://configuration.invalid/campaigns/";

/// Places of the on-screen counters, in the order of `DisplayPositionEnum`.
inline constexpr std::array<std::string_view, 9> PM_COUNTER_POS{
    "TLEFT", "TCENTER", "TRIGHT", "MLEFT", "MCENTER", "MRIGHT", "BLEFT", "BCENTER", "BRIGHT"};

} // namespace ParameterValues

/// The configuration that ships with the application: a property list of keys with their values.
class PlistLocalConfig
{
public:
    static PlistLocalConfig& Instance();

    /// Reads a property list: one dictionary of plain values; nested ones read as empty. None, with
    /// an error in the log, when the text is no such list or names a key twice.
    static std::optional<TextDictionary> LoadPlist(const std::string& plistText);

    /// Takes over what the list says about the application and the SDK's log. False, with an error
    /// in the log, when a key is missing or wrong that the SDK cannot do without.
    bool ParsePlist(const TextDictionary& plist);

    /// Both at once; asks the application to quit when something is wrong.
    TextDictionary LoadAndParsePlist(const std::string& plistText);

    const std::string& AppID() const { return appId; }
    void SetAppID(std::string newAppId) { appId = std::move(newAppId); }
    const std::string& XmlUrl() const { return xmlUrl; }

    /// The application's own version.
    const engine::Version& ActualAppVersion() const { return actualAppVersion; }
    void SetActualAppVersion(const engine::Version& version) { actualAppVersion = version; }

    static void SetNewStartConfigForTest(bool onlyOnce, const std::string& configUrl);
    static void CancelNewStartConfigForTest();

private:
    void ApplyLogSettings(const TextDictionary& plist) const;

    std::string appId;  ///< in its store
    std::string xmlUrl; ///< of the main remote configuration
    engine::Version actualAppVersion;
};

/*
 * Holds the facts about a made-up phone and turns country codes from two letters to three and
 * back. The phone is built once from the device's identifier and then shared through Current, so
 * what a caller changes there is seen by later readers. The country functions search one constant
 * table from either side.
 */
#include "device/Phone.h"

#include "engine/core/Device.h"
#include "engine/core/Digest.h"
#include "engine/core/OnePerWorld.h"

#include <algorithm>
#include <string_view>
#include <utility>

namespace device
{
namespace
{

/// Countries by three letters and by two, as the phone's Java side pairs them.
constexpr std::pair<std::string_view, std::string_view> countries[] = {
    {"AFG", "AF"}, {"ALB", "AL"}, {"ARE", "AE"}, {"ARG", "AR"}, {"ARM", "AM"}, {"AUS", "AU"},
    {"AUT", "AT"}, {"AZE", "AZ"}, {"BEL", "BE"}, {"BGD", "BD"}, {"BGR", "BG"}, {"BHR", "BH"},
    {"BIH", "BA"}, {"BLR", "BY"}, {"BLZ", "BZ"}, {"BOL", "BO"}, {"BRA", "BR"}, {"BRN", "BN"},
    {"CAN", "CA"}, {"CHE", "CH"}, {"CHL", "CL"}, {"CHN", "CN"}, {"COL", "CO"}, {"CRI", "CR"},
    {"CZE", "CZ"}, {"DEU", "DE"}, {"DNK", "DK"}, {"DOM", "DO"}, {"DZA", "DZ"}, {"ECU", "EC"},
    {"EGY", "EG"}, {"ESP", "ES"}, {"EST", "EE"}, {"ETH", "ET"}, {"FIN", "FI"}, {"FRA", "FR"},
    {"FRO", "FO"}, {"GBR", "GB"}, {"GEO", "GE"}, {"GRC", "GR"}, {"GRL", "GL"}, {"GTM", "GT"},
    {"HKG", "HK"}, {"HND", "HN"}, {"HRV", "HR"}, {"HUN", "HU"}, {"IDN", "ID"}, {"IND", "IN"},
    {"IRL", "IE"}, {"IRN", "IR"}, {"IRQ", "IQ"}, {"ISL", "IS"}, {"ISR", "IL"}, {"ITA", "IT"},
    {"JAM", "JM"}, {"JOR", "JO"}, {"JPN", "JP"}, {"KAZ", "KZ"}, {"KEN", "KE"}, {"KGZ", "KG"},
    {"KHM", "KH"}, {"KOR", "KR"}, {"KWT", "KW"}, {"LAO", "LA"}, {"LBN", "LB"}, {"LBY", "LY"},
    {"LIE", "LI"}, {"LKA", "LK"}, {"LTU", "LT"}, {"LUX", "LU"}, {"LVA", "LV"}, {"MAC", "MO"},
    {"MAR", "MA"}, {"MCO", "MC"}, {"MDV", "MV"}, {"MEX", "MX"}, {"MKD", "MK"}, {"MLT", "MT"},
    {"MNE", "ME"}, {"MNG", "MN"}, {"MYS", "MY"}, {"NGA", "NG"}, {"NIC", "NI"}, {"NLD", "NL"},
    {"NOR", "NO"}, {"NPL", "NP"}, {"NZL", "NZ"}, {"OMN", "OM"}, {"PAK", "PK"}, {"PAN", "PA"},
    {"PER", "PE"}, {"PHL", "PH"}, {"POL", "PL"}, {"PRI", "PR"}, {"PRT", "PT"}, {"PRY", "PY"},
    {"QAT", "QA"}, {"ROU", "RO"}, {"RUS", "RU"}, {"RWA", "RW"}, {"SAU", "SA"}, {"SCG", "CS"},
    {"SEN", "SN"}, {"SGP", "SG"}, {"SLV", "SV"}, {"SRB", "RS"}, {"SVK", "SK"}, {"SVN", "SI"},
    {"SWE", "SE"}, {"SYR", "SY"}, {"TAJ", "TJ"}, {"THA", "TH"}, {"TKM", "TM"}, {"TTO", "TT"},
    {"TUN", "TN"}, {"TUR", "TR"}, {"TWN", "TW"}, {"UKR", "UA"}, {"URY", "UY"}, {"USA", "US"},
    {"UZB", "UZ"}, {"VEN", "VE"}, {"VNM", "VN"}, {"YEM", "YE"}, {"ZAF", "ZA"}, {"ZWE", "ZW"},
};

// Makes an advertising identifier in the usual 8-4-4-4-12 shape out of the 32 hex digits of an
// MD5. Digits 0123456789abcdef0123456789abcdef would become 01234567-89ab-cdef-0123-456789abcdef.
// Since it rests on the device's identifier alone, the same device gets the same one in each run.
// The word put before the identifier makes the digest differ from that of the bare identifier.
// Other fields keep the defaults of the struct.
Phone ReadPhone()
{
    Phone phone;
    const std::string digits =
        engine::Md5Hex("advertising " + engine::Device::Current().identifier);
    phone.advertisingId = digits.substr(0, 8) + "-" + digits.substr(8, 4) + "-" +
                          digits.substr(12, 4) + "-" + digits.substr(16, 4) + "-" +
                          digits.substr(20);
    return phone;
}

} // namespace

// Compares whole names, upper and lower case apart; part of a package name does not match.
bool Phone::HasApp(const std::string& packageName) const
{
    return std::ranges::find(installedApps, packageName) != installedApps.end();
}

// Gives a reference to the shared phone, not a copy: setting apiLevel through it changes what the
// Java classes report afterwards.
Phone& Phone::Current()
{
    return engine::OnePerWorld([] { return new Phone(ReadPhone()); });
}

// Goes through the table from the start, since its rows are in order of the three letters and not
// of the two: AUT with AT stands before BEL with BE, but BEL with BE before BGD with BD. Letters
// must be capitals; "de" gives an empty string.
std::string ToIso3Country(const std::string& iso2)
{
    const auto* found =
        std::ranges::find(countries, iso2, [](const auto& pair) { return pair.second; });
    // The search returns the end of the table when no row matches, which must be tested before the
    // row is read.
    return found != std::end(countries) ? std::string(found->first) : std::string();
}

// The same search by the other column: "DEU" gives "DE", and a code that is already "DE" gives an
// empty string.
std::string ToIso2Country(const std::string& iso3)
{
    const auto* found =
        std::ranges::find(countries, iso3, [](const auto& pair) { return pair.first; });
    return found != std::end(countries) ? std::string(found->second) : std::string();
}

} // namespace device

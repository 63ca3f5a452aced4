/*
 * Reads the list line by line, tells banners, icons and further pictures apart by their columns,
 * and keeps the store identifiers in order of priority. While reading, it hands pictures to the
 * resource cache, notes the versions of icon pictures in the preferences and refills the shared
 * lists of PMMGAppList, so building a list has effects well beyond the object. Newer pictures that
 * the cache did not accept wait in picturesInUse until RegisterPicturesInUse tries again.
 * ForgetPicturesOf compares the tags gathered here with those of an earlier list.
 */
#include "sdk/crosspromo/icons/InteractiveIconsList.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/Screen.h"
#include "engine/scene/Preferences.h"
#include "sdk/config/PMUtils.h"
#include "sdk/config/storage/PMNewResourceManager.h"
#include "sdk/crosspromo/moregames/PMMGAppList.h"

#include <algorithm>
#include <utility>

using namespace engine;

namespace
{

constexpr std::size_t mostColumns = 9;
constexpr std::size_t mostRows = 500; // more than anybody would look at

// Columns of an icon.
constexpr std::size_t idColumn = 0;
constexpr std::size_t pictureColumn = 1;
constexpr std::size_t largePictureColumn = 2;
constexpr std::size_t versionColumn = 3;
constexpr std::size_t priorityColumn = 4;
constexpr std::size_t titleColumn = 5;
constexpr std::size_t linkColumn = 6;
constexpr std::size_t ratingColumn = 7;

// Columns of a banner.
constexpr std::size_t landscapeColumn = 1;
constexpr std::size_t portraitColumn = 2;
constexpr std::size_t bannerPriorityColumn = 3;
constexpr std::size_t bannerMarkColumn = 4;
constexpr std::size_t bannerRatingColumn = 5;

std::size_t PictureColumn()
{
    constexpr int largeScreen = 1500; // pixels
    // The longer side decides, so turning the device does not change the column: 1600 by 900 takes
    // the large picture, 1500 by 900 the usual one.
    return std::max(Screen::Width(), Screen::Height()) > largeScreen ? largePictureColumn
                                                                     : pictureColumn;
}

std::string VersionKey(const std::string& tag)
{
    return tag + "_V";
}

std::string WithoutQuotes(std::string_view field)
{
    if (field.starts_with('"'))
    {
        field.remove_prefix(1);
        // A field that is a single quote is already empty here, hence the minimum.
        field.remove_suffix(std::min<std::size_t>(1, field.size()));
    }
    return std::string(field);
}

} // namespace

const std::string& InteractiveIconsList::Row::At(std::size_t column) const
{
    // Static, so that the reference stays valid after the call.
    static const std::string none;
    return column < columns.size() ? columns[column] : none;
}

int InteractiveIconsList::Row::IntegerAt(std::size_t column) const
{
    // A missing or unreadable number counts as 0, which for a priority means ahead of all positive
    // ones.
    return ParseInt(At(column)).value_or(0);
}

float InteractiveIconsList::Row::DecimalAt(std::size_t column) const
{
    return ParseFloat(At(column)).value_or(0);
}

// Cuts at commas outside quotes. Only a comma ends a column, so the text after the last one goes
// to `last` and not into `columns`: "a,b,c" gives two columns and the last text "c".
InteractiveIconsList::Row InteractiveIconsList::Split(std::string_view line)
{
    Row row;
    bool isInQuotes = false;
    std::size_t start = 0;
    for (std::size_t place = 0; place < line.size() && row.columns.size() < mostColumns; ++place)
    {
        if (line[place] == '"')
        {
            isInQuotes = !isInQuotes;
        }
        else if (line[place] == ',' && !isInQuotes)
        {
            row.columns.push_back(WithoutQuotes(line.substr(start, place - start)));
            start = place + 1;
        }
    }
    // Without a comma, rfind gives npos, and adding 1 wraps to 0, so the whole line becomes the
    // last text.
    row.last = line.substr(line.rfind(',') + 1);
    return row;
}

InteractiveIconsList::InteractiveIconsList(std::string_view text, bool isShipped)
{
    PMMGAppList::mgAppList.clear();
    PMMGAppList::mgBannerList.clear();
    // Qualified, since the plain name would find the member that splits a single line.
    std::vector<std::string> lines = engine::Split(text, "\n", EmptyPieces::Drop);
    if (lines.size() > mostRows)
    {
        LogWarning("The list of promoted applications has " + std::to_string(lines.size()) +
                   " lines, of which only the first " + std::to_string(mostRows) + " count");
        lines.resize(mostRows);
    }
    for (const std::string& line : lines)
    {
        const Row row = Split(line);
        // The banner test has to come first, as a banner also has enough columns to pass for an
        // icon. Exactly four columns before the last text make a further picture; lines with fewer
        // are skipped.
        if (row.columns.size() > bannerMarkColumn && row.At(bannerMarkColumn) == "b")
        {
            ReadBanner(row);
        }
        else if (row.columns.size() > priorityColumn)
        {
            ReadIcon(row, isShipped);
        }
        else if (row.columns.size() > versionColumn)
        {
            ReadAlternative(row);
        }
    }
}

void InteractiveIconsList::ReadBanner(const Row& row)
{
    const std::string& appId = row.At(idColumn);
    const std::string tag = PMMGAppList::IB_PREFIX + appId;
    tags.insert(tag);
    PMNewResourceManager& pictures = PMNewResourceManager::Instance();
    // Banners carry no version, so a picture already in the cache under this tag stays. The
    // orientation at the time of reading picks the column.
    if (!pictures.IsReourceExist(tag))
    {
        const std::size_t column = PMUtils::IsLandscape() ? landscapeColumn : portraitColumn;
        pictures.AddResourceFromInternet(PMNResourceType::texture, tag, row.At(column), false);
    }
    PMMGAppList::mgBannerList.push_back({appId, tag, row.IntegerAt(bannerPriorityColumn), "",
                                         row.DecimalAt(bannerRatingColumn), row.last});
}

void InteractiveIconsList::ReadIcon(const Row& row, bool isShipped)
{
    const std::string& appId = row.At(idColumn);
    const std::string tag = PMMGAppList::II_PREFIX + appId;
    const std::string& picture = row.At(PictureColumn());
    tags.insert(tag);
    if (!isShipped)
    {
        RegisterPicture({tag, picture, row.IntegerAt(versionColumn)});
    }
    else if (!PMNewResourceManager::Instance().IsReourceExist(tag))
    {
        PMNewResourceManager::Instance().AddResourceFromVantor(PMNResourceType::texture, tag,
                                                               picture);
        // With version 0 on record, a later list from the web that names version 1 or more counts
        // as newer and replaces the shipped picture.
        Preferences().SetInt(VersionKey(tag), 0);
    }

    const int priority = row.IntegerAt(priorityColumn);
    // Contains looks into `priorities`, so the entry below may only be written after this check.
    if (!Contains(appId))
    {
        Insert(appId, priority);
    }
    priorities[appId] = priority;
    // Rows too short for a link still give an icon, but no entry in the more-games window.
    if (row.columns.size() > linkColumn)
    {
        PMMGAppList::mgAppList.push_back({appId, tag, priority, row.At(titleColumn),
                                          row.DecimalAt(ratingColumn), row.At(linkColumn)});
    }
}

void InteractiveIconsList::ReadAlternative(const Row& row)
{
    const std::string& appId = row.At(idColumn);
    // Numbers run from 0 for each application in the order of the lines, so the first further
    // picture gets the suffix "_0". PMInteractiveIcon builds the same tags from the count.
    const int number = alternativesCount[appId]++;
    const std::string tag = PMMGAppList::II_PREFIX + appId + "_" + std::to_string(number);
    tags.insert(tag);
    RegisterPicture({tag, row.At(PictureColumn()), row.IntegerAt(versionColumn)});
}

void InteractiveIconsList::RegisterPicture(const Picture& picture)
{
    const auto& [tag, url, version] = picture;
    PMNewResourceManager& pictures = PMNewResourceManager::Instance();
    // With no version on record the default equals the new one, so the picture is not newer and is
    // loaded only if the cache lacks it. With 2 on record and 3 in the list, it is loaded again.
    const bool isNewer = Preferences().GetInt(VersionKey(tag), version) < version;
    if ((isNewer || !pictures.IsReourceExist(tag)) &&
        !pictures.AddResourceFromInternet(PMNResourceType::texture, tag, url, isNewer))
    {
        // The recorded version stays as it was, so the next try still finds this picture newer.
        picturesInUse.push_back(picture);
        return;
    }
    Preferences().SetInt(VersionKey(tag), version);
}

void InteractiveIconsList::RegisterPicturesInUse()
{
    // The member is emptied before the loop, because RegisterPicture may add to it again while the
    // loop runs.
    for (const Picture& picture : std::exchange(picturesInUse, {}))
    {
        RegisterPicture(picture);
    }
}

void InteractiveIconsList::Insert(const std::string& appId, int priority)
{
    // Finds the first entry that the new one must precede: 2 goes into 1, 3, 3 just before the
    // first 3. Among equal priorities a longer identifier goes ahead of a shorter one; otherwise
    // CompareNames decides.
    const auto goesBefore = [&](const std::string& other) {
        const int itsPriority = PriorityOf(other);
        return itsPriority > priority ||
               (itsPriority == priority &&
                (appId.size() > other.size() || CompareNames(other, appId) < 0));
    };
    appIdsByPriority.insert(std::ranges::find_if(appIdsByPriority, goesBefore), appId);
}

int InteractiveIconsList::PriorityOf(const std::string& appId) const
{
    const auto found = priorities.find(appId);
    return found != priorities.end() ? found->second : 0;
}

int InteractiveIconsList::GetAlternativesCount(const std::string& appId) const
{
    const auto found = alternativesCount.find(appId);
    return found != alternativesCount.end() ? found->second : 0;
}

void InteractiveIconsList::ForgetPicturesOf(const InteractiveIconsList& earlier) const
{
    for (const std::string& tag : earlier.tags)
    {
        if (!tags.contains(tag))
        {
            PMNewResourceManager::Instance().DeleteResource(tag);
            // The version goes with the picture, so that none stays on record for a tag that has
            // left the cache.
            Preferences().Delete(VersionKey(tag));
        }
    }
}

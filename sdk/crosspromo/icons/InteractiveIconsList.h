#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

/// The list of promoted applications: lines of columns with commas between. Text in quotes may hold
/// commas. A line is
///
///     an icon:      store identifier, picture, large picture, version, priority, title, link,
///                   rating, anything
///     a banner:     store identifier, picture for landscape, for portrait, priority, b, rating,
///     ...,
///                   link last
///     one more picture for an icon: store identifier, picture, large picture, version, anything
///
/// Reading it registers the pictures with the resource cache and fills the more-games window.
class InteractiveIconsList
{
public:
    InteractiveIconsList() = default;

    /// @param isShipped whether it came with the application: its icons are resources then
    InteractiveIconsList(std::string_view text, bool isShipped);

    /// Store identifiers, lowest priority first.
    const std::vector<std::string>& AppIds() const { return appIdsByPriority; }
    bool Contains(const std::string& appId) const { return priorities.contains(appId); }
    int PriorityOf(const std::string& appId) const;

    /// How many pictures an icon has beside its first.
    int GetAlternativesCount(const std::string& appId) const;

    /// Tries once more to have new versions of pictures loaded that were in use.
    void RegisterPicturesInUse();

    /// Takes pictures out of the cache that only an earlier list has named.
    void ForgetPicturesOf(const InteractiveIconsList& earlier) const;

private:
    /// Empty texts for the columns that are not there.
    struct Row
    {
        std::vector<std::string> columns; ///< all but the last
        std::string last;

        const std::string& At(std::size_t column) const;
        int IntegerAt(std::size_t column) const;
        float DecimalAt(std::size_t column) const;
    };
    static Row Split(std::string_view line);

    void ReadBanner(const Row& row);
    void ReadIcon(const Row& row, bool isShipped);
    void ReadAlternative(const Row& row);
    void Insert(const std::string& appId, int priority);

    struct Picture
    {
        std::string tag;
        std::string url;
        int version = 0;
    };

    /// Has a picture of the web loaded, again if this is a newer version.
    void RegisterPicture(const Picture& picture);

    std::vector<std::string> appIdsByPriority;
    std::map<std::string, int> priorities;
    std::map<std::string, int> alternativesCount;
    std::set<std::string> tags; ///< of all its pictures
    std::vector<Picture> picturesInUse;
};

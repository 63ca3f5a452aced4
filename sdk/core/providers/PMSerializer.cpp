/*
 * Turns provider records into text and back. The text names no field, so writing and reading
 * depend on walking tag, names, priority, type, the two lists and the flags in the same order.
 * Reading moves a cursor along each line, and the counts in front of the lists tell it how far to
 * go. A wrong header costs the whole list, a broken line only its own record.
 */
#include "sdk/core/providers/PMSerializer.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"

#include <optional>

using namespace engine;

namespace
{

// Both directions walk this table, so its order is the order of the flags in the text. A new flag
// belongs at the end: placed earlier, it would shift the meaning of texts already written, while a
// missing last one reads as false.
constexpr bool PMProvider::*flags[] = {
    &PMProvider::useInMediation, &PMProvider::idfaConsent,      &PMProvider::analitycsConsent,
    &PMProvider::privacyConsent, &PMProvider::profilingConsent, &PMProvider::ageConsent,
};

/// Hands out the fields of one line, one after the other.
class FieldReader
{
public:
    explicit FieldReader(const std::string& line) : fields(Split(line, ",")) {}

    std::size_t Count() const { return fields.size(); }

    /// Empty past the end.
    std::string Next() { return next < fields.size() ? fields[next++] : std::string(); }

    /// None when the line has fewer than it announces.
    std::optional<std::vector<std::string>> NextList()
    {
        // Text that is no number counts as an empty list. In the example line of the class,
        // reading "2" leaves the cursor at 6 of 15 fields; 9 remain, so two keys are taken and the
        // cursor stops at 8, on the count of the alternative tags.
        const int count = ParseInt(Next()).value_or(0);
        // The cursor never passes the end of the fields, so the subtraction can't wrap below zero.
        if (count < 0 || static_cast<std::size_t>(count) > fields.size() - next)
        {
            return std::nullopt;
        }
        const auto first = fields.begin() + static_cast<std::ptrdiff_t>(next);
        next += static_cast<std::size_t>(count);
        return std::vector<std::string>(first, first + count);
    }

private:
    std::vector<std::string> fields;
    std::size_t next = 0;
};

/// By name, or by the number of a value that has none.
template <class Enumeration>
std::optional<Enumeration> ReadValue(const std::string& text)
{
    const std::optional<std::int64_t> named = TypeOf<Enumeration>().ValueNumber(text);
    const std::optional<int> number = named ? static_cast<int>(*named) : ParseInt(text);
    return number ? std::optional(static_cast<Enumeration>(*number)) : std::nullopt;
}

std::optional<PMProvider> ReadRecord(FieldReader fields)
{
    PMProvider record;
    record.tag = fields.Next();
    record.providerName = fields.Next();
    record.className = fields.Next();
    const auto priority = ReadValue<PMProviderPriority>(fields.Next());
    const auto type = ReadValue<PMProviderType>(fields.Next());
    const auto keys = fields.NextList();
    // Where the second list begins depends on the first. If the keys fail, the second is not read,
    // and its absence stands for both failures in the check below.
    const auto alternativeTag = keys ? fields.NextList() : std::nullopt;
    if (!priority || !type || !alternativeTag)
    {
        return std::nullopt;
    }
    record.priority = *priority;
    record.type = *type;
    record.keys = *keys;
    record.alternativeTag = *alternativeTag;
    for (bool PMProvider::*flag : flags)
    {
        // Only an exact 1 sets a flag; other text, or a line that ends early, leaves it false.
        record.*flag = fields.Next() == "1";
    }
    return record;
}

void AppendList(std::vector<std::string>& fields, const std::vector<std::string>& list)
{
    fields.push_back(std::to_string(list.size()));
    fields.insert(fields.end(), list.begin(), list.end());
}

} // namespace

std::string PMSerializer::Serialize(const std::vector<PMProvider>& providers)
{
    std::string text = std::string(header) + "\n";
    for (const PMProvider& record : providers)
    {
        std::vector<std::string> fields{record.tag, record.providerName, record.className,
                                        NameOf(record.priority), NameOf(record.type)};
        AppendList(fields, record.keys);
        AppendList(fields, record.alternativeTag);
        for (bool PMProvider::*flag : flags)
        {
            fields.emplace_back(record.*flag ? "1" : "0");
        }
        text += Join(fields, ",") + "\n";
    }
    return text;
}

std::vector<PMProvider> PMSerializer::Deserialize(const std::string& input)
{
    constexpr std::size_t fewestFields = 6;

    const std::vector<std::string> lines = Split(input, "\n");
    if (Trim(lines.front()) != header)
    {
        ZQLogger::Info("PMSerializer can't deserialize unknown type ", lines.front());
        LogWarning("The list of providers does not begin with \"" + std::string(header) +
                   "\": none of them starts");
        return {};
    }
    std::vector<PMProvider> providers;
    for (std::size_t index = 1; index < lines.size(); ++index)
    {
        FieldReader fields(lines[index]);
        // Lines too short to reach the count of keys, blank ones among them, are passed over
        // without a warning.
        if (fields.Count() < fewestFields)
        {
            continue;
        }
        if (std::optional<PMProvider> record = ReadRecord(std::move(fields)))
        {
            providers.push_back(*std::move(record));
        }
        else
        {
            LogWarning("This is no provider: " + lines[index]);
        }
    }
    return providers;
}

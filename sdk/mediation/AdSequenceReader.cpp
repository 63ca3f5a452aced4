#include "sdk/mediation/AdSequenceReader.h"

#include "engine/core/Text.h"
#include "sdk/config/ZQLogger.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace
{

/// More than any sequence needs: who writes 2000000000 has made a mistake.
constexpr int mostEntries = 200;

} // namespace

AdSequenceReader::AdSequenceReader(std::string_view newText, std::string variant,
                                   PMSequenceType newType)
    : text(newText),
      sequence(std::make_shared<AdSequence>(AdSequence{std::move(variant)})),
      type(newType)
{
    int room = mostEntries;
    for (const std::string& item : Split(text, ";", EmptyPieces::Drop))
    {
        const std::vector<std::string> parts = Split(item, "-");
        const int count = parts.size() == 1 ? 1 : ParseInt(parts[0]).value_or(0);
        for (int copy = 0; copy < count && parts.size() <= 2 && room > 0; ++copy, --room)
        {
            Add(parts.back());
        }
    }
    if (!text.empty())
    {
        ZQLogger::Info("Sequence ", text, " is splitted to ", adQueue.size(), " parts");
    }
}

void AdSequenceReader::Add(std::string_view token)
{
    const AdEntry entry = MakeEntry(token);
    const bool isAtStart = std::ranges::all_of(
        adQueue, [](const AdEntry& ad) { return ad->Priority() == Ad::forcedFirst; });
    if (entry->Priority() == Ad::forcedFirst && !isAtStart)
    {
        return; // only what stands first can be forced there
    }
    havePriorities = havePriorities || entry->Priority() >= Ad::forcedFirst;
    adQueue.push_back(entry);
}

AdEntry AdSequenceReader::GetNextAd()
{
    prioritiesMayChange = true;
    if (adQueue.empty())
    {
        return std::make_shared<Ad>("");
    }
    for (std::size_t looked = 0; looked <= adQueue.size(); ++looked)
    {
        AdEntry head = adQueue.front();
        const bool isFree = !head->LimitReached();
        adQueue.pop_front();
        adQueue.push_back(head);
        if (isFree)
        {
            return head;
        }
    }
    return std::make_shared<Ad>("Empty");
}

AdEntry AdSequenceReader::PeekNextAd() const
{
    return adQueue.empty() ? std::make_shared<Ad>("") : adQueue.front();
}

void AdSequenceReader::SortByPriorities()
{
    if (!prioritiesMayChange || !havePriorities)
    {
        return;
    }
    prioritiesMayChange = false;
    std::erase_if(adQueue, [](const AdEntry& ad) { return ad->Priority() == Ad::wasForced; });

    // Forced ones as they were written, then by priority, then all others as they stand now.
    const auto place = [](const AdEntry& ad) {
        if (ad->Priority() == Ad::forcedFirst)
        {
            return std::tuple(0, ad->Id());
        }
        return ad->Priority() > Ad::forcedFirst ? std::tuple(1, ad->Priority()) : std::tuple(2, 0);
    };
    std::ranges::stable_sort(adQueue, {}, place);
}

std::string AdSequenceReader::ToString() const
{
    std::vector<std::string> tags;
    std::ranges::transform(adQueue, std::back_inserter(tags),
                           [](const AdEntry& ad) { return ad->Name(); });
    return Join(tags, ";");
}

void ReadSequence(AdSequencePointer& reader, const std::string& text, const std::string& variant,
                  PMSequenceType type)
{
    if (reader == nullptr || reader->Text() != text)
    {
        reader = std::make_shared<AdSequenceReader>(text, variant, type);
    }
}

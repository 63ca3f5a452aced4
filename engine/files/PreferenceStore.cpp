/*
 * Keeps typed values in a map and, for the file variant, stores them as one JSON object from a
 * background thread. Setters change the map and mark it as changed; a flush hands a copy of the
 * whole map to the writer, which gathers further copies for a while and stores the newest. The map
 * has no lock of its own: the writer's mutex guards only the waiting copy and the flags that tell
 * how far storing has come.
 */
#include "engine/files/PreferenceStore.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"

#include <chrono>
#include <cmath>
#include <condition_variable>
#include <mutex>
#include <optional>
#include <thread>

namespace engine
{
namespace
{

/// JSON has no form for not-a-number and infinity: they are written as { "float": "Infinity" }.
constexpr const char* specialFloat = "float";

JsonValue ToJson(int value)
{
    return value;
}

JsonValue ToJson(float value)
{
    if (std::isfinite(value))
    {
        return value;
    }
    return JsonValue::Members{{specialFloat, ToText(value)}};
}

JsonValue ToJson(const std::string& value)
{
    return value;
}

// The form of a number decides its type: 3 comes back as an int and 3.0 as a float, which GetInt
// would not find. A kind that fits nothing here ends in the JsonError of Text().
std::variant<int, float, std::string> FromJson(const JsonValue& value)
{
    switch (value.GetKind())
    {
    case JsonValue::Kind::Integer:
        return value.Int();
    case JsonValue::Kind::Fraction:
        // A double may exceed the range of a float: 1e39 is refused, as the largest float is about
        // 3.4e38.
        if (const auto number = static_cast<float>(value.Number()); std::isfinite(number))
        {
            return number;
        }
        throw value.Error("The number is too large");
    case JsonValue::Kind::Object:
        // An object without this member throws, but a text that yields no number counts as 0.
        return ParseFloat(value.At(specialFloat).Text(), NumberForm::Any).value_or(0);
    default:
        return value.Text();
    }
}

} // namespace

int PreferenceStore::GetInt(std::string_view key, int otherwise) const
{
    const auto* value = Find<int>(key);
    return value ? *value : otherwise;
}

float PreferenceStore::GetFloat(std::string_view key, float otherwise) const
{
    const auto* value = Find<float>(key);
    return value ? *value : otherwise;
}

std::string PreferenceStore::GetText(std::string_view key, std::string_view otherwise) const
{
    const auto* value = Find<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void PreferenceStore::SetInt(std::string_view key, int value)
{
    Set(key, value);
}

void PreferenceStore::SetFloat(std::string_view key, float value)
{
    Set(key, value);
}

void PreferenceStore::SetText(std::string_view key, std::string_view value)
{
    Set(key, std::string(value));
}

bool PreferenceStore::Has(std::string_view key) const
{
    return values.find(key) != values.end();
}

void PreferenceStore::Delete(std::string_view key)
{
    const auto found = values.find(key);
    if (found != values.end())
    {
        values.erase(found);
        isChanged = true;
    }
}

void PreferenceStore::DeleteAll()
{
    // A change that is still unflushed must stay marked, even if the map is empty by now.
    isChanged = isChanged || !values.empty();
    values.clear();
}

void PreferenceStore::Flush()
{
    isChanged = false;
}

template <class Type>
const Type* PreferenceStore::Find(std::string_view key) const
{
    const auto found = values.find(key);
    // A value of another type gives null just like a missing key, so the getters fall back in both
    // cases.
    return found == values.end() ? nullptr : std::get_if<Type>(&found->second);
}

void PreferenceStore::Set(std::string_view key, Value value)
{
    const auto found = values.find(key);
    if (found == values.end())
    {
        values.emplace(key, std::move(value));
        isChanged = true;
    }
    else if (found->second != value)
    {
        // An equal value never gets here and causes no write; not-a-number differs even from
        // itself and counts as a change each time.
        found->second = std::move(value);
        isChanged = true;
    }
}

/// Writes the latest values that it was given, on a thread of its own: twice a second at most, as a
/// slider that is dragged changes in each frame, but at once when anybody waits for it.
class PreferenceFile::Writer
{
public:
    explicit Writer(std::string filePath)
        : path(std::move(filePath)),
          thread([this](const std::stop_token& stop) { Run(stop); })
    {
    }

    void Write(Values values)
    {
        const std::lock_guard lock(mutex);
        // Values not yet taken by the thread are replaced, so only the newest set is stored.
        waiting = std::move(values);
        hasChanged.notify_all();
    }

    /// Whether the last attempt failed, once all is tried.
    bool WaitForFailure()
    {
        std::unique_lock lock(mutex);
        // Cuts short the gathering time in Run.
        isAwaited = true;
        hasChanged.notify_all();
        // Both are needed: `waiting` is already empty while the thread is still storing what it
        // took.
        hasChanged.wait(lock, [this] { return !waiting && !isWriting; });
        isAwaited = false;
        return hasFailed;
    }

    bool HasFailed() const
    {
        const std::lock_guard lock(mutex);
        return hasFailed;
    }

private:
    void Run(const std::stop_token& stop)
    {
        constexpr std::chrono::milliseconds gatheringTime{500};
        std::unique_lock lock(mutex);
        // On a stop request this still returns true if values are waiting, so the last ones are
        // stored before the thread ends.
        while (hasChanged.wait(lock, stop, [this] { return waiting.has_value(); }))
        {
            // The lock is released during this pause, so later calls of Write can still replace
            // the waiting values. A stop request ends it early too.
            hasChanged.wait_for(lock, stop, gatheringTime, [this] { return isAwaited; });
            const Values values = std::move(*waiting);
            waiting.reset();
            isWriting = true;
            // Storing happens without the lock, so that Write and HasFailed need not wait for the
            // disk.
            lock.unlock();
            const bool isStored = Store(values);
            lock.lock();
            isWriting = false;
            hasFailed = !isStored;
            hasChanged.notify_all();
        }
    }

    bool Store(const Values& values) const
    {
        JsonValue::Members members;
        members.reserve(values.size());
        for (const auto& [key, value] : values)
        {
            // The type held picks the overload of ToJson; the map's order sorts the members by
            // key.
            members.push_back(
                {key, std::visit([](const auto& held) { return ToJson(held); }, value)});
        }
        try
        {
            WriteFile(path, WriteJson(std::move(members), JsonLayout::Indented) + "\n");
            return true;
        }
        catch (const FileError& error)
        {
            LogError(Format("The preferences could not be stored. {0}", error.what()));
            return false;
        }
    }

    const std::string path;
    mutable std::mutex mutex;
    std::condition_variable_any hasChanged;
    std::optional<Values> waiting;
    bool isAwaited = false;
    bool isWriting = false;
    bool hasFailed = false;
    std::jthread thread; ///< the last member: it uses the others
};

// The writer copies the member `path`, as `filePath` is moved from by then. Its thread sleeps
// until the first Write, so it does not touch the file while Load reads it.
PreferenceFile::PreferenceFile(std::string filePath)
    : path(std::move(filePath)),
      writer(std::make_unique<Writer>(path))
{
    Load();
}

PreferenceFile::~PreferenceFile()
{
    // Hands over the last changes, or those of a failed attempt, before the wait; waiting alone
    // would not store them.
    PreferenceFile::Flush();
    WaitUntilStored();
}

void PreferenceFile::Load()
{
    try
    {
        const JsonValue stored = ReadJsonFile(path);
        for (const JsonMember& member : stored.Object())
        {
            Take(member);
        }
        return;
    }
    catch (const FileError& error)
    {
        if (error.reason == FileError::Reason::Missing)
        {
            return; // the first start
        }
        LogError(Format("The preferences cannot be read. {0}", error.what()));
    }
    catch (const JsonError& error)
    {
        LogError(Format("The preferences are damaged. {0}", error.what()));
    }

    // Start afresh, but leave the old file to whoever can save something from it.
    values.clear();
    // For "a.json" the names tried are "a.json.damaged", "a.json.damaged2" and so on, so an
    // earlier kept file is not overwritten.
    std::string kept = path + ".damaged";
    for (int i = 2; FileExists(kept); ++i)
    {
        kept = path + ".damaged" + std::to_string(i);
    }
    try
    {
        MoveFile(path, kept);
    }
    catch (const FileError& error)
    {
        LogError(error.what());
    }
}

void PreferenceFile::Take(const JsonMember& stored)
{
    try
    {
        // Loading leaves `isChanged` false, so a start alone writes nothing. Of two members with
        // the same name the first stays.
        values.emplace(stored.name, FromJson(stored.value));
    }
    catch (const JsonError& error)
    {
        // Caught for each member, so that one odd value does not make Load give up the whole file.
        LogError(Format("The preference \"{0}\" is lost. {1}", stored.name, error.what()));
    }
}

void PreferenceFile::Flush()
{
    // The mark is cleared at handing over, not after storing; asking for a failure is what makes a
    // later flush try again without a new change.
    if (isChanged || writer->HasFailed())
    {
        writer->Write(values);
        isChanged = false;
    }
}

bool PreferenceFile::WaitUntilStored()
{
    // Covers only what was flushed before; with nothing ever written it returns true at once.
    return !writer->WaitForFailure();
}

bool PreferenceFile::HasFailed() const
{
    return writer->HasFailed();
}

} // namespace engine

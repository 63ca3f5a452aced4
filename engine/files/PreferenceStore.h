#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

namespace engine
{

struct JsonMember;

/// Small values that outlive the program, by key. A key holds one value of one type: read as
/// another type it counts as absent. This one only remembers; `PreferenceFile` also stores.
class PreferenceStore
{
public:
    virtual ~PreferenceStore() = default;

    int GetInt(std::string_view key, int otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const;
    std::string GetText(std::string_view key, std::string_view otherwise = "") const;

    void SetInt(std::string_view key, int value);
    void SetFloat(std::string_view key, float value);
    void SetText(std::string_view key, std::string_view value);

    bool Has(std::string_view key) const;
    void Delete(std::string_view key);
    void DeleteAll();

    /// Stores all changes; cheap enough to be called after each of them.
    virtual void Flush();

    /// Waits until what was flushed is safe; false when the last attempt to store failed. The next
    /// flush tries again.
    virtual bool WaitUntilStored() { return true; }

    /// The same without waiting: whether the last attempt that has ended failed.
    virtual bool HasFailed() const { return false; }

protected:
    using Value = std::variant<int, float, std::string>;
    using Values = std::map<std::string, Value, std::less<>>;

    Values values;
    bool isChanged = false; ///< since the last flush

private:
    template <class Type>
    const Type* Find(std::string_view key) const;
    void Set(std::string_view key, Value value);
};

/// Preferences in a JSON file, which is written in the background and replaced as a whole: after a
/// crash it is the old or the new one.
class PreferenceFile : public PreferenceStore
{
public:
    /// Reads the file if there is one. A damaged file is kept beside the new one, and an odd value
    /// is left out, with an error in the log.
    explicit PreferenceFile(std::string path);

    /// Stores what is not stored yet.
    ~PreferenceFile() override;

    void Flush() override;

    bool WaitUntilStored() override;
    bool HasFailed() const override;

private:
    class Writer;

    void Load();
    void Take(const JsonMember& stored);

    std::string path;
    std::unique_ptr<Writer> writer;
};

} // namespace engine

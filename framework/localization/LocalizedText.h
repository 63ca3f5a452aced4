#pragma once

#include "engine/core/Event.h"
#include "framework/pools/Semaphore.h"

#include <string>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace Stavix::Localization
{

/// A text as it stands, or the key of a text that is translated. Without a localisation service a
/// key is shown as it is.
struct LocalizedEntry
{
    static void Describe(engine::TypeBuilder<LocalizedEntry>& type);

    static LocalizedEntry Key(std::string key) { return {true, std::move(key), {}}; }
    static LocalizedEntry Raw(std::string text) { return {false, {}, std::move(text)}; }

    std::string Value() const;

    bool isValueLocalizedStringKey = true;
    std::string localizedStringKey;
    std::string rawString;
};

/// A text for the player, with parameters for its placeholders "{0}", "{1}" and so on. It is
/// translated anew whenever something changes.
class LocalizedText : public engine::Referable
{
public:
    static void Describe(engine::TypeBuilder<LocalizedText>& type);

    LocalizedText() = default;
    explicit LocalizedText(LocalizedEntry entry, std::vector<LocalizedEntry> parameters = {});

    /// What the player is to read.
    const std::string& Value();

    /// The parameters as the player reads them.
    std::vector<std::string> Parameters() const;

    void SetLocalizedStringKey(std::string key);
    void SetRawString(std::string text);

    /// Missing parameters before this one are added, without a text.
    void SetLocalizedStringParameter(int index, std::string key);
    void SetRawStringParameter(int index, std::string text);

    /// Between these, changes are gathered and the text is only translated at the end.
    void BeginBatchEdit() { batchEditingSemaphore.Raise(); }
    void EndBatchEdit();

    /// Translates it now.
    void UpdateValue();

    /// For what this text cannot know of, such as another language.
    void MarkDirty();

    engine::Event<> BecameDirty;
    engine::Event<> ValueUpdated;

private:
    void SetParameterValue(int index, LocalizedEntry parameter);

    LocalizedEntry localizedEntry;
    std::vector<LocalizedEntry> localizedTextParams;

    bool isDirty = true;
    Semaphore batchEditingSemaphore;
    std::string value;
};

} // namespace Stavix::Localization

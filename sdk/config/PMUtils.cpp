#include "sdk/config/PMUtils.h"

#include "sdk/config/Preferences.h"

using namespace engine;

void PMUtils::PlayerPrefsSetDate(const std::string& key, DateTime date)
{
    Preferences().SetText(key, ToText(date, storedDate));
}

DateTime PMUtils::PlayerPrefsGetDate(const std::string& key, DateTime otherwise)
{
    const std::string text = Preferences().GetText(key);
    return text.empty() ? otherwise : ParseDate(text).value_or(otherwise);
}

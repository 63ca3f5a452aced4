/*
 * Builds the whole document as one string and writes it in a single call. SaveLogToRTF puts the
 * colour table and two bold lines in front, lets EntryLines format each message according to its
 * kind, and closes the brace that it opened first.
 */
#include "sdk/config/RTFTool.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"

using namespace engine;

namespace
{

/// White, orange and red, counted from 1.
constexpr const char* colours = "{\\colortbl;\\red255\\green255\\blue255;"
                                "\\red255\\green140\\blue0;\\red255\\green0\\blue0;}";

std::string EntryLines(const LogMessage& entry, std::size_t index)
{
    // Braces delimit groups in RTF: an unescaped "}" in a message would end the document's group
    // early.
    const std::string message =
        StringUtils::ChangeLinkPrefixes(Replace(Replace(entry.text, "{", "\\{"), "}", "\\}"));
    const std::string line = "[" + std::to_string(index) + "] " + message;
    // The number after \cf picks from the colour table: 3 is red for errors, 2 orange for
    // warnings, and 0 the viewer's default.
    switch (entry.kind)
    {
    case LogKind::Error:
    case LogKind::Exception:
        return "\\b \\cf3 " + line + "\\b0 \\\n" + entry.context + "\\\n";
    case LogKind::Warning:
        return "\\b \\cf2 " + line + "\\b0 \\\n";
    default:
        return "\\cf0 " + line + "\\\n";
    }
}

} // namespace

void RTFTool::SaveLogToRTF(const std::string& folderPath, const std::string& fileName,
                           const std::vector<LogMessage>& entries, const std::string& subject,
                           const std::string& firstMessage)
{
    std::string text = "{\n";
    text += colours;
    text += "\n\n";
    text += "\\b " + subject + "\\b0 \\\n";
    text += "\\b " + firstMessage + "\\b0 \\\n";
    for (std::size_t index = 0; index < entries.size(); ++index)
    {
        text += EntryLines(entries[index], index);
    }
    text += "}";

    // A slash left in the name would point into a subfolder: "a/b.rtf" becomes "a-b.rtf".
    const std::string path = folderPath + "/" + Replace(fileName, "/", "-");
    ZQLogger::Info(LogPriority::Low, "RTFTool : SaveLogToRTF: '", path, "'");
    WriteFile(path, text);
}

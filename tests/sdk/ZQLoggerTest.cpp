/*
 * Checks the SDK's logger and the helpers around its settings: which messages pass at which level,
 * how a level is read from text, how a log is saved as RTF and how a plist becomes keys and
 * values. Log messages are caught by a LogCapture, so they can be compared as a whole.
 */
#include "sdk/config/ZQLogger.h"

#include "engine/files/Files.h"
#include "sdk/config/PlistLocalConfig.h"
#include "sdk/config/RTFTool.h"
#include "sdk/config/StringUtils.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

TEST(ZQLogger, TheLevelSaysWhatIsWritten)
{
    const struct
    {
        ShowLogs level;
        std::vector<std::string> infos;
        std::size_t warnings;
    } cases[] = {
        {ShowLogs::NONE, {}, 0},
        {ShowLogs::WARNINGS, {}, 1},
        {ShowLogs::IMPORTANT, {"INFO : high"}, 1},
        {ShowLogs::STANDARD, {"INFO : high", "INFO : usual 1.5"}, 1},
        {ShowLogs::ALL, {"INFO : high", "INFO : usual 1.5", "INFO : low"}, 1},
    };
    const auto writeAll = [] {
        ZQLogger::Info(LogPriority::High, "high");
        // Without a priority a message ranks between High and Low and passes from STANDARD on. The
        // parts are joined into one text.
        ZQLogger::Info("usual ", 1.5f);
        ZQLogger::Info(LogPriority::Low, "low");
        ZQLogger::Warning("careful");
    };
    ZQLogger::EnableDebug();
    for (const auto& [level, infos, warnings] : cases)
    {
        ZQLogger::SetLogsToShow(level);
        // A new capture for each level, so that messages of the level before don't count again.
        engine::LogCapture log;
        writeAll();
        EXPECT_EQ(log.Texts(engine::LogKind::Log), infos);
        EXPECT_EQ(log.Texts(engine::LogKind::Warning).size(), warnings);
    }
    engine::LogCapture log;
    // The level is still ALL from the last case, so the silence comes from this switch alone.
    ZQLogger::DisableDebug();
    writeAll();
    EXPECT_TRUE(log.Messages().empty());
}

TEST(ZQLogger, ConfigurationsNameLevelsInSeveralWays)
{
    EXPECT_EQ(StringUtils::TryGetEnum<ShowLogs>("all"), ShowLogs::ALL);
    EXPECT_EQ(StringUtils::TryGetEnum<ShowLogs>("2"), ShowLogs::IMPORTANT);
    EXPECT_EQ(StringUtils::TryGetEnum<ShowLogs>("9"), std::nullopt);
    EXPECT_EQ(StringUtils::TryGetEnum<ShowLogs>("loud"), std::nullopt);
    EXPECT_EQ(PMLogLevelToShowLogs("LOW"), ShowLogs::ALL);
    // Unlike TryGetEnum above, this reading minds upper and lower case: "low" isn't known and
    // falls back to STANDARD.
    EXPECT_EQ(PMLogLevelToShowLogs("low"), ShowLogs::STANDARD);
}

TEST(ZQLogger, ALogCanBeSavedAsADocument)
{
    TemporaryFolder folder;
    RTFTool::SaveLogToRTF(
        folder.Path(), "12/31/2020.rtf",
        {{engine::LogKind::Error, "{http://x}", "here"}, {engine::LogKind::Log, "fine", ""}}, "Log",
        "First");
    // The slashes of the date became dashes, since they would otherwise name folders. Braces group
    // text in RTF, so those of a message are escaped. An empty detail, as in the second message,
    // adds no line.
    const std::string text = engine::ReadTextFile(folder / "12-31-2020.rtf");
    EXPECT_TRUE(text.ends_with("\\b Log\\b0 \\\n\\b First\\b0 \\\n"
                               "\\b \\cf3 [0] \\{htpt://x\\}\\b0 \\\nhere\\\n"
                               "\\cf0 [1] fine\\\n}"))
        << text;
}

TEST(PlistLocalConfig, ReadsKeysWithTheirValues)
{
    const auto plist = PlistLocalConfig::LoadPlist(
        R"(<?xml version="1.0"?><!DOCTYPE plist PUBLIC "-//X//DTD" "http://x/y.dtd">
           <plist><dict><key>flag</key><true/><key>text</key><string> a </string>
           <!-- said once --><key>list</key><array><string>x</string></array>
           <key>alone</key></dict></plist>)");
    ASSERT_TRUE(plist.has_value());
    // "alone" has no value and is left out. Spaces within a text stay, and an array counts as a
    // key with an empty value.
    EXPECT_EQ(plist->Size(), 3u);
    EXPECT_EQ(*plist->Find("flag"), "true");
    EXPECT_EQ(*plist->Find("text"), " a ");
    EXPECT_EQ(*plist->Find("list"), "");

    EXPECT_EQ(PlistLocalConfig::LoadPlist("<plist><dict>"), std::nullopt);
    EXPECT_EQ(PlistLocalConfig::LoadPlist("<other/>"), std::nullopt);
    // A key given twice refuses the whole document instead of letting one value win.
    EXPECT_EQ(PlistLocalConfig::LoadPlist("<plist><dict><key>a</key><true/><key>a</key><true/>"
                                          "</dict></plist>"),
              std::nullopt);
}

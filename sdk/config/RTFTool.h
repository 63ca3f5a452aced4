#pragma once

#include "engine/core/Log.h"

#include <string>
#include <vector>

/// Writes log lines as a document that people can read and pass on.
class RTFTool
{
public:
    /// Replaces the file; slashes in its name become dashes. Throws a FileError when it cannot be
    /// written.
    static void SaveLogToRTF(const std::string& folderPath, const std::string& fileName,
                             const std::vector<engine::LogMessage>& entries,
                             const std::string& subject, const std::string& firstMessage);
};

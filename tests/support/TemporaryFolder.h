#pragma once

#include <string>

/// An empty folder for one test, which goes with all that is in it.
class TemporaryFolder
{
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::string& Path() const { return path; }

    /// The path of a file in it.
    std::string operator/(const std::string& name) const { return path + "/" + name; }

private:
    std::string path;
};

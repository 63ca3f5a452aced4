/*
 * Makes a uniquely named folder and removes it again with its content.
 */
#include "tests/support/TemporaryFolder.h"

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

TemporaryFolder::TemporaryFolder()
    : path((std::filesystem::temp_directory_path() / "test-XXXXXX").string())
{
    // Replaces the X's within path itself.
    if (!mkdtemp(path.data()))
    {
        throw std::runtime_error("No temporary folder");
    }
}

TemporaryFolder::~TemporaryFolder()
{
    // Takes the error, as a destructor must not throw.
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}

#pragma once

#include "engine/files/Json.h"
#include "tools/compile_content/Campaign.h"
#include "tools/compile_content/DocumentKinds.h"

#include <string>
#include <vector>

/// Turns the documents that people write into the resources that the game reads. Mistakes go to
/// the log as errors, with file and line.
class Compiler
{
public:
    /// Both folders without a "/" at the end.
    Compiler(std::string newSourceFolder, std::string newBuiltFolder);

    /// Compiles a written file, by its path below the source folder.
    void Compile(const std::string& file, const DocumentKind& kind);

    /// Compiles a mission. All of them come before the documents, which hold something of each.
    void CompileMission(const std::string& file);

    /// Adds the missions' hints to those that were written apart.
    void CompileHints(const std::string& file);

    /// Deletes resources whose source is gone, and writes down those that there are.
    void Finish();

private:
    /// Logs what goes wrong, with its place in a file.
    template <class Work>
    void Guard(const std::string& file, Work work) const;

    /// What stays the same keeps its date.
    void Write(const std::string& path, const engine::Bytes& content);

    static void CheckElements(const engine::JsonValue& json, const DocumentKind& kind);
    static void CheckSceneries(const engine::JsonValue& json);

    std::string sourceFolder;
    std::string builtFolder;
    Campaign campaign;
    std::vector<std::string> built; ///< paths below the built folder
};

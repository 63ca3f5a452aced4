#pragma once

#include <string>
#include <vector>

/// Writes down how the player's vehicle drives, as a ghost that a mission ships with.
class GhostWriter
{
public:
    /// @param newFile PATH.run.json
    explicit GhostWriter(std::string newFile) : file(std::move(newFile)) {}

    /// Call in each frame of the drive.
    void Note();

    /// Writes the run, faster than it was, so that only a good player wins. Who is to be followed
    /// takes a little more time.
    void Write(const std::string& mission) const;

private:
    std::string file;
    std::vector<std::string> records;
    std::string end; ///< the record after the last one
    float lastTime = 0.0f; ///< of a record, s on the level's clock
};

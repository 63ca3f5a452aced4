#pragma once

#include "engine/core/Bytes.h"
#include "engine/core/Ref.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Stavix::Assets
{

/// Several files in one, as they are downloaded together. A bundle is in memory once at most, and
/// found there by its name for as long as somebody holds it.
class AssetBundle : public engine::Referable
{
public:
    using Files = std::map<std::string, engine::Bytes, std::less<>>;

    /// The bytes of a bundle file.
    static engine::Bytes Pack(std::string_view name, const Files& files);

    /// Null when the bytes are no bundle, or one of that name is in memory already.
    static std::shared_ptr<AssetBundle> Load(engine::ByteView bytes);

    /// Null when none of that name is in memory.
    static std::shared_ptr<AssetBundle> FindLoaded(std::string_view name);

    const std::string& Name() const { return name; }

    /// Null when it has no such file.
    const engine::Bytes* File(std::string_view fileName) const;

private:
    AssetBundle(std::string newName, Files newFiles);

    std::string name;
    Files files;
};

} // namespace Stavix::Assets

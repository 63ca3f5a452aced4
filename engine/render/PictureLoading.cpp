/*
 * Decodes a picture in the background and hands it over as a texture. Start returns at once,
 * Decode stores either a picture or an error, and Take belongs after IsDone.
 */
#include "engine/render/PictureLoading.h"

#include "engine/core/Background.h"
#include "engine/files/Files.h"

namespace engine
{

std::shared_ptr<PictureLoading> PictureLoading::Start(Source source)
{
    auto loading = std::make_shared<PictureLoading>();
    loading->source = std::move(source);
    // The weak pointer lets the work be skipped when nobody holds the loading any more.
    RunInBackground([waiting = std::weak_ptr(loading)] {
        if (const std::shared_ptr<PictureLoading> wanted = waiting.lock())
        {
            wanted->Decode();
        }
    });
    return loading;
}

void PictureLoading::Decode()
{
    try
    {
        if (!source.file.empty())
        {
            source.bytes = AsText(ReadFile(source.file));
        }
        picture = DecodePicture(AsBytes(source.bytes), source.largestSide);
    }
    catch (const std::exception& problem)
    {
        error = problem.what();
    }
    // Only bytes that could be decoded are kept; a failed write leaves the picture usable.
    if (error.empty() && !source.keepIn.empty())
    {
        try
        {
            WriteFile(source.keepIn, source.bytes);
        }
        catch (const FileError& problem)
        {
            keepError = problem.what();
        }
    }
    source.bytes = {};
    // Comes last, since a thread that sees it set may read the other fields.
    isDone = true;
}

std::unique_ptr<Texture> PictureLoading::Take()
{
    if (picture.pixels.empty())
    {
        return nullptr;
    }
    // The exchange empties the picture, so a second call returns null.
    auto texture = std::make_unique<Texture>(std::exchange(picture, {}));
    texture->SetWrap(TextureWrap::Clamp);
    texture->hasSmallerVersions = false; // they would take longer than the picture itself
    return texture;
}

} // namespace engine

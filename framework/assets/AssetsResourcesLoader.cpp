/*
 * Turns a file on disk into a texture or an asset bundle and ends the request that asked for it.
 * Both overloads first put the request in the Loading state; the result is then stored in the
 * request before Succeed or Fail is called. A texture is finished before the call returns, while a
 * bundle is left to the main thread queue.
 */
#include "framework/assets/AssetsResourcesLoader.h"

#include "engine/core/MainThreadQueue.h"
#include "engine/render/Texture.h"
#include "framework/assets/AssetsRequestStatusCode.h"
#include "framework/log/Log.h"

namespace Stavix::Assets::AssetsResourcesLoader
{
namespace
{

// Gives null both for a file that cannot be read and for bytes that cannot be decoded; the log
// tells which.
std::shared_ptr<engine::Texture> ReadTexture(const std::string& path,
                                             TargetDirectory targetDirectory)
{
    const std::optional<engine::Bytes> bytes = FileUtility::ReadBinaryFile(path, targetDirectory);
    if (!bytes)
    {
        Log::WarningFormat("Resource \"{0}\" is read as null, please check if file exist.", path);
        return nullptr;
    }
    // A decoding error is caught here so that the caller still gets to end its request with Fail.
    try
    {
        return engine::Texture::FromBytes(*bytes);
    }
    catch (const std::exception& error)
    {
        Log::Warning(error.what());
        return nullptr;
    }
}

void OpenBundle(BundleRequest& request, const std::string& path, TargetDirectory targetDirectory)
{
    const std::optional<engine::Bytes> bytes = FileUtility::ReadBinaryFile(path, targetDirectory);
    // An unread file and a bundle that Load gives back as null end in the same failure.
    request.bundle = bytes ? AssetBundle::Load(*bytes) : nullptr;
    if (request.bundle != nullptr)
    {
        request.Succeed();
    }
    else
    {
        request.Fail("Requested asset bundle cannot be loaded. Make sure it has not been loaded "
                     "already.",
                     AssetsRequestStatusCode::ResourceLoadFailed);
    }
}

} // namespace

void LoadResourceFromFile(const std::shared_ptr<TextureRequest>& request, const std::string& path,
                          TargetDirectory targetDirectory)
{
    request->BeginLoading();
    if (request->textureLoadArgs.format != TextureLoadArgs::defaultFormat)
    {
        Log::WarningFormat("Current platform does not support this format {0}. The texture will be "
                           "decompressed.",
                           request->textureLoadArgs.format);
    }
    // Set before Succeed, since those told of the end will look for the picture here.
    request->loadedTexture = ReadTexture(path, targetDirectory);
    if (request->loadedTexture != nullptr)
    {
        Log::InfoFormat("Loaded Texture from path {0}.", path);
        request->Succeed();
    }
    else
    {
        request->Fail("Requested texture cannot be loaded. Make sure it is encoded as jpg or png.",
                      AssetsRequestStatusCode::ResourceLoadFailed);
    }
}

void LoadResourceFromFile(const std::shared_ptr<BundleRequest>& request, const std::string& path,
                          TargetDirectory targetDirectory)
{
    request->BeginLoading();
    // Captured by value because the call has returned by the time this runs; the shared pointer
    // keeps the request alive until then.
    engine::PostToMainThread(
        [request, path, targetDirectory] { OpenBundle(*request, path, targetDirectory); });
}

} // namespace Stavix::Assets::AssetsResourcesLoader

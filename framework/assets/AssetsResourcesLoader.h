#pragma once

#include "framework/assets/AssetRequest.h"
#include "framework/utility/FileUtility.h"

#include <string>

/// Makes files into what requests ask for. The request then ends, well or not.
namespace Stavix::Assets::AssetsResourcesLoader
{

void LoadResourceFromFile(const std::shared_ptr<TextureRequest>& request, const std::string& path,
                          TargetDirectory targetDirectory);

/// Done in the next frame.
void LoadResourceFromFile(const std::shared_ptr<BundleRequest>& request, const std::string& path,
                          TargetDirectory targetDirectory);

} // namespace Stavix::Assets::AssetsResourcesLoader

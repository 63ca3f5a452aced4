#pragma once

#include "engine/core/Event.h"
#include "engine/net/HttpClient.h"

#include <string>

namespace PellorGhost
{

/// Sends ghost runs and texts to an upload server, where there is one.
class ServerConnect
{
public:
    /// Of the upload server; empty: nothing is sent.
    static inline std::string URL;

    /// The file is called folder + name + extension; the server gets it under its name with the
    /// present date before it.
    static void UploadFile(const std::string& filePath, const std::string& fileName,
                           const std::string& fileExtension, const std::string& mimeType);
    static void SaveOnServer(const std::string& data, const std::string& fileName);
    static void UploadData(std::vector<engine::HttpRequest::Part> form, const std::string& url);

    static inline engine::Event<const std::string&> DataUploaded; ///< with the server's answer
    static inline engine::Event<const std::string&> FailedWhenConnectingWithServer;
};

} // namespace PellorGhost

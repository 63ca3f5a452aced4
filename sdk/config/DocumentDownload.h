#pragma once

#include "engine/net/HttpClient.h"

#include <memory>
#include <string>

/// Asks a server for a document of the SDK: a configuration, a list, an answer to a question. One
/// that sends more than such a document can have, or takes too long, has failed.
/// @param patience s for everything
std::shared_ptr<engine::HttpTransfer> DownloadDocument(engine::HttpRequest request,
                                                       float patience = 60);
std::shared_ptr<engine::HttpTransfer> DownloadDocument(const std::string& url);

#pragma once

#include <pugixml.hpp>

#include <string>

/// All text inside an XML node, in order, however deep.
std::string InnerText(pugi::xml_node node);

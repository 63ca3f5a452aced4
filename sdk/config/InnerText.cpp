/*
 * Gathers the text below an XML node by letting pugixml walk the tree with a collector.
 */
#include "sdk/config/InnerText.h"

namespace
{

struct TextCollector : pugi::xml_tree_walker
{
    bool for_each(pugi::xml_node& node) override
    {
        if (node.type() == pugi::node_pcdata || node.type() == pugi::node_cdata)
        {
            text += node.value();
        }
        // Returning false would end the whole walk.
        return true;
    }

    std::string text;
};

} // namespace

std::string InnerText(pugi::xml_node node)
{
    TextCollector collector;
    // The walk visits only descendants, so the node's own value must be put in first; for an
    // element it is empty.
    collector.text = node.value(); // of a comment
    node.traverse(collector);
    return collector.text;
}

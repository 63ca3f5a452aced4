#pragma once

#include "engine/core/Vector.h"
#include "sdk/config/testing/TesterScreen.h"
#include "sdk/core/SdkTypes.h"

#include <string>
#include <utility>
#include <vector>

/// Shows testers a table of keys and values, by key, in pages. Secrets are covered.
class XmlDisplayGUI final : public TesterScreen
{
public:
    static void Describe(engine::TypeBuilder<XmlDisplayGUI>& type);

    using Table = std::vector<std::pair<std::string, std::string>>;

    void Show(const TextDictionary& table, const std::string& newHeaderKey = "KEY",
              const std::string& newHeaderValue = "VALUE");

    const Table& Rows() const { return rows; }

protected:
    void Draw() override;

private:
    void DrawHeader();

    std::string headerKey;
    std::string headerValue;
    Table rows;
    std::size_t firstRow = 0; ///< of the present page
    engine::Vector2 scrollPosition;
};

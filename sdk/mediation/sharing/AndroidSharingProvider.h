#pragma once

#include "sdk/core/providers/IProvider.h"
#include "sdk/core/providers/ServiceProviders.h"

/// Opens the phone's share panel, with which the player sends something through any application.
class AndroidSharingProvider final : public IProvider, public ISharingProvider
{
public:
    using Text = const std::string&;

    static void Describe(engine::TypeBuilder<AndroidSharingProvider>& type);

    /// Shares the items as one text. This system chooses the panel's position itself.
    void OpenSharePanel(const std::vector<std::string>& items, Text mailTitle,
                        engine::Vector2 position) override;
    void OpenSharePanel(Text message, engine::Ref<engine::Texture> picture,
                        Text mailTitle) override;
};

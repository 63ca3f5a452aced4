#pragma once

class PMProvidersManager;

/// Excludes the providers that the remote parameters name: by tag, by device, and by the version of
/// the system, the application or the SDK.
///
///     PM_EXCLUDE_PROVIDERS                  AA;SS
///     PM_EXCLUDE_PROVIDER_BY_DEVICE         AA-Unknown,Tablet
///     PM_EXCLUDE_PROVIDER_WITH_APP_VERSION  AA-1.5;>SS-2.0      up to 1.5; from 2.0 on
void ExcludePlugins(PMProvidersManager& providers);

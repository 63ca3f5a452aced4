/*
 * Checks which addresses are opened, how one reaches the desktop's opener program, and that host
 * names are looked up. A recording opener notes accepted addresses without launching anything; the
 * desktop opener is run for real, against a small script that stands in for xdg-open.
 */
#include "engine/net/AddressOpener.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/net/Network.h"
#include "tests/support/RecordingAddressOpener.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

using namespace engine;

TEST(AddressOpener, OpensOnlyAddressesOfKnownKinds)
{
    RecordingAddressOpener opener;
    const std::vector<std::string> good = {"http://a", "HTTPS://a?b", "mailto:a@b", "market://c"};
    for (const std::string& address : good)
    {
        opener.Open(address);
    }
    // Each refused address must leave exactly one warning. A fresh capture per address keeps the
    // counts apart, and upper-case schemes such as HTTPS count as known.
    for (const char* address : {"file:///etc/passwd", "javascript:x", "http", "", "/bin/sh", "-x"})
    {
        LogCapture log;
        opener.Open(address);
        EXPECT_EQ(log.Texts(LogKind::Warning).size(), 1u) << address;
    }
    EXPECT_EQ(opener.opened, good);
}

TEST(AddressOpener, HandsTheAddressOverAsOneArgument)
{
    const TemporaryFolder folder;
    // The script ends every argument with a bar, so a split address would show several. It writes
    // to a .part file and renames it, so the loop below never finds a half-written .args file.
    WriteFile(folder / "xdg-open",
              "#!/bin/sh\nprintf '%s|' \"$@\" >\"$0.part\"\nmv \"$0.part\" \"$0.args\"\n");
    std::filesystem::permissions(folder / "xdg-open", std::filesystem::perms::owner_all);
    // The folder comes first in PATH, so this xdg-open is found before an installed one.
    setenv("PATH", (folder.Path() + ":" + std::getenv("PATH")).c_str(), 1);

    DesktopAddressOpener().Open("http://a/?b=c d;touch $(x)&'\"");

    // The script may still be running when Open returns, so its result is awaited.
    while (!FileExists(folder / "xdg-open.args"))
    {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_EQ(ReadTextFile(folder / "xdg-open.args"), "http://a/?b=c d;touch $(x)&'\"|");
}

TEST(Network, LooksUpHosts)
{
    EXPECT_NO_THROW(Network().LookUp("localhost"));
    // The .invalid domain is reserved and never resolves.
    EXPECT_THROW(Network().LookUp("no-such-host.invalid"), std::runtime_error);
}

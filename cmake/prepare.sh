# Shared by ./play and ./test: install the missing packages, then build. Run from the repository.

fail()
{
    echo "$*" >&2
    exit 1
}

as_root()
{
    if [ "$(id -u)" = 0 ]; then
        "$@"
    else
        sudo "$@"
    fi
}

install_packages()
{
    command -v dpkg-query >/dev/null ||
        fail "This needs Debian 12, or a system like it. Packages needed: cmake/packages.txt"

    local wanted installed missing log
    wanted=$(grep -v '^#' cmake/packages.txt | sort)
    installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u)
    missing=$(comm -23 <(echo "$wanted") <(echo "$installed") | xargs)
    [ -n "$missing" ] || return 0

    if [ "$(id -u)" != 0 ] && ! { command -v sudo && sudo -v; } >/dev/null; then
        fail "These packages are missing, and only root or a user of sudo can install them:
    $missing"
    fi

    echo "Installing $missing"
    log=$(mktemp)
    if ! { as_root apt-get update &&
        as_root env DEBIAN_FRONTEND=noninteractive \
            apt-get install --yes --no-install-recommends $missing; } >"$log" 2>&1; then
        tail -n 20 "$log" >&2
        fail "Packages could not be installed (all that apt-get said: $log). Is there a network?"
    fi
    rm "$log"
}

# build PRESET FOLDER [TARGET...]
build()
{
    local preset=$1 folder=$2 output
    shift 2
    if [ -n "$(find "$folder" ! -writable -print -quit 2>/dev/null)" ]; then
        fail "The folder $folder was built by another user, such as root, and can't be changed by you.
Take it over with:  sudo chown -R $(id -un) $folder"
    fi
    if [ ! -f "$folder/build.ninja" ]; then
        output=$(cmake --preset "$preset" 2>&1) || fail "$output
The build could not be set up: see above."
    fi

    # A terminal shows how far the build is; a log needs only the errors.
    if [ -t 1 ]; then
        ninja -C "$folder" "$@"
    else
        output=$(ninja -C "$folder" --quiet "$@" 2>&1) || ! echo "$output" >&2
    fi || fail "The build failed: the first error above says why."
}

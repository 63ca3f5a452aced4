# Shared by ./play and ./test. Run from the repository.

trap 'exit 130' INT # who presses Ctrl+C knows why it ended

fail()
{
    echo "$*" >&2
    exit 1
}

# build PRESET FOLDER [TARGET...]
build()
{
    local preset=$1 folder=$2 output cache
    shift 2
    mkdir -p "$folder" 2>/dev/null ||
        fail "You can't write to $PWD, where the game is built. Copy it into a folder of your own."
    if [ -n "$(find "$folder" ! -writable -print -quit 2>/dev/null)" ]; then
        fail "The folder $folder was built by another user, such as root, and can't be changed by you.
Root can give it to you:  chown -R $(id -un) '$PWD/$folder'"
    fi

    # Whoever has no home to write to builds without the compiler's cache.
    cache=$(ccache --get-config cache_dir 2>/dev/null)
    mkdir -p "$cache" 2>/dev/null && [ -w "$cache" ] || export CCACHE_DISABLE=1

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

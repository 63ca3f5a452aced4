#!/bin/bash
# run-game.sh GAME: starts the game without a screen, a sound card or saved data, lets it play for a
# while, and closes it with its terminal. It must still be running then, and end cleanly.

home=$(mktemp -d)
trap 'rm -rf "$home"' EXIT
export HOME=$home XDG_{CACHE,CONFIG,DATA,STATE}_HOME=$home XDG_RUNTIME_DIR=$home
export SDL_VIDEODRIVER=offscreen SDL_AUDIODRIVER=dummy ALSOFT_DRIVERS=null
export ASAN_OPTIONS=detect_leaks=0 # graphics drivers keep a little memory for good

"$1" &
game=$!
until compgen -G "$home/*/preferences.json" >/dev/null || ! kill -s 0 "$game" 2>/dev/null; do
    sleep 0.1 # until the player's file tells that it has begun
done
sleep 4
kill -s HUP "$game" 2>/dev/null || { echo "The game ended by itself." && exit 1; }
wait "$game"

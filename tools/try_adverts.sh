#!/bin/bash
# Starts the game as a new player, with the SDK's own campaign from a web server on this machine.
#
#   tools/try_adverts.sh [what build/drive takes]

set -e
cd "$(dirname "$0")/.."
home=$(mktemp -d)
python3 -m http.server 8123 --bind 127.0.0.1 --directory build/promotion >"$home/server.log" 2>&1 &
server=$!
trap 'kill $server; rm -r "$home"' EXIT
until (: </dev/tcp/127.0.0.1/8123) 2>/dev/null; do
    kill -0 $server # it may have failed to start
    sleep 0.1
done

# Testers may set the address of the remote configuration.
data=$home/data/com.drive.game
mkdir -p "$data"
echo '{"PM_NEW_START_CNF_FOR_TEST": "http://127.0.0.1:8123/configuration.xml"}' >"$data/preferences.json"
XDG_DATA_HOME=$home/data build/drive "$@"

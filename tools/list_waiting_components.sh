#!/bin/bash
# Lists the components that neither content/ nor other code names: they wait for somebody to use
# them. Tests don't count.
#
#   tools/list_waiting_components.sh

cd "$(dirname "$0")/.." || exit
git ls-files -z engine device framework sdk game 'content/*.json' 'content/*.csv' |
    xargs -0 -s 1000000 awk '
    FILENAME ~ /\.(h|cpp)$/ { sub("//.*", ""); sub("^#include.*", "") }

    FILENAME ~ /RegisterTypes\.cpp$/ {
        if (match($0, /Add<[A-Za-z0-9_:]+>/)) {
            name = substr($0, RSTART + 4, RLENGTH - 5)
            sub(".*:", "", name)
            registered[name]
        }
        next
    }

    # Where a class is declared, and what it is a kind of.
    match($0, /^ *class [A-Za-z0-9_]+( final)? : public [A-Za-z0-9_:]+/) {
        split(substr($0, RSTART, RLENGTH), word, " +")
        name = word[word[1] == "" ? 3 : 2]
        base[name] = word[length(word)]
        sub(".*:", "", base[name])
        home[name] = FILENAME
        sub("\\.[a-z]+$", "", home[name])
    }

    # Within its own files only a template argument or a base is a use: Ref<Siren>.
    {
        own = FILENAME
        sub("\\.[a-z]+$", "", own)
        gsub("TypeBuilder<[A-Za-z0-9_:]+>", "")
        for (line = $0; match(line, /[A-Za-z0-9_:]+/); line = substr(line, RSTART + RLENGTH)) {
            isPart = substr(line, 1, RSTART - 1) ~ /(<|public )$/
            count = split(substr(line, RSTART, RLENGTH), word, ":+")
            for (i = 1; i <= count; ++i) isPart ? used[word[i]] : places[word[i], own]
        }
    }

    function IsComponent(name) {
        return name == "Component" || (name in base && IsComponent(base[name]))
    }

    END {
        for (place in places) {
            split(place, word, SUBSEP)
            if (word[2] != home[word[1]]) used[word[1]]
        }
        for (name in registered)
            if (!(name in used) && IsComponent(name)) print name "  " home[name] ".h"
    }' | sort

#!/bin/bash
# Lists the components that neither content/ nor other code names: they wait for somebody to use
# them. Tests don't count.
#
#   tools/list_waiting_components.sh

cd "$(dirname "$0")/.." || exit
git ls-files -z engine device framework sdk game tools 'content/*.json' 'content/*.csv' |
    xargs -0 -s 1000000 awk '
    function WithoutEnding(file) { sub("\\.[a-z]+$", "", file); return file }
    function LastWord(text) { sub("[\";]$", "", text); sub(".*[^A-Za-z0-9_]", "", text); return text }

    # Notes the last word of whatever is like the pattern in this line, and where it stands.
    function Note(places, pattern,    line) {
        for (line = $0; match(line, pattern); line = substr(line, RSTART + RLENGTH))
            places[LastWord(substr(line, RSTART, RLENGTH)), own]
    }

    FNR == 1 { own = WithoutEnding(FILENAME) }

    FILENAME ~ /\.json$/ { Note(uses, "\"type\": *\"[A-Za-z0-9_.+]+"); next }
    FILENAME ~ /\.csv$/ { Note(uses, "[A-Za-z0-9_]+"); next }

    FILENAME ~ /RegisterTypes\.cpp$/ {
        if (match($0, /Add<[A-Za-z0-9_:]+/)) registered[LastWord(substr($0, RSTART, RLENGTH))]
        next
    }

    /^#include "/ { split($0, part, "\""); includes[WithoutEnding(part[2]), own]; next }
    { sub("//.*", ""); gsub(/TypeBuilder<[A-Za-z0-9_:]+>|(Create|Field|Property|Value)\("[^"]*"/, "") }
    match($0, /^ *class [A-Za-z0-9_]+( final)? : public [A-Za-z0-9_:]+/) {
        base[$2] = LastWord(substr($0, RSTART, RLENGTH))
        home[$2] = own
    }
    {
        Note(uses, "^ *class [A-Za-z0-9_]+;")
        Note(uses, "\"[A-Za-z0-9_]+\"")
        Note(words, "[A-Za-z0-9_]+")
        Note(parts, "(<|public )[A-Za-z0-9_:]+") # Ref<Siren>
    }

    function IsComponent(name) {
        return name == "Component" || (name in base && IsComponent(base[name]))
    }

    END {
        for (use in uses) { split(use, word, SUBSEP); used[word[1]] }
        # A word may mean something else where the header of the component is not included.
        for (use in words) {
            split(use, word, SUBSEP)
            if ((home[word[1]], word[2]) in includes && word[2] != home[word[1]]) used[word[1]]
        }
        for (name in registered)
            if (!(name in used) && !((name, home[name]) in parts) && IsComponent(name))
                print name "  " home[name] ".h"
    }' | sort

#!/bin/bash
# Compiles a small content folder: good content gives documents and exit code 0, a mistake is told
# with its file and line.
#
#   compile-content.sh TOOL LAYERS   the tool, and the file with the layers' names

set -e
tool=$1
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT

fail()
{
    echo "$*"
    exit 1
}

mkdir -p "$folder"/content/{Levels/Quarnel,Moldins/PerLevel/Props,Scenes} "$folder/built"
cp "$2" "$folder/content"
echo '{"name": "Cone"}' > "$folder/content/Moldins/PerLevel/Props/Cone.template.json"
level="$folder/content/Levels/Quarnel/level01.level.json"
cat > "$level" << END
{
    // The player's car is what the player says.
    "Settings": {"TargetTime": 40},
    "Elements": {
        "Vehicles/Car": [{}],
        "Props/Cone": [{"ElementParameters": {
            "LevelElementParameters.MinimumPerformanceClass": {"type": "DevicePerformanceClass", "value": "Slow"}}}]
    }
}
END
"$tool" "$folder/content" "$folder/built" || fail "good content has to compile"
document="$folder/built/Levels/Quarnel/level01.document"
grep --quiet --text "Props/Cone" "$document" || fail "the level's document lacks its elements"

# expect PATTERN: the tool has to fail with a line like this.
expect()
{
    if "$tool" "$folder/content" "$folder/built" 2> "$folder/mistakes"; then
        fail "this has to be a mistake: $1"
    fi
    grep --quiet "$1" "$folder/mistakes" || fail "expected $1, got: $(< "$folder/mistakes")"
}

sed -i 's/TargetTime/TargetTme/' "$level"
expect 'level01.level.json:3:.*no field "TargetTme"'
sed -i 's/TargetTme/TargetTime/; s/Props.Cone/Props\/Cane/' "$level"
expect 'level01.level.json:6:.*no template "Moldins/PerLevel/Props/Cane"'
echo '{"objects": [{"layer": "Moon"}]}' > "$folder/content/Scenes/sky.scene.json"
expect 'sky.scene.json:1:.*no layer "Moon"'

sed -i 's/Cane/Cone/' "$level"
echo '{"name": "Gate", "components": [{"type": "Waypoint"}]}' \
    > "$folder/content/Moldins/PerLevel/Props/Flag.template.json"
sed -i 's/^    "Elements": {/&\n"Props\/Flag": [{"ElementParameters": {"index": 0}}, {"ElementParameters": {"index": 2}}],/' "$level"
expect 'level01.level.json:1:.*waypoints.*count'
sed -i 's/"index": 2//' "$level"
expect 'level01.level.json:1:.*waypoints.*count'
sed -i '/Props.Flag/d' "$level"
rm "$folder/content/Scenes/sky.scene.json"

# A mission becomes a level. Its elements know their parameters.
mkdir -p "$folder"/content/{Missions,Moldins/PerLevel/{Light,Traffic}}
echo '{"name": "Road", "components": [{"type": "MissionRoad"}]}' \
    > "$folder/content/Moldins/PerLevel/Traffic/Road.template.json"
echo '{"objects": []}' > "$folder/content/Scenes/game_town.scene.json"
for element in TimeOfDay Gate; do
    echo '{"name": "Element", "components": [{"type": "ChangeDayTime"}]}' \
        > "$folder/content/Moldins/PerLevel/Light/$element.template.json"
done
echo '{"name": "Element", "components": [{"type": "Fire"}]}' \
    > "$folder/content/Moldins/PerLevel/Light/Fire.template.json"
mission="$folder/content/Missions/level02.mission.json"
cat > "$mission" << END
{
    "seconds": 10,
    "road": [[0, 0], {"Gate": [0, 20], "colour": 1}]
}
END
expect 'level02.mission.json:3:.*Gate has no "colour", but timeSet'
sed -i 's/colour/timeSet/; s/Gate/Goat/' "$mission"
expect 'level02.mission.json:3:.*"Goat" is no element'
sed -i 's/Goat/Gate/; s/"seconds"/"aeroplane": "Kite", &/' "$mission"
expect 'level02.mission.json:3:.*"aeroplane" lands on a Runway'
sed -i 's/"aeroplane": "Kite", //; s/"seconds"/"things": {"Fire": [{"at": [0, 4], "Size": [1, 2]}]}, &/' "$mission"
expect 'level02.mission.json:2:.*3 numbers, not 2'
sed -i 's/"Size": \[1, 2\]/"Size": [1, 2, 1]/' "$mission"
"$tool" "$folder/content" "$folder/built" || fail "a good mission has to compile"
grep --quiet --text "Light/Gate" "$folder/built/Levels/Quarnel/level02.document" ||
    fail "the mission's level lacks its elements"
mkdir "$folder/content/Copies"
cp "$mission" "$folder/content/Copies"
expect 'level02.mission.json:1:.*another file makes "Levels/Quarnel/level02.document"'
rm -r "$folder/content/Copies"

rm "$level"
"$tool" "$folder/content" "$folder/built" || fail "what is left has to compile"
[ ! -e "$document" ] || fail "the document has to go with its source"

/*
 * Holds the table that ties the ending of a written file to its type, its stored form and the
 * folder of its templates, and finds the entry for a path.
 */
#include "tools/compile_content/DocumentKinds.h"

#include "engine/core/TypeBuilder.h"
#include "game/level/GameConfig.h"
#include "game/level/LevelData.h"
#include "game/mission/hints/HintsDataManager.h"
#include "game/rewind/ghosts/GhostRecordsTable.h"
#include "game/vehicles/VehicleSettingsData.h"

using engine::DocumentForm;
using engine::TypeOf;

std::span<const DocumentKind> DocumentKinds()
{
    // Static, because callers keep a span or a pointer into it. Types are given as functions,
    // which run only when a caller asks for the type.
    static const DocumentKind kinds[] = {
        {".level.json", &TypeOf<VorurazIvoz::Levels::LevelData>, DocumentForm::Binary,
         "Moldins/PerLevel/"},
        {".game.json", &TypeOf<VorurazIvoz::GameConfiguration::GameConfig>, DocumentForm::Binary,
         ""},
        {".vehicle.json", &TypeOf<VorurazIvoz::VehicleSettings::VehicleSettingsData>,
         DocumentForm::Xml, ""},
        {".run.json", &TypeOf<PellorGhost::GhostRecordsTable>, DocumentForm::Binary, ""},
        {".tips.json", &TypeOf<HintsDataManager::Tips>, DocumentForm::Xml, ""},
    };
    return kinds;
}

const DocumentKind* FindDocumentKind(std::string_view file)
{
    const std::span<const DocumentKind> kinds = DocumentKinds();
    const auto found = std::find_if(kinds.begin(), kinds.end(), [&](const DocumentKind& kind) {
        return file.ends_with(kind.suffix);
    });
    // Gives null when no suffix fits. No suffix is the end of another, so the order of the table
    // doesn't matter.
    return found != kinds.end() ? &*found : nullptr;
}

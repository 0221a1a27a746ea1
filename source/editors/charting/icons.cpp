#include "editors/ChartingState.h"
#include "objects/Character.h"
#include "settings/content_files.h"

namespace editors {

Array<> ChartingState::loadHealthIconFromCharacter(String character) const {
    for (const String& name : {character, Character::DEFAULT_CHARACTER}) {
        const String path = findContent("characters/" + name + ".json");
        const Record file = path.isNull() ? nullptr : readRecord(path);
        if (!file.isNull()) return {file["healthicon"].toText(), file["hasVictory"].toBool()};
    }
    return {"face", false};
}

// Who sings the section stands on the left.
void ChartingState::updateHeads() {
    const ChartSection section = _song.notes[curSec];
    auto show = [this](const Ref<HealthIcon>& icon, const String& character) {
        const Array<> found = loadHealthIconFromCharacter(character);
        icon->changeIcon(found[0].text(), found[1].toBool());
    };
    show(leftIcon, section.mustHitSection ? _song.player1 : _song.player2);
    show(rightIcon, section.mustHitSection ? _song.player2 : _song.player1);
    if (section.gfSection) leftIcon->changeIcon("gf", false);
}

} // namespace editors

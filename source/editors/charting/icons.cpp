/*
 * Shows the icons of the section's two sides, chosen by mustHitSection and looked up in each
 * character's file.
 */
#include "editors/ChartingState.h"
#include "objects/Character.h"

namespace editors {

Array<> ChartingState::loadHealthIconFromCharacter(String character) const {
    const CharacterDefinition file = Character::fileOf(character);
    // Without an image in the definition the plain face stands in, with no victory picture.
    if (file.image.isNull()) return {"face", false};
    return {file.healthicon, file.hasVictory};
}

// Who sings the section stands on the left.
void ChartingState::updateHeads() {
    const ChartSection section = shownSection();
    auto show = [this](const Ref<HealthIcon>& icon, const String& character) {
        const Array<> found = loadHealthIconFromCharacter(character);
        icon->show(found[0].text(), found[1].toBool());
    };
    show(leftIcon, section.mustHitSection ? _song.player1 : _song.player2);
    show(rightIcon, section.mustHitSection ? _song.player2 : _song.player1);
    // Comes last because it replaces the icon the left side has just been given.
    if (section.gfSection) leftIcon->show("gf", false);
}

} // namespace editors

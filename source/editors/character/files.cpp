/*
 * Lists the characters there are, begins one from a template and saves the edited one. What is
 * saved comes from two places: the figure supplies a value for each known field, and the record
 * being edited then overrides it wherever it has its own. The name changes only once saving
 * reports the one that was used.
 */
#include "editors/CharacterEditorState.h"
#include "editors/content_list.h"
#include "editors/editor_files.h"
#include "editors/panel.h"
#include "runtime/std/Json.h"
#include "settings/Paths.h"

namespace editors {

// Says nothing of hasVictory or noteSkin; saveCharacter adds those from the figure.
static constexpr char TEMPLATE[] = R"({
    "animations": [
        {"anim": "idle", "name": "Dad idle dance", "fps": 24, "loop": false,
         "hookToSongSpeed": false, "indices": [], "offsets": [0, 0]},
        {"anim": "singLEFT", "name": "Dad Sing Note LEFT", "fps": 24, "loop": false,
         "hookToSongSpeed": false, "indices": [], "offsets": [0, 0]},
        {"anim": "singDOWN", "name": "Dad Sing Note DOWN", "fps": 24, "loop": false,
         "hookToSongSpeed": false, "indices": [], "offsets": [0, 0]},
        {"anim": "singUP", "name": "Dad Sing Note UP", "fps": 24, "loop": false,
         "hookToSongSpeed": false, "indices": [], "offsets": [0, 0]},
        {"anim": "singRIGHT", "name": "Dad Sing Note RIGHT", "fps": 24, "loop": false,
         "hookToSongSpeed": false, "indices": [], "offsets": [0, 0]}
    ],
    "no_antialiasing": false, "image": "characters/DADDY_DEAREST", "position": [0, 0], "healthicon": "face",
    "flip_x": false, "healthbar_colors": [161, 161, 161], "camera_position": [0, 0], "sing_duration": 6.1,
    "scale": 1
})";

// Without a name the editor opens "spooky".
CharacterEditorState::CharacterEditorState(String name, bool goToPlayState)
    : daAnim(name.isNull() ? "spooky" : name), goToPlayState(goToPlayState), TemplateCharacter(TEMPLATE) {}

void CharacterEditorState::reloadCharacterDropDown() {
    characterList = listContent("characters", ".json", true).keys();
    fillList(*charDropDown, characterList, daAnim);
}

void CharacterEditorState::loadTemplate() {
    // Parsed anew each time, so changes made to one character begun from it can't show up in the
    // next. daAnim stays: the template becomes the content of the character that is being edited.
    characterFile = CharacterDefinition{haxe::Json::parse(TemplateCharacter).to<Record>()};
    beginWork(characterFile, pathOfWork());
    curAnim = 0;
    reloadCharacterImage();
    reloadCharacterOptions();
    lookAtFigure();
}

// What was drawn anew shows at once.
void CharacterEditorState::forgetPictures() {
    // This goes by the image the record names at the moment, so it must run before another record
    // is taken over. The figures aren't changed by it; callers make them again afterwards.
    Paths::forgetImage(characterFile.image);
    Paths::forgetImage(characterFile.image + "/spritemap"); // of a texture atlas
    leHealthIcon->reload();
}

// Whatever the file says, with what the game takes for the rest.
void CharacterEditorState::saveCharacter() {
    Record file{{"animations", character->animationsArray},
                {"no_antialiasing", character->noAntialiasing},
                {"image", character->imageFile},
                {"position", character->positionArray},
                {"hasVictory", character->hasVictory},
                {"healthicon", character->healthIcon},
                {"flip_x", character->originalFlipX},
                {"healthbar_colors", character->healthColorArray},
                {"camera_position", character->cameraPosition},
                {"noteSkin", character->noteSkin},
                {"sing_duration", character->singDuration},
                {"scale", character->jsonScale}};
    // Comes second so that the record wins. A file that gives a scale of 2 and no sing_duration
    // keeps its 2 and gets the figure's duration. Fields this editor doesn't know are carried over
    // as well.
    for (const String& key : characterFile.fields()) file.set(key, characterFile[key]);
    saveWork(file, "characters", nameOfWork(fileNameFor(daAnim, "character")),
             Function(this, [this](const String& name) {
                 daAnim = name;
                 // The list is read again, as the name may be new, and daAnim has to be set by
                 // then to be the one selected.
                 reloadCharacterDropDown();
                 updatePresence();
             }));
}

} // namespace editors

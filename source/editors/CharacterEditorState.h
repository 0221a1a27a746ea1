#pragma once

#include "flixel/addons/ui/FlxUICheckBox.h"
#include "flixel/addons/ui/FlxUIInputText.h"
#include "flixel/addons/ui/FlxUINumericStepper.h"
#include "flixel/addons/ui/FlxUITabMenu.h"
#include "objects/Character.h"
#include "objects/HealthIcon.h"
#include "screens/MusicBeatState.h"
#include "widgets/FlxUIDropDownMenuCustom.h"

namespace editors {

// Changes a character: its sheet, its animations and their places, its icon. Every change is written into
// `characterFile`, and the game's own figures are made of that record again: what shows here shows in songs.
class CharacterEditorState : public MusicBeatState {
  public:
    explicit CharacterEditorState(String daAnim = "spooky", bool goToPlayState = true);

    CharacterDefinition characterFile;
    SCRIPT_NAME("char") Ref<Character> character;
    Ref<Character> ghostChar; // behind it, in another pose to compare with
    Ref<text::FlxText> textAnim;
    Ref<GroupOf<FlxSprite>> bgLayer;
    Ref<GroupOf<Character>> charLayer;
    Ref<GroupOf<text::FlxText>> dumbTexts; // the offsets of all animations
    int curAnim = 0;                       // the one that plays and that the keys move
    String daAnim;                         // the character's name
    bool goToPlayState;                    // afterwards; else to the hub
    Ref<FlxObject> camFollow;
    Ref<addons::ui::FlxUITabMenu> UI_box, UI_characterbox;
    Ref<FlxCamera> camEditor, camHUD, camMenu;
    Ref<ui::FlxButton> changeBGbutton;
    Ref<HealthIcon> leHealthIcon;
    Ref<FlxSprite> cameraFollowPointer; // where a song's camera looks
    Ref<FlxSprite> healthBarBG;
    bool onPixelBG = false;
    double OFFSET_X = 300;
    String TemplateCharacter; // a file to begin with

    // Panel
    Array<String> characterList;
    Ref<FlxUIDropDownMenuCustom> charDropDown;
    Ref<addons::ui::FlxUIInputText> imageInputText, healthIconInputText, noteSkinInputText;
    Ref<addons::ui::FlxUINumericStepper> singDurationStepper, scaleStepper, positionXStepper,
        positionYStepper, positionCameraXStepper, positionCameraYStepper;
    Ref<addons::ui::FlxUICheckBox> flipXCheckBox, noAntialiasingCheckBox, hasVictoryCheckBox;
    Ref<addons::ui::FlxUINumericStepper> healthColorStepperR, healthColorStepperG, healthColorStepperB;
    Ref<FlxUIDropDownMenuCustom> ghostDropDown, animationDropDown;
    Ref<addons::ui::FlxUIInputText> animationInputText, animationNameInputText, animationIndicesInputText;
    Ref<addons::ui::FlxUINumericStepper> animationNameFramerate;
    Ref<addons::ui::FlxUICheckBox> animationLoopCheckBox, hookToSongSpeedCheckBox;

    void create() override;
    void update(double elapsed) override;

    // The character and its ghost
    void loadChar(bool asOpponent); // from its file
    void reloadCharacterImage();    // with what the record says now
    void reloadGhost();
    void genBoyOffsets();
    void updatePointerPos();
    CharacterAnimation findAnimationByName(String name) const; // null when there is none

    void reloadBGs();
    void updatePresence();
    void addSettingsUI();
    void addCharacterUI();
    void addAnimationsUI();
    void reloadCharacterDropDown();
    void reloadCharacterOptions();
    void reloadAnimationDropDown();
    void resetHealthBarColor();
    void saveCharacter();

  private:
    void openFirst();
    void addHealthBar();
    void addTexts();
    Ref<text::FlxText> makeLine(double x, double y, const String& line, int size);
    void addPanels();
    void addNumbers(class PanelPage& page);

    void takeKeys(double elapsed);
    void moveCamera(double elapsed);
    void leave();

    CharacterAnimation currentAnimation() const { return characterFile.animations[curAnim]; }
    void openCharacter(const String& path, bool asOpponent);
    void showCharacter(const CharacterDefinition& file, const String& name, bool asOpponent);
    void lookAtFigure();
    bool hasPictures() const; // the current animation
    void makeFigures();
    void placeFigures();
    void playCurrent();
    void chooseAnimation(int change);
    void moveOffset(double x, double y);
    void setOffset(double x, double y);

    void takeHealthColour();
    void takeIconColour();
    void loadTemplate();
    void forgetPictures();

    void showAnimation(const String& name); // in the fields
    void addAnimation();
    void removeAnimation();
    void replaceAnimations(const Array<CharacterAnimation>& animations);
    Ref<addons::ui::FlxUICheckBox> playableCheckbox;
};

} // namespace editors

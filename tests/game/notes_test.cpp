/*
 * Checks notes, receptors, splashes and their colour shader, mostly by building the objects
 * directly instead of playing a song. The fixture writes small skins to disk and sets the static
 * song, tempo and hit window that notes read, so these must be in place before a note is made.
 * Most tests then call update with a chosen song position or elapsed time and read the fields
 * back. Those about seams and colours draw a real frame and read its pixels.
 */
#include "game/game_test.h"
#include "objects/Note.h"
#include "objects/NoteSplash.h"
#include "objects/StrumNote.h"
#include "settings/ClientPrefs.h"
#include "settings/Paths.h"
#include "song/Conductor.h"
#include "song/PlaySession.h"

namespace {

struct NotesTest : GameTest {
    NotesTest() {
        writeSkin("NOTE_assets", "note");
        PlaySession::SONG = Record{{"song", "Test"}};
        // A plain state stands in for the running song; no PlayState is needed here.
        PlaySession::instance = FlxG::state;
        PlaySession::songSpeed = 2;
        Conductor::changeBPM(100); // steps of 150 ms
        Conductor::safeZoneOffset = 100;
        Conductor::songPosition = 0;
    }
    // These are statics that outlive the fixture, so they go back to their defaults for the tests
    // that run after it.
    ~NotesTest() override {
        PlaySession::SONG = nullptr;
        PlaySession::instance = nullptr;
        PlaySession::songSpeed = 1;
        // About 166.7 ms, ten frames at 60 a second.
        Conductor::safeZoneOffset = 10. / 60 * 1000;
        ClientPrefs::noteOffset = 0;
        ClientPrefs::arrowHSV = {{0, 0, 0}, {0, 0, 0}, {0, 0, 0}, {0, 0, 0}};
        Paths::currentTrackedAssets.clear();
    }
    // All frames of these skins lie on one white picture.
    static void writeSkin(const std::string& name, const std::string& splashOrNote) {
        std::filesystem::create_directories("assets/images");
        platform::Image(100, 100, 0xFFFFFFFF).savePng("assets/images/" + name + ".png");
        std::string frames = "<TextureAtlas>";
        // Every frame starts at 0,0 because the picture is one colour and only the sizes matter.
        // The 0000 is the frame number that animation prefixes leave out.
        auto add = [&](const std::string& frame, int width, int height) {
            frames += "<SubTexture name=\"" + frame + "0000\" x=\"0\" y=\"0\" width=\"" +
                      std::to_string(width) + "\" height=\"" + std::to_string(height) + "\"/>";
        };
        for (const char* side : {"LEFT", "DOWN", "UP", "RIGHT"}) add(std::string("arrow") + side, 100, 100);
        for (std::string colour : {"purple", "blue", "green", "red"}) {
            if (splashOrNote == "splash")
                for (const char* variant : {" 1", " 2"}) add("note splash " + colour + variant, 50, 50);
            add(colour, 100, 100);
            add(colour + " hold piece", 20, 40);
            add(colour + " hold end", 20, 60);
        }
        for (std::string side : {"left", "down", "up", "right"})
            add(side + " press", 90, 90), add(side + " confirm", 100, 60);
        write("assets/images/" + name + ".xml", frames + "</TextureAtlas>");
    }
    // A head and its hold pieces, 150 ms apart.
    static std::vector<Ref<Note>> hold(int pieces) {
        std::vector<Ref<Note>> notes = {make<Note>(1000, 1)};
        // Each piece is given the one before it, which links the chain. The first piece has the
        // same time as the head, the second comes 150 ms later.
        for (int i = 0; i < pieces; ++i) notes.push_back(make<Note>(1000 + i * 150, 1, notes.back(), true));
        return notes;
    }
};

TEST_F(NotesTest, HoldsAreStretchedToTheLengthOfAStep) {
    std::vector<Ref<Note>> notes = hold(3);
    struct {
        const char* animation;
        // A body frame is 40 high, so 3.15 makes it 126 pixels long. The last piece shows the end
        // cap and is not stretched.
        double stretch;
    } pieces[] = {{"bluehold", 3.15}, {"bluehold", 3.15}, {"blueholdend", 1}};
    for (int i = 0; i < 3; ++i) {
        Note& piece = *notes[i + 1];
        EXPECT_EQ(piece.animation->name, pieces[i].animation);
        EXPECT_NEAR(piece.scale.y, pieces[i].stretch, 1e-9);
        EXPECT_EQ(piece.sustainParent, notes[0]);
    }
    EXPECT_EQ(notes[0]->sustainChildren.length, 3);
    EXPECT_EQ(notes[0]->nextNote, notes[1]);
    // In the middle of its lane, as the head is.
    EXPECT_NEAR(notes[1]->offsetX + notes[1]->width / 2, notes[0]->width / 2, 1e-9);

    // Doubling the speed doubles the bodies only; the end keeps 1 and the head its 0.7.
    for (const Ref<Note>& note : notes) note->multSpeed = 2;
    EXPECT_NEAR(notes[1]->scale.y, 6.3, 1e-9);
    EXPECT_EQ(notes[3]->scale.y, 1);
    EXPECT_EQ(notes[0]->scale.y, 0.7);
    notes[1]->texture = "NOTE_assets"; // another sheet keeps the stretch
    EXPECT_NEAR(notes[1]->scale.y, 6.3, 1e-9);
}

// Neighbouring pieces overlap by 126 - 120.3 = 5.7 pixels. Holds are translucent, so blending both
// pictures there would show as a brighter band; a column of pixels is read to see that the grey
// stays the same, for upward and downward scrolling.
TEST_F(NotesTest, HoldsShowNoSeams) {
    for (bool down : {false, true}) {
        std::vector<Ref<Note>> notes = hold(3);
        double y = 500;
        for (int i = 1; i <= 3; ++i) {
            Ref<Note> piece = FlxG::state->add(notes[i]);
            piece->setPosition(100, y);
            y += (down ? -1 : 1) * 120.3; // its picture is 126 long
            piece->flipY = down;
        }
        platform::Image shown;
        // The picture has to be read before it is presented. The hook refers to a local variable
        // and is taken away right after the frame.
        lime::app::Application::current->beforePresent = [&](platform::Renderer& renderer) {
            shown = renderer.read();
        };
        frame();
        lime::app::Application::current->beforePresent = nullptr;
        uint32_t grey = shown.pixel(105, 510);
        // Without this an empty black screen would pass the comparison below.
        EXPECT_NE(grey & 0xFF, 0u);
        for (int row = 505; row < 620; ++row)
            ASSERT_EQ(shown.pixel(105, down ? 1005 - row : row), grey) << row;
        // The pieces of the first direction must not be on screen when the second is drawn.
        FlxG::state->clear();
    }
}

TEST_F(NotesTest, PixelHoldsReachTheNextPiece) {
    std::filesystem::create_directories("assets/images/pixelUI");
    platform::Image(68, 85, 0xFFFFFFFF).savePng("assets/images/pixelUI/NOTE_assets.png");
    platform::Image(28, 12, 0xFFFFFFFF).savePng("assets/images/pixelUI/NOTE_assetsENDS.png");
    // Notes read this flag while they are built, so it is needed only around hold(). It is put
    // back at once because the fixture's destructor does not reset it.
    PlaySession::isPixelStage = true;
    Ref<Note> body = hold(3)[1];
    PlaySession::isPixelStage = false;
    double step = 0.45 * Conductor::stepCrochet * PlaySession::songSpeed; // that notes travel
    // The step is 0.45 * 150 * 2 = 135 pixels. A shorter body would leave a gap to the next piece,
    // and one of 141.75 or more would overlap too far.
    EXPECT_GT(body->frameHeight * body->scale.y, step);
    EXPECT_LT(body->frameHeight * body->scale.y, step * 1.05);
}

TEST_F(NotesTest, CanBeHitInsideTheWindow) {
    struct {
        bool mine, isHold;
        double position;
        // The window is 100 ms on both sides of 1000 and leaves out its ends: 900 and 1100 cannot
        // be hit, 901 and 1099 can. At 1100 the note is not yet too late either. Holds open only
        // 50 ms early, so 951 works and 950 does not. The opponent's notes are never hit by the
        // player; they count as reached from 1000 on.
        bool canBeHit, tooLate, reached;
    } cases[] = {
        {true, false, 900, false, false, false},
        {true, false, 901, true, false, false},
        {true, false, 1099, true, false, false},
        {true, false, 1100, false, false, false},
        {true, false, 1101, false, true, false},
        {true, true, 950, false, false, false},
        {true, true, 951, true, false, false},
        {false, false, 999, false, false, false},
        {false, false, 1000, false, false, true},
        {false, true, 951, false, false, true}, // after a reached one
    };
    for (auto [mine, isHold, position, canBeHit, tooLate, reached] : cases) {
        SCOPED_TRACE(position);
        Ref<Note> before = make<Note>(900, 0);
        // A hold of the opponent may be reached early only after a reached note, which the last
        // case needs.
        before->wasGoodHit = true;
        Ref<Note> note = make<Note>(1000, 0, before, isHold);
        note->mustPress = mine;
        Conductor::songPosition = position;
        note->update(0);
        EXPECT_EQ(note->canBeHit, canBeHit);
        EXPECT_EQ(note->tooLate, tooLate);
        EXPECT_EQ(note->wasGoodHit, reached);
        // Being too late outweighs the fainter look of a hold.
        EXPECT_EQ(note->alpha, tooLate ? 0.3 : isHold ? 0.6 : 1);
    }
}

TEST_F(NotesTest, TypesChangeHowANotePlays) {
    writeSkin("HURTNOTE_assets", "note");
    // Lane 1 gets 180 degrees and -50 percent, which the note keeps as fractions: 180 / 360 = 0.5
    // and -50 / 100 = -0.5.
    ClientPrefs::arrowHSV = {{0, 0, 0}, {180, -50, 20}};
    Ref<Note> note = make<Note>(0, 1);
    note->mustPress = true;
    note->noteType = "";
    EXPECT_EQ(note->colorSwap->hue, 0.5);
    EXPECT_EQ(note->noteSplashSat, -0.5);
    Value byName = note; // as scripts do it
    // Going by name has to run the same setter as the assignment in C++, otherwise the type would
    // change without its effects.
    setProperty(byName, "noteType", "Hurt Note");
    EXPECT_TRUE(note->ignoreNote && note->hitCausesMiss && note->lowPriority);
    EXPECT_EQ(getProperty(byName, "missHealth").toFloat(), 0.3);
    EXPECT_EQ(note->graphic, Paths::image("HURTNOTE_assets"));
    // The hurt type drops the lane's own colour.
    EXPECT_EQ(note->noteSplashHue, 0);
    EXPECT_EQ(getProperty(byName, "tail").to<Array<>>().length, 0);

    ClientPrefs::noteOffset = 30;
    PlaySession::playbackRate = 2;
    // The delay is multiplied by the playback rate: 100 + 30 * 2 = 160. With the last argument
    // true the time stays as written.
    EXPECT_EQ(make<Note>(100, 0)->strumTime, 160);
    EXPECT_EQ(make<Note>(100, 0, nullptr, false, true)->strumTime, 100);
    make<Note>(100, -1)->noteType = "Hurt Note"; // a marker for events
    // Lane 9 lies beyond the four lanes. Nothing is compared here; the two lines only have to get
    // through without an error.
    make<Note>(100, 9, nullptr, true)->update(0);
}

TEST_F(NotesTest, AllMemoryComesBack) {
    // One note is made and dropped before counting, so that whatever the first note creates and
    // keeps is already part of the baseline.
    Ref<Note> last = make<Note>(0, 0);
    last = nullptr;
    Object::freeUnused();
    int before = Object::living;
    std::vector<Ref<Note>> notes = hold(20);
    // Head and pieces now refer to each other in circles, as they do in a song.
    for (int i = 1; i <= 20; ++i) notes[i]->parent = notes[0], notes[0]->tail.push(notes[i]);
    make<Note>(0, 0); // nobody destroys this one
    for (const Ref<Note>& note : notes) note->destroy();
    EXPECT_TRUE(notes[3]->prevNote); // harmless to look at
    notes.clear();
    // Repeated, so that a long chain may come apart over several passes.
    for (int i = 0; i < 30; ++i) Object::freeUnused();
    EXPECT_EQ(Object::living, before);
}

TEST_F(NotesTest, ReceptorsReturnToRest) {
    ClientPrefs::arrowHSV = {{0, 0, 0}, {180, 0, 0}};
    Ref<StrumNote> strum = make<StrumNote>(42, 50, 1, 1);
    strum->postAddedToGroup();
    EXPECT_EQ(strum->x, 42 + 112 + 50 + 640);
    EXPECT_EQ(strum->ID, 1);
    strum->playAnim("confirm", true);
    EXPECT_EQ(strum->colorSwap->hue, 0.5);
    // The confirm frame is 60 high and the receptor 70, which gives -5.
    EXPECT_EQ(strum->offset.y, (60 - 70) / 2.0); // in the middle of the receptor
    // After 0.1 there is 0.05 left and the animation stays; the next 0.1 ends it. The timer then
    // stands at exactly 0, not at -0.05.
    strum->resetAnim = 0.15;
    strum->update(0.1);
    EXPECT_EQ(strum->animation->name, "confirm");
    strum->update(0.1);
    EXPECT_EQ(strum->animation->name, "static");
    EXPECT_EQ(strum->resetAnim, 0);
    EXPECT_EQ(strum->colorSwap->hue, 0);
}

TEST_F(NotesTest, SplashesEndByThemselves) {
    writeSkin("noteSplashes", "splash");
    PlaySession::SONG.set("splashSkin", "");
    Ref<NoteSplash> splash = make<NoteSplash>(732, 50, 2);
    EXPECT_EQ(splash->y, -62);
    for (const char* skin : {"", "none such", "noteSplashes"}) {
        splash->revive();
        splash->setupNoteSplash(0, 0, 3, skin);
        // The condition is false only for "none such", whose third letter is not a t: without a
        // picture there is no animation of lane 3 to play.
        EXPECT_EQ(splash->animation->name.startsWith("note3-"), *skin != 'n' || skin[2] == 't');
        for (int i = 0; i < 10; ++i) splash->update(0.02);
        EXPECT_FALSE(splash->alive) << skin; // also one without a picture
    }
}

// ---- colours ----

struct ColorSwapTest : GameTest {
    // What a sprite of this colour shows.
    static uint32_t shown(uint32_t colour, const Ref<ColorSwap>& swap) {
        Ref<FlxSprite> sprite = FlxG::state->add(make<FlxSprite>(0, 0));
        sprite->makeGraphic(8, 8, int(colour));
        sprite->shader = swap->shader;
        uint32_t pixel = 0;
        lime::app::Application::current->beforePresent = [&](platform::Renderer& renderer) {
            pixel = renderer.read().pixel(4, 4);
        };
        frame();
        lime::app::Application::current->beforePresent = nullptr;
        FlxG::state->remove(sprite, true);
        return pixel;
    }
    static int difference(uint32_t a, uint32_t b) {
        int largest = 0;
        // Only red, green and blue are compared, not alpha. Callers allow a difference of 1 for
        // rounding in the shader.
        for (int shift : {0, 8, 16})
            largest = std::max(largest, std::abs(int(a >> shift & 255) - int(b >> shift & 255)));
        return largest;
    }
};

TEST_F(ColorSwapTest, ShiftsColours) {
    struct {
        // Hue is a part of a full turn, so 1 and -1 change nothing and 0.5 turns red into cyan.
        // Saturation -1 leaves the strongest channel as grey, 0xCC. Brightness 1 doubles each
        // channel and clips it: 0x33 becomes 0x66, 0x66 becomes 0xCC and 0xCC ends at 0xFF.
        double hue, saturation, brightness;
        uint32_t colour, result;
    } cases[] = {
        {0, 0, 0, 0xFF3366CC, 0xFF3366CC},  {1, 0, 0, 0xFF3366CC, 0xFF3366CC},
        {-1, 0, 0, 0xFF3366CC, 0xFF3366CC}, {0.5, 0, 0, 0xFFFF0000, 0xFF00FFFF},
        {0, -1, 0, 0xFF3366CC, 0xFFCCCCCC}, {0, 1, 0, 0xFF3366CC, 0xFF0044CC},
        {0, 0, -1, 0xFF3366CC, 0xFF000000}, {0, 0, 1, 0xFF3366CC, 0xFF66CCFF},
    };
    for (auto [hue, saturation, brightness, colour, result] : cases) {
        SCOPED_TRACE(testing::Message() << hue << " " << saturation << " " << brightness);
        Ref<ColorSwap> swap = make<ColorSwap>();
        swap->hue = hue, swap->saturation = saturation, swap->brightness = brightness;
        EXPECT_LE(difference(shown(colour, swap), result), 1);
        // With an outline it has a program of its own, which must agree.
        swap->shader->awesomeOutline->value = {true};
        EXPECT_LE(difference(shown(colour, swap), result), 1);
    }
}

TEST_F(ColorSwapTest, ParametersFollowTheSettings) {
    Ref<ColorSwap> swap = make<ColorSwap>();
    setProperty(swap, "saturation", 0.5);
    EXPECT_EQ(swap->shader->uTime->value.join(","), "0,0.5,0");
    // A script may leave the array empty; setting one value has to write all three again, not just
    // its own place.
    swap->shader->uTime->value = Array<>();
    swap->brightness = 0.25;
    EXPECT_EQ(swap->shader->uTime->value.length, 3);
    swap->shader->uTime->value = {0.5, 0, 0}; // a script writes past the settings
    // The shader goes by the array: red turns to cyan although hue was never set on the swap
    // itself.
    EXPECT_LE(difference(shown(0xFFFF0000, swap), 0xFF00FFFF), 1);
}

} // namespace

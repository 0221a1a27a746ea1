/*
 * Asks a question and passes the answer to one of two functions. The constructor only makes the
 * buttons; create() draws the panel and puts the text and buttons on it, or accepts at once if
 * `goAnyway` is set. Either way the prompt closes before the answer's function runs.
 */
#include "screens/Prompt.h"

using flixel::text::FlxText;
using flixel::ui::FlxButton;
using openfl::geom::Rectangle;

Prompt::Prompt(String message, int defaultSelection, Function onAccept, Function onCancel, bool acceptAtOnce,
               String acceptLabel, String cancelLabel)
    : selected(defaultSelection), okc(onAccept), cancelc(onCancel), theText(message), goAnyway(acceptAtOnce) {
    // Keeps which member to call, not its present value, so a function put into `okc` or `cancelc`
    // later is the one that a click runs.
    const auto answer = [this](Function Prompt::*callback) {
        return Function(this, [this, callback] {
            close(); // first: the answer may open another sub-screen, as every switch of screens does
            (this->*callback)();
        });
    };
    buttonAccept =
        make<FlxButton>(473.3, 450, acceptLabel.isNull() ? "OK"_s : acceptLabel, answer(&Prompt::okc));
    buttonNo = make<FlxButton>(633.3, 450, cancelLabel.isNull() ? "CANCEL"_s : cancelLabel,
                               answer(&Prompt::cancelc));
}

void Prompt::create() {
    MusicBeatSubstate::create();
    // Returns before anything is added, so in this case the panels stay null and the buttons
    // belong to no group.
    if (goAnyway) {
        close();
        return void(okc());
    }
    constexpr int WIDTH = 300, HEIGHT = 150, RIM = 2, BUTTONS = 30;
    panel = make<FlxSprite>();
    panelbg = make<FlxSprite>();
    makeSelectorGraphic(panel, WIDTH, HEIGHT, 0xFF999999);
    makeSelectorGraphic(panelbg, WIDTH + 2 * RIM, HEIGHT + 2 * RIM, FlxColor::BLACK);
    // The black box is added first and lies behind; being 304 by 154 it shows as a rim of 2 pixels
    // around the grey one.
    for (const Ref<FlxSprite>& box : {panelbg, panel}) {
        box->scrollFactor.set(0, 0);
        box->screenCenter();
        add(box);
    }
    add(buttonAccept);
    add(buttonNo);

    const Ref<FlxText> text = add(make<FlxText>(buttonNo->width * 2, panel->y, WIDTH, theText, 16));
    text->setFormat(flixel::ui::FONT, 16, flixel::ui::INK, "center");
    text->screenCenter();
    // Centres the text in the 120 pixels above the buttons: a text 40 high starts 40 below the
    // panel's top. A text higher than 120 starts at the top edge.
    text->y = panel->y + std::max(0.0, (HEIGHT - BUTTONS - text->height) / 2);
    text->scrollFactor.set(0, 0);
    for (auto [button, side] : {std::pair{buttonAccept, -1}, std::pair{buttonNo, 1}}) {
        button->screenCenter();
        // Both buttons move by the width of `buttonNo`, which keeps them the same distance from
        // the middle: with a width of 80, about 53 pixels each.
        button->x += side * buttonNo->width / 1.5;
        button->y = panel->y + HEIGHT - BUTTONS;
    }
}

void Prompt::destroy() {
    MusicBeatSubstate::destroy();
    // The base destroys only what was added, and after an immediate yes the buttons never were.
    for (const Ref<FlxButton>& button : {buttonAccept, buttonNo}) button->destroy();
    okc = cancelc = nullptr;
}

// ---- the panel ----

void Prompt::makeSelectorGraphic(Ref<FlxSprite> sprite, int width, int height, FlxColor color) {
    // The last argument asks for a bitmap of its own. Without it, the cut corners would show up in
    // other sprites that share the cached picture.
    sprite->makeGraphic(width, height, color, true);
    for (const bool isBelow : {false, true})
        for (const bool isRight : {false, true}) {
            // Each corner square is emptied first, then strips of the colour are painted back to
            // leave a rounded edge.
            sprite->pixels->fillRect(make<Rectangle>(isRight ? width - cornerSize : 0,
                                                     isBelow ? height - cornerSize : 0, cornerSize,
                                                     cornerSize),
                                     FlxColor::TRANSPARENT);
            drawCircleCornerOnSelector(sprite, isRight, isBelow, color);
        }
}

void Prompt::drawCircleCornerOnSelector(Ref<FlxSprite> sprite, bool flipX, bool flipY, FlxColor color) {
    // The strips fit a corner of 10 pixels and don't scale with `cornerSize`.
    constexpr struct {
        int left, top, width, height;
    } STRIPS[] = {{1, 8, 10, 3}, {2, 6, 9, 2}, {3, 5, 8, 1}, {4, 4, 7, 1},
                  {5, 3, 6, 1},  {6, 2, 5, 1}, {8, 1, 3, 1}};
    for (const auto& strip : STRIPS) {
        // On the right a strip starts at the inner side of the corner square, so its length alone
        // shapes the edge. At the bottom it is mirrored: in a height of 150, the strip at 3 goes
        // to 150 - 3 - 1 = 146.
        const double left = flipX ? sprite->width - cornerSize : strip.left;
        const double top = flipY ? sprite->height - strip.top - strip.height : strip.top;
        sprite->pixels->fillRect(make<Rectangle>(left, top, strip.width, strip.height), color);
    }
}

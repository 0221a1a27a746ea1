/*
 * Turns a description, either Sparrow XML or lines of text, into the frames of a picture. Both
 * public methods decide whether they were given the text itself or the name of an asset, and pass
 * a parser to readOnce(). That gets the picture, looks for frames it already has, and only then
 * loads and parses the text. Each frame is cut to the picture by keepInside() before it joins the
 * sheet. A description with a problem is logged and gives null, not a half-filled sheet.
 */
#include "flixel/FlxG.h"
#include "flixel/graphics/frames/FlxFramesCollection.h"
#include "flixel/system/frontEnds/FrontEnds.h"
#include "openfl/utils/Assets.h"
#include "platform/log.h"

#include <algorithm>
#include <charconv>
#include <pugixml.hpp>

namespace flixel::graphics::frames {

FlxAtlasFrames::FlxAtlasFrames(Ref<FlxGraphic> parent)
    : FlxFramesCollection(parent, FlxFrameCollectionType::ATLAS) {}

// The description itself, or the asset that it names. Null, with a log line, when there is none.
static String readDescription(const String& description, bool isText) {
    if (isText || description.isNull()) return description;
    try {
        return openfl::utils::Assets::getText(description);
    } catch (const std::exception& error) {
        platform::log(std::string("No frames: ") + error.what());
        return nullptr;
    }
}

static std::string_view withoutMark(const String& text) {
    // Skips a UTF-8 byte order mark, which would otherwise become part of the first name in a
    // line-based sheet. The result points into `text`, which has to outlive it.
    std::string_view view = text.view();
    return view.starts_with("\xEF\xBB\xBF") ? view.substr(3) : view;
}

static std::string nameOf(const Ref<FlxGraphic>& graphic) {
    return graphic->key.isNull() ? "a picture without a name" : graphic->key.std();
}

// Reads the frames once for each picture and description; thousands of notes ask for the same sheet.
template <class F>
static Ref<FlxAtlasFrames> readOnce(const Value& source, const String& description, bool isText, F read) {
    Ref<FlxGraphic> graphic = FlxG::bitmap->add(source);
    if (!graphic) return nullptr;
    // Looks up the description as it was passed, so a repeated request by asset name doesn't even
    // load the text.
    if (Ref<FlxAtlasFrames> known = cast<FlxAtlasFrames>(graphic->findSheet(description))) return known;
    String text = readDescription(description, isText);
    if (text.isNull()) return nullptr;
    Ref<FlxAtlasFrames> frames = make<FlxAtlasFrames>(graphic);
    std::string problem = read(withoutMark(text), *frames);
    // Text that parses well but holds no frames, such as XML without any SubTexture, is a failure
    // too.
    if (problem.empty() && frames->numFrames == 0) problem = "it lists no frames";
    if (!problem.empty()) {
        platform::log("Can't read the frames of " + nameOf(graphic) + ": " + problem);
        return nullptr;
    }
    // Only a sheet without problems is kept, so a failed one is read again at the next request.
    graphic->keepSheet(description, frames);
    return frames;
}

// Leaves out what lies beyond the edge of the picture; the rest stays in its place.
static void keepInside(FlxFrame& frame) {
    double pictureWidth = frame.parent->width, pictureHeight = frame.parent->height;
    // In a picture 100 wide, x 90 and width 20 give 90 to 100. The right edge is clamped from
    // `left` upwards, so a frame wholly outside, from 120 to 140, becomes 100 to 100 and not a
    // negative width.
    double left = std::clamp(frame.frame.x, 0.0, pictureWidth),
           right = std::clamp(frame.frame.right, left, pictureWidth);
    double top = std::clamp(frame.frame.y, 0.0, pictureHeight),
           bottom = std::clamp(frame.frame.bottom, top, pictureHeight);
    // The offset needs the old edges, so it is worked out before the rectangle is overwritten. A
    // turned frame lies on its side in the sheet: 3 pixels lost at the top move it by 3 in x, and
    // those lost at the right move it in y.
    if (frame.angle)
        frame.offset.set(frame.offset.x + top - frame.frame.y, frame.offset.y + frame.frame.right - right);
    else frame.offset.set(frame.offset.x + left - frame.frame.x, frame.offset.y + top - frame.frame.y);
    frame.frame.set(left, top, right - left, bottom - top);
    if (left == right || top == bottom) frame.type = FlxFrameType::EMPTY;
}

static Ref<FlxFrame> readSubTexture(const Ref<FlxGraphic>& graphic, const pugi::xml_node& node) {
    bool turned = node.attribute("rotated").as_bool();
    Ref<FlxFrame> frame = make<FlxFrame>(graphic, turned ? -90 : 0, node.attribute("flipX").as_bool(),
                                         node.attribute("flipY").as_bool());
    // pugixml gives 0 for a missing attribute, so a node without a size ends up as an EMPTY frame.
    double width = node.attribute("width").as_double(), height = node.attribute("height").as_double();
    frame->name = node.attribute("name").value();
    frame->frame.set(node.attribute("x").as_double(), node.attribute("y").as_double(), width, height);
    // The rectangle keeps the size as it lies in the sheet; the source size is upright. A turned
    // 30 x 50 becomes 50 x 30.
    if (turned) std::swap(width, height);
    if (node.attribute("frameX")) {
        // frameX is negative where an empty border was trimmed: -4 puts the picture 4 to the
        // right. A missing frameWidth or frameHeight falls back to the trimmed size.
        frame->offset.set(-node.attribute("frameX").as_double(), -node.attribute("frameY").as_double());
        width = node.attribute("frameWidth").as_double(width);
        height = node.attribute("frameHeight").as_double(height);
    }
    frame->sourceSize.set(width, height);
    keepInside(*frame);
    return frame;
}

Ref<FlxAtlasFrames> FlxAtlasFrames::fromSparrow(Value source, String description) {
    // XML can't do without this character, so its absence means an asset name.
    bool isText = description.contains("<");
    return readOnce(source, description, isText,
                    [](std::string_view text, FlxAtlasFrames& frames) -> std::string {
                        pugi::xml_document document;
                        pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
                        if (!result) return result.description();
                        for (const pugi::xml_node& node : document.document_element().children("SubTexture"))
                            frames.pushFrame(readSubTexture(frames.parent, node));
                        return {};
                    });
}

static std::string_view trimmed(std::string_view text) {
    // The \r matters because lines are split at \n alone, which leaves it at the end of Windows
    // lines.
    size_t start = text.find_first_not_of(" \t\r"), end = text.find_last_not_of(" \t\r");
    return start == text.npos ? std::string_view() : text.substr(start, end - start + 1);
}

// name = x y width height
static Ref<FlxFrame> readLine(const Ref<FlxGraphic>& graphic, std::string_view line) {
    // Splits at the last sign, so a name may contain one: "a=b = 0 0 16 16" is called "a=b".
    size_t equals = line.rfind('=');
    if (equals == line.npos) return nullptr;
    double numbers[4];
    std::string_view rest = line.substr(equals + 1);
    for (double& number : numbers) {
        // from_chars() doesn't skip blanks, so they are removed before each number. Anything after
        // the fourth number is ignored.
        rest = trimmed(rest);
        auto [end, problem] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
        if (problem != std::errc()) return nullptr;
        rest.remove_prefix(size_t(end - rest.data()));
    }
    Ref<FlxFrame> frame = make<FlxFrame>(graphic);
    frame->name = trimmed(line.substr(0, equals));
    frame->frame.set(numbers[0], numbers[1], numbers[2], numbers[3]);
    frame->sourceSize.set(numbers[2], numbers[3]);
    keepInside(*frame);
    return frame;
}

Ref<FlxAtlasFrames> FlxAtlasFrames::fromSpriteSheetPacker(Value source, String description) {
    bool isText = description.contains("=") || description.contains("\n");
    return readOnce(source, description, isText,
                    [](std::string_view text, FlxAtlasFrames& frames) -> std::string {
                        while (!text.empty()) {
                            size_t end = text.find('\n');
                            std::string_view line = trimmed(text.substr(0, end));
                            // The last line may lack a line break. Then `end` is npos, and adding
                            // 1 would wrap to 0 and repeat the line forever.
                            text.remove_prefix(end == text.npos ? text.size() : end + 1);
                            if (line.empty()) continue;
                            Ref<FlxFrame> frame = readLine(frames.parent, line);
                            // One bad line rejects the whole sheet, and the log quotes it.
                            if (!frame) return "\"" + std::string(line) + "\" is no frame";
                            frames.pushFrame(frame);
                        }
                        return {};
                    });
}

} // namespace flixel::graphics::frames

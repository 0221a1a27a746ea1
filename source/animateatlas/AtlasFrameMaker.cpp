/*
 * Plays a texture atlas once, off screen, and keeps each step as a frame for ordinary sprites.
 * construct turns away formats it can't read and asks Paths::keepFrames for the result, with
 * drawFrames as the way to make it. drawFrames builds the library and a clip, then drawLabel moves
 * the clip through each label while FramePages paints what it shows. All labels of one call share
 * the same pages.
 */
#include "animateatlas/AtlasFrameMaker.h"

#include "animateatlas/FramePages.h"
#include "runtime/std/Json.h"
#include "settings/Paths.h"
#include "song/PlaySession.h"

namespace animateatlas {

using displayobject::SpriteAnimationLibrary;
using displayobject::SpriteMovieClip;

static Array<Ref<FlxFrame>> drawLabel(const Ref<SpriteMovieClip>& clip, const String& label,
                                      FramePages& pages) {
    Array<Ref<FlxFrame>> frames;
    // An unknown label gives -1, so the loop doesn't start and the result is empty.
    const int start = clip->getFrame(label);
    for (int i = start; i >= 0 && i < clip->numFrames; ++i) {
        clip->currentFrame = i;
        // currentLabel follows currentFrame, so the frame has to be set first. With "idle" at 0
        // and "run" at 5, "idle" ends at frame 5 and yields "idle0" to "idle4".
        if (clip->currentLabel != label) break;
        const Ref<FlxFrame> frame = pages.draw(*clip);
        frame->name = label + (i - start);
        // All frames of a label report the first one's size, so a sprite's size doesn't change
        // while it plays.
        if (frames.length > 0) frame->sourceSize = frames[0]->sourceSize;
        frames.push(frame);
    }
    return frames;
}

Array<Ref<FlxFrame>> AtlasFrameMaker::getFramesArray(Ref<SpriteMovieClip> clip, String label) {
    FramePages pages(clip->numFrames);
    return drawLabel(clip, label, pages);
}

static Record readJson(const String& file) {
    Record content = haxe::Json::parse(Paths::getTextFromFile(file)).to<Record>();
    if (content.isNull()) raise(file + " holds no record");
    return content;
}

static Ref<FlxFramesCollection> drawFrames(const String& key, Array<String> labels, bool noAntialiasing) {
    const Ref<FlxGraphic> sheet = Paths::returnGraphic(key + "/spritemap");
    if (!sheet) return nullptr;
    const Ref<SpriteAnimationLibrary> library =
        make<SpriteAnimationLibrary>(readJson("images/" + key + "/Animation.json"),
                                     readJson("images/" + key + "/spritemap.json"), sheet->bitmap);
    const Ref<SpriteMovieClip> clip = library->createAnimation(noAntialiasing);
    // Null stands for all labels; an empty list stays empty and leads to a collection without
    // frames.
    if (labels.isNull()) labels = clip->getFrameLabels();
    trace("Creating: " + labels.join(", "));

    FramePages pages(clip->numFrames);
    Ref<FlxFramesCollection> frames;
    for (const String& label : labels) {
        for (const Ref<FlxFrame>& frame : drawLabel(clip, label, pages)) {
            // The collection is made for the first frame's page; frames on later pages still name
            // their own page as parent.
            if (!frames) frames = make<FlxFramesCollection>(frame->parent);
            frames->pushFrame(frame);
        }
    }
    return frames ? frames : make<FlxFramesCollection>(sheet);
}

static void refuse(const char* reason) {
    PlaySession::answers.show(reason, FlxColor::RED);
    trace(reason);
}

Ref<FlxFramesCollection> AtlasFrameMaker::construct(String key, Array<String> labels, bool noAntialiasing) {
    const String folder = "images/" + key + "/";
    if (Paths::finds(folder + "spritemap1.json", "TEXT")) {
        refuse("Only Spritemaps made with Adobe Animate 2018 are supported");
        return nullptr;
    }
    // Keeps different requests for one file apart: the labels "idle" and "run" give "idle|run
    // smooth", no list gives "all smooth".
    const String variant =
        (labels.isNull() ? "all" : labels.join("|")) + (noAntialiasing ? " plain" : " smooth");
    try {
        return Paths::keepFrames(folder + "Animation.json", variant,
                                 [&] { return drawFrames(key, labels, noAntialiasing); });
    } catch (const std::exception& error) {
        trace("Can't use the texture atlas " + folder + ": " + error.what());
        return nullptr;
    }
}

} // namespace animateatlas

/*
 * Shows frame rate, memory and version as text with a black outline, made of eight copies lying
 * around it. The preferences decide on a template with placeholders; each frame is counted, and
 * showNumbers() fills the template when there is something new. Text, visibility and height have
 * to be passed on to the copies whenever they change.
 */
#include "shell/FPS.h"

#include "lime/app/Application.h"
#include "openfl/system/System.h"
#include "settings/ClientPrefs.h"
#include "settings/versions.h"

#include <cmath>

namespace kavo {

using openfl::text::TextField;
using openfl::text::TextFormat;

// Where the black copies lie around the text, in units of the border.
static constexpr struct {
    // updatePosition() pairs these with `borders` by index, so the constructor must add the copies
    // in this order.
    int x, y;
} ring[] = {{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}};

// Leaves y alone; updatePosition() sets it for the text and its copies.
static void prepare(TextField& field, double x, FlxColor colour) {
    field.x = x;
    field.width = FlxG::width;
    field.selectable = field.mouseEnabled = false;
    field.defaultTextFormat = make<TextFormat>("VCR OSD Mono", 16, colour);
    field.text = "0";
}

FPS::FPS(double x, double, FlxColor color) {
    prepare(*this, x, color);
    for (auto side : ring) {
        Ref<TextField> copy = make<TextField>();
        prepare(*copy, x + side.x * borderSize, FlxColor::BLACK);
        borders.push(copy);
    }
    updateFromPrefs();
}

// ---- what it shows ----

static String watermark() {
    String version = Versions::kavoEngineVersion;
    // "1.7.0" is shown as "1.7".
    if (version.endsWith(".0")) version = version.replace(".0", "");
    return (ClientPrefs::compactFPS ? "v"_s : "Kavo v"_s) + version + Versions::versionSuffix;
}

// Prepares just the template; the new text appears when showNumbers() next runs, after about a
// second at the latest.
void FPS::updateFromPrefs() {
    const bool compact = ClientPrefs::compactFPS;
    Array<String> lines;
    if (ClientPrefs::showFPSNum) lines.push(compact ? "{fps}" : "{fps} FPS");
    if (ClientPrefs::showMem) lines.push(compact ? "{memory} {memEnd}" : "Memory: {memory} {memEnd}");
    if (ClientPrefs::showKavo) lines.push(watermark());
    templateText = lines.join("\n");

    const String commit = Versions::commitHash;
    // Joins the last line instead of adding one, so the line count for the position stays right.
    if (Versions::isNotFinal && !commit.isEmpty())
        templateText = templateText + (templateText.isEmpty() ? "(" : " (") + commit.substr(0, 6) + ")";
    visibility = ClientPrefs::showFPS;
    rainbowEnabled = ClientPrefs::rainbowFPS;
    updatePosition();
}

void FPS::updatePosition() {
    // One line takes 22 pixels, two 39, three 53. In a window 720 high, two lines at the bottom
    // start at 681.
    const int lines = templateText.split("\n").length;
    const int height = lines == 2 ? 39 : lines == 3 ? 53 : 22;
    y = ClientPrefs::fpsPosition == "TOP LEFT" ? 3 : lime::app::Application::current->window->height - height;
    for (int i = 0; i < borders.length; ++i) borders[i]->y = y + ring[i].y * borderSize;
}

bool FPS::set_visibility(bool value) {
    for (Ref<TextField> copy : borders) copy->visible = value;
    return visible = value;
}

// ---- every frame ----

static double rounded(double value) { return std::floor(value * 100 + 0.5) / 100; }

void FPS::showNumbers() {
    shownTime = currentTime;
    // Counts in millions of bytes: 1234567890 bytes give 1234.57, which is over 1000 and so
    // becomes 1.23 GB.
    double memory = rounded(double(openfl::system::System::get_totalMemory()) / 1e6);
    const bool inGigabytes = memory > 1000;
    if (inGigabytes) memory = rounded(memory / 1000);
    text = templateText.replace("{fps}", Value(currentFPS).text().view())
               .replace("{memory}", Value(memory).text().view())
               .replace("{memEnd}", inGigabytes ? "GB" : "MB");
    for (Ref<TextField> copy : borders) copy->text = text;
}

void FPS::__enterFrame(int deltaTime) {
    if (rainbowEnabled) doRainbowThing();
    currentTime += deltaTime;
    // The time just added can't be older than a second, so the loop below stops before the list is
    // empty.
    times.push(currentTime);
    while (times[0] < currentTime - 1000) times.shift();
    const int count = times.length;
    // Averages this count with the one before, rounds halves up and caps the result: 60 and 61
    // give 61, shown as 60 at a limit of 60.
    currentFPS = std::min(int(std::floor((count + cacheCount) / 2.0 + 0.5)), ClientPrefs::framerate);
    // The second condition refreshes the memory figure even while the frame count stands still.
    if (count != cacheCount || currentTime >= shownTime + 1000) showNumbers();
    // Must come last, as both the average and the comparison need the older count.
    cacheCount = count;
}

// ---- rainbow ----

bool FPS::set_rainbowEnabled(bool value) {
    // Without this the text would keep the last rainbow colour.
    if (!value) textColor = FlxColor::WHITE;
    return rainbowEnabled_ = value;
}

void FPS::doRainbowThing() {
    // A hundred degrees a second, so a full round takes 3.6 seconds; 350 plus 20 wraps to 10.
    hue = std::fmod(hue + FlxG::elapsed * 100, 360);
    textColor = FlxColor::fromHSL(hue, 1, 0.8);
}

} // namespace kavo

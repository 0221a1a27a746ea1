/*
 * Makes checkerboard sprites that draw the second colour as one picture and lay the cells of the
 * first over it as quads. The same walk over the cells, eachCell(), serves drawing and painting.
 * Once the pixels are asked for, the cells are painted into the bitmap and the sprite draws like
 * any other.
 */
#include "flixel/addons/display/FlxGridOverlay.h"

#include "flixel/FlxCamera.h"
#include "flixel/FlxG.h"

#include <algorithm>

namespace flixel::addons::display {

using util::FlxColor;

namespace {

// Grids grow to tens of thousands of pixels. So only the cells that show are drawn, each as a plain
// rectangle; a picture is painted when somebody asks for the pixels.
class Checkerboard final : public FlxSprite {
  public:
    Checkerboard(int cellWidth, int cellHeight, int width, int height, bool alternate, FlxColor first,
                 FlxColor second)
        : cellWidth(cellWidth), cellHeight(cellHeight), alternate(alternate), first(first), second(second) {
        // Asked for as unique, since get_pixels() paints straight on this bitmap.
        makeGraphic(width, height, second, true);
        board = graphic_;
    }

    Ref<openfl::display::BitmapData> get_pixels() override {
        if (isBoard()) {
            eachCell(0, frameHeight, [this](double x, double y, double width, double height) {
                board->bitmap->fillRect(make<openfl::geom::Rectangle>(x, y, width, height), first);
            });
            // From here on isBoard() is false, so the cells are neither painted again nor drawn
            // over the picture.
            board = nullptr;
        }
        return FlxSprite::get_pixels();
    }

  protected:
    void drawOn(FlxCamera& camera) override {
        FlxSprite::drawOn(camera); // all cells of the second colour
        if (!isBoard()) return;
        // The inverse takes the camera's corners back into the grid, to find the rows in view even
        // when it is turned. For an unscaled grid at y -1000 and a view from 0 to 720, these are
        // 1000 to 1720: with cells 10 high, rows 100 to 171.
        platform::Matrix place = placement(camera, frameWidth, frameHeight), back = platform::inverse(place);
        FlxCamera::Area area = camera.area();
        auto rowAt = [&back](double x, double y) { return back.b * x + back.d * y + back.ty; };
        auto [top, bottom] = std::minmax({rowAt(area.left, area.top), rowAt(area.right, area.top),
                                          rowAt(area.left, area.bottom), rowAt(area.right, area.bottom)});
        platform::Quad quad = look();
        // Multiplied into the sprite's own colour, so tint and alpha work on both kinds of cell.
        quad.multiplier.red *= float(first.red) / 255, quad.multiplier.green *= float(first.green) / 255;
        quad.multiplier.blue *= float(first.blue) / 255, quad.multiplier.alpha *= float(first.alpha) / 255;
        eachCell(top, bottom, [&](double x, double y, double width, double height) {
            quad.source = {0, 0, float(width), float(height)};
            quad.matrix = platform::combine({1, 0, 0, 1, float(x), float(y)}, place);
            camera.drawQuad(quad);
        });
    }

  private:
    // Setting other frames changes graphic_, which ends the special drawing without further
    // notice.
    bool isBoard() const { return board && graphic_ == board; }

    // The visible parts of all cells of the first colour in the rows that touch the given stretch.
    template <class F> void eachCell(double top, double bottom, F action) const {
        math::FlxRect all(0, 0, frameWidth, frameHeight);
        const math::FlxRect& clip = clipRect ? *clipRect : all;
        double left = std::max(0.0, clip.x), right = std::min(all.width, clip.right);
        top = std::max({0.0, clip.y, top}), bottom = std::min({all.height, clip.bottom, bottom});
        for (int row = int(top) / cellHeight; row * cellHeight < bottom; ++row) {
            // Every second column is taken; with alternate, odd rows start at column 1. Without it
            // the cells line up as vertical stripes.
            for (int column = alternate ? row % 2 : 0; column * cellWidth < right; column += 2) {
                double x = std::max<double>(column * cellWidth, left),
                       y = std::max<double>(row * cellHeight, top);
                // Cells are cut at the edges: in a grid 25 wide with cells of 10, column 2 is only
                // 5 wide. Cells wholly left of the clip come out at zero or less and are skipped.
                double width = std::min<double>((column + 1) * cellWidth, right) - x;
                double height = std::min<double>((row + 1) * cellHeight, bottom) - y;
                if (width > 0 && height > 0) action(x, y, width, height);
            }
        }
    }

    int cellWidth, cellHeight;
    bool alternate;
    FlxColor first, second;
    Ref<graphics::FlxGraphic> board; // until another picture takes its place
};

} // namespace

Ref<FlxSprite> FlxGridOverlay::create(int cellWidth, int cellHeight, int width, int height, bool alternate,
                                      FlxColor first, FlxColor second) {
    // Cells measure at least 1, because eachCell() divides by the height and a width of 0 would
    // never reach the right edge.
    return make<Checkerboard>(std::max(cellWidth, 1), std::max(cellHeight, 1),
                              width < 0 ? FlxG::width : width, height < 0 ? FlxG::height : height, alternate,
                              first, second);
}

} // namespace flixel::addons::display

/*
 * Feeds small PNG and JPEG files, kept here as hex text, through the Image decoder and compares
 * single pixels with computed colours. The fixture collects log lines while a test runs, which
 * lets the test of broken files count the complaints and look for the file name in them. Two
 * further tests write a picture out and read it back, and check how filling and copying are
 * clipped.
 */
#include "platform/graphics/image.h"
#include "platform/log.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// Pixels change by steps that overflow, and the rows use every filter of the format.
const char* const truecolourAlpha =
    "89504e470d0a1a0a0000000d494844520000000300000006080600000006e5240c0000003649444154789c636070ebb9"
    "14b5e099ce965f0e6d8c4615fb58a2a080c9080930a7b4aff2753be606426e2c60a128303262415215050001e61701ab"
    "76bafd0000000049454e44ae426082";
const char* const truecolour =
    "89504e470d0a1a0a0000000d49484452000000030000000608020000008987b35b0000002e49444154789c636070eb89"
    "5af06ccb2f0746a38a7d5160c0640403cc29edabdc8e01a11b0b881b0584462c7059006a6e1202367a23a80000000049"
    "454e44ae426082";
// The same for numbers of colours, half of them transparent to some degree.
const char* const numbers =
    "89504e470d0a1a0a0000000d4948445200000003000000060803000000313bd43e0000003c504c544500ff000cf60518"
    "ed0a24e40f30db143cd21948c91e54c02360b7286cae2d78a532849c3790933c9c8a41a88146b4784bc06f50cc6655d8"
    "5d5ae4545f2ab9fa160000000a74524e53000a141e28323c46505ae66f75dc000000204944415478da636060e7636466"
    "676762667ecfccc6fa9b8599999985f93d3b001b7303328885ce3a0000000049454e44ae426082";
// Red, green, blue; three darker ones.
const char* const palette =
    "89504e470d0a1a0a0000000d49484452000000030000000204030000006f5a7b2900000012504c5445ffffff00ff0028"
    "323c0a141eff00000000ffd418033b0000000e49444154789c63700c603062000002ef00c432224eab0000000049454e"
    "44ae426082";
// The same with green standing for "transparent".
const char* const transparentGreen =
    "89504e470d0a1a0a0000000d49484452000000030000000208020000001216f14d0000000674524e53000000ff0000d0"
    "3e337c0000001849444154789c63f8cfc0c000c15c22721a4636ffffff0700378706cd45b031d90000000049454e44ae"
    "426082";
// One grey pixel.
const char* const jpg =
    "ffd8ffe000104a46494600010100000100010000ffdb004300281c1e231e19282321232d2b28303c64413c37373c7b58"
    "5d4964918099968f808c8aa0b4e6c3a0aadaad8a8cc8ffcbdaeef5ffffff9bc1fffffffaffe6fdfff8ffc0000b080001"
    "000101011100ffc40014000100000000000000000000000000000000ffc4001410010000000000000000000000000000"
    "0000ffda0008010100003f003fffd9";

// Two digits make one byte, so "ff" becomes 255. The digits must come in pairs.
std::string unhex(std::string_view digits) {
    std::string bytes;
    for (std::size_t i = 0; i < digits.size(); i += 2)
        bytes += char(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
    return bytes;
}

// Looks at the bytes of the string in place. The name given here is the one that the test of
// broken files looks for in the log.
std::optional<Image> decode(const std::string& file) {
    return Image::decode(std::as_bytes(std::span(file)), "icon.png");
}

std::vector<std::string> lines;

class ImageTest : public testing::Test {
  protected:
    // Starts each test with an empty list, since the list outlives the fixture.
    ImageTest() {
        lines.clear();
        setLogListener([](std::string_view line) { lines.emplace_back(line); });
    }
    // Takes the listener away, so that nothing logged between tests lands in the list.
    ~ImageTest() override { setLogListener(nullptr); }
};

} // namespace

TEST_F(ImageTest, ReadsEveryFilterOfTruecolourFiles) {
    std::optional<Image> withAlpha = decode(unhex(truecolourAlpha)), opaque = decode(unhex(truecolour));
    ASSERT_TRUE(withAlpha && opaque);
    for (int y = 0; y < 6; ++y) {
        for (int x = 0; x < 3; ++x) {
            // Channels 0 to 3 are red, green, blue and alpha. Pixel (0, 0) has 0, 70, 140 and 210,
            // which makes 0xD200468C; at (2, 5) alpha is 640 % 256 = 128.
            auto channel = [=](int i) { return std::uint32_t(x * 90 + y * 50 + i * 70) % 256; };
            std::uint32_t colour = channel(0) << 16 | channel(1) << 8 | channel(2);
            EXPECT_EQ(withAlpha->pixel(x, y), channel(3) << 24 | colour) << x << ", " << y;
            EXPECT_EQ(opaque->pixel(x, y), 0xFF000000 | colour) << x << ", " << y;
        }
    }
}

TEST_F(ImageTest, ReadsEveryFilterOfPalettes) {
    std::optional<Image> image = decode(unhex(numbers));
    ASSERT_TRUE(image);
    for (int y = 0; y < 6; ++y) {
        for (int x = 0; x < 3; ++x) {
            // At (2, 5) the number is 29 % 20 = 9, which gives alpha 90, red 108, green 174 and
            // blue 45. The largest number, 19, still keeps each channel within a byte.
            std::uint32_t number = std::uint32_t(x * 7 + y * 3) % 20, alpha = number < 10 ? number * 10 : 255;
            EXPECT_EQ(image->pixel(x, y),
                      alpha << 24 | number * 12 << 16 | (255 - number * 9) << 8 | number * 5)
                << x << ", " << y;
        }
    }
}

TEST_F(ImageTest, ReadsOtherKinds) {
    struct Case {
        const char* file;
        // The pixels at (0, 0) and (1, 0). A transparent pixel keeps its colour under alpha 0, and
        // the JPEG is one pixel wide, so its second one lies outside and reads as 0.
        std::uint32_t first, second;
    } cases[] = {
        {palette, 0xFFFF0000, 0xFF00FF00}, {transparentGreen, 0xFFFF0000, 0x0000FF00}, {jpg, 0xFF808080, 0}};
    for (const Case& each : cases) {
        std::optional<Image> image = decode(unhex(each.file));
        ASSERT_TRUE(image);
        EXPECT_EQ(image->pixel(0, 0), each.first);
        EXPECT_EQ(image->pixel(1, 0), each.second);
    }
}

TEST_F(ImageTest, BrokenFilesGiveNothingAndOneLineThatNamesThem) {
    std::string good = unhex(truecolourAlpha), huge = good, tall = good, garbled = good;
    // In a PNG the width and height follow 8 bytes of signature, 4 of length and 4 of chunk type,
    // hence position 16.
    huge.replace(16, 8, unhex("0000ea600000ea60")); // 60000 x 60000
    tall.replace(16, 8, unhex("000000030000ea60")); // more rows than there are
    // Overwrites 20 bytes amid the compressed pixels without changing the length, so the chunks
    // still begin where they should.
    garbled.replace(50, 20, 20, 'x');
    std::string files[] = {
        "",   "no picture", good.substr(0, 20),      good.substr(0, good.size() - 30), huge,
        tall, garbled,      unhex(jpg).substr(0, 60)};
    for (const std::string& file : files) {
        lines.clear();
        EXPECT_FALSE(decode(file));
        // Exactly one line: neither silence nor a second complaint about the same file.
        ASSERT_EQ(lines.size(), 1u);
        EXPECT_NE(lines[0].find("icon.png"), std::string::npos);
    }
    lines.clear();
    EXPECT_FALSE(Image::load("no/such.png"));
    // A folder can't be read as a picture either, and adds its own line to the log.
    EXPECT_FALSE(Image::load("."));
    EXPECT_EQ(lines.size(), 2u);
}

TEST_F(ImageTest, WritesWhatItReads) {
    Image image = *decode(unhex(truecolourAlpha));
    std::vector<std::byte> file = image.encodePng();
    std::optional<Image> again = Image::decode(file, "again");
    ASSERT_TRUE(again);
    // Walks 3 columns and 6 rows: i = 7 is pixel (1, 2).
    for (int i = 0; i < 18; ++i) EXPECT_EQ(again->pixel(i % 3, i / 3), image.pixel(i % 3, i / 3));
    EXPECT_FALSE(Image().savePng("empty.png"));
}

TEST_F(ImageTest, FillingAndCopyingStopAtTheEdges) {
    Image image(4, 4, 1);
    // Rows -5 to 0 leave only row 0, and columns from 2 on leave 2 and 3. Adding x to this width
    // would overflow an int.
    image.fill(2, -5, INT32_MAX, 6, 2); // the top right corner
    image.fill(-9, 3, 5, 9, 3);         // beside the picture
    EXPECT_EQ(image.pixel(1, 0), 1u);
    EXPECT_EQ(image.pixel(2, 0), 2u);
    EXPECT_EQ(image.pixel(3, 1), 1u);
    EXPECT_EQ(image.pixel(0, 3), 1u);
    EXPECT_EQ(image.pixel(4, 0), 0u);

    // Moves the part from (1, 0) on to (0, 1). Pixel (1, 2) must get the old value of (2, 1),
    // which is 1; copying row by row from the top would already have put a 2 there.
    image.copy(image, 1, 0, 9, 9, 0, 1); // overlapping itself
    EXPECT_EQ(image.pixel(1, 1), 2u);
    EXPECT_EQ(image.pixel(1, 2), 1u);
    EXPECT_EQ(image.pixel(3, 1), 1u);
    // The source starts at (-1, -1), so its first real pixel lands one further, at (3, 3), and (2,
    // 2) stays as it was.
    image.copy(Image(2, 2, 5), -1, -1, 9, 9, 2, 2);
    EXPECT_EQ(image.pixel(2, 2), 1u);
    EXPECT_EQ(image.pixel(3, 3), 5u);
}

/*
 * Renders sounds through a mixer into plain buffers and checks the samples that come out, along
 * with the times and ends that the voices report. Tests change the voices, commit(), render with
 * loudest() and then look; ends() commits and collects the finished voices. Outputs with a fixed
 * delay, a variable as clock or a pretended server tell the mixer how much has been heard, so such
 * tests need no device. Others feed the device clock uneven buffers or load sound files that are
 * too loud, cut short or broken.
 */
#include "platform/audio/device_clock.h"
#include "platform/audio/mixer.h"
#include "platform/log.h"
#include <atomic>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <random>
#include <sndfile.h>
#include <thread>

using namespace platform;

namespace {

constexpr int rate = 44100;

// The generator starts from the same seed in each call, so two calls with opposite signs cancel
// out frame by frame. The values run from -10000 to 10000 and can be negated without overflow.
SoundPointer noise(double seconds, int sign = 1) {
    auto sound = std::make_shared<SoundData>(SoundData{rate, 1, {}});
    std::minstd_rand random(7);
    for (int i = 0; i < seconds * rate; ++i)
        sound->samples.push_back(int16_t(sign * (int(random() % 20001) - 10000)));
    return sound;
}

SoundPointer constant(int16_t sample, double seconds = 1) {
    return std::make_shared<SoundData>(
        SoundData{rate, 1, std::vector<int16_t>(size_t(seconds * rate), sample)});
}

// As a device does it: what is rendered is heard later.
struct LateOutput : Output {
    const Mixer& mixer;
    int64_t latency;
    LateOutput(const Mixer& mixer, int64_t latency) : mixer(mixer), latency(latency) {}
    int64_t heardFrame() override { return mixer.renderedFrames() - latency; }
};

// Each call also moves the mixer on by `frames`, so some tests call it just to let time pass. Left
// and right alternate in the buffer, hence two floats to a frame.
float loudest(Mixer& mixer, int frames) {
    std::vector<float> samples(size_t(frames) * 2);
    mixer.render(samples.data(), frames);
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

// Commits first, so changes made just before the call count too, then asks until nextEnded() gives
// null.
std::vector<Voice*> ends(Mixer& mixer) {
    mixer.commit();
    std::vector<Voice*> all;
    while (Voice* voice = mixer.nextEnded()) all.push_back(voice);
    return all;
}

// A track and its negative: only together to the sample are they silent.
struct TwoTracks : testing::Test {
    Mixer mixer;
    Voice music{mixer}, vocals{mixer};
    // Both tracks start in one commit; with a commit for each, a render in between would shift one
    // against the other.
    void SetUp() override {
        mixer.setOutput(std::make_unique<LateOutput>(mixer, 700));
        music.setSound(noise(100));
        vocals.setSound(noise(100, -1));
        music.play();
        vocals.play();
        mixer.commit();
    }
    // Runs after each test of this group, so a test must leave both tracks playing in step. Muting
    // one proves that the silence came from cancelling: the noise alone peaks near 10000 / 32768 =
    // 0.31, above the limit of 0.2.
    void TearDown() override {
        EXPECT_TRUE(music.playing() && vocals.playing());
        EXPECT_EQ(loudest(mixer, 4000), 0);
        vocals.setVolume(0);
        mixer.commit();
        EXPECT_GT(loudest(mixer, 4000), 0.2f);
    }
};

} // namespace

TEST_F(TwoTracks, StayTogetherWhenThePitchChanges) {
    for (double pitch : {1.0, 0.5, 1.37, 3.0, 0.9, 1.0}) {
        music.setPitch(pitch);
        vocals.setPitch(pitch);
        mixer.commit();
        // At a pitch like 1.37 the places read fall between samples, so the sum is exactly zero
        // only if both voices stand at the same fraction of a sample.
        ASSERT_EQ(loudest(mixer, 12345), 0) << pitch;
        ASSERT_EQ(music.time(), vocals.time());
    }
}

TEST_F(TwoTracks, StayTogetherWhenBothMoveOrPause) {
    for (double time : {5000.0, 1234.567, 0.0, 70000.1}) {
        music.setTime(time);
        vocals.setTime(time);
        mixer.commit();
        ASSERT_EQ(loudest(mixer, 5000), 0) << time;
        music.pause();
        vocals.pause();
        mixer.commit();
        loudest(mixer, 3333);
        music.play();
        vocals.play();
        mixer.commit();
        ASSERT_EQ(loudest(mixer, 5000), 0) << time;
    }
}

TEST_F(TwoTracks, AreBroughtTogetherWhileOneOfThemPlaysOn) {
    loudest(mixer, 30000);
    vocals.setTime(200);
    mixer.commit();
    EXPECT_GT(loudest(mixer, 5000), 0.2f);

    // These three calls share one commit while the music runs on. music.time() tells the heard
    // place, 700 frames behind the rendered one, yet the tracks must meet in the rendered samples
    // too, as TearDown() checks.
    vocals.pause();
    vocals.setTime(music.time());
    vocals.play();
    EXPECT_EQ(music.time(), vocals.time());
    mixer.commit();
    loudest(mixer, 200); // the old place fades out
    EXPECT_EQ(music.time(), vocals.time());
}

TEST(Sound, FiveMinutesKeepTimeWithTheClock) {
    struct {
        double pitch;
        int sampleRate;
    } const cases[] = {{1, 44100}, {1, 48000}, {0.5, 22050}, {1.5, 44100}, {3, 8000}};
    for (const auto& [pitch, sampleRate] : cases) {
        double clock = 17;
        Mixer mixer;
        mixer.setOutput(followClock(mixer, [&] { return clock; }));
        Voice voice(mixer);
        voice.setSound(std::make_shared<SoundData>(
            SoundData{sampleRate, 1, std::vector<int16_t>(size_t(sampleRate) * 300)}));
        voice.setPitch(pitch);
        voice.play();
        mixer.commit();
        double ended = 0;
        // Sixty looks a second for up to 700 seconds, enough for the slowest case: 300 seconds at
        // pitch 0.5 take 600.
        for (int frame = 1; !ended && frame < 60 * 700; ++frame) {
            clock = 17 + frame / 60.0;
            const double expected = std::min((clock - 17) * 1000 * pitch, 300000.0);
            ASSERT_NEAR(voice.time(), expected, 0.05) << pitch << ' ' << sampleRate;
            if (!ends(mixer).empty()) ended = clock - 17;
        }
        // An end is noticed at the next look, up to 1 / 60 = 0.017 seconds late, so 0.02 leaves
        // little room beyond that.
        EXPECT_NEAR(ended, 300 / pitch, 0.02);
        EXPECT_FALSE(voice.playing());
        EXPECT_EQ(voice.time(), 300000);
    }
}

TEST(Sound, EndsAreReportedOnceAndOnlyWhenHeard) {
    Mixer mixer;
    mixer.setOutput(std::make_unique<LateOutput>(mixer, 1000));
    Voice once(mixer), looped(mixer);
    once.setSound(constant(99));
    looped.setSound(constant(99));
    looped.setLooped(true);
    once.play();
    looped.play();
    mixer.commit();
    // 44100 + 999 rendered frames less the latency of 1000 make 44099 heard, one short of the end.
    // The single frame rendered next makes both ends due.
    loudest(mixer, rate + 999);
    EXPECT_TRUE(ends(mixer).empty());
    EXPECT_TRUE(once.playing());
    loudest(mixer, 1);
    EXPECT_EQ(ends(mixer), (std::vector{&once, &looped}));
    EXPECT_FALSE(once.playing());
    EXPECT_EQ(once.time(), 1000);
    EXPECT_TRUE(looped.playing());
    EXPECT_EQ(looped.time(), 0);

    once.play(); // at its end it never starts over by itself
    EXPECT_FALSE(once.playing());
    loudest(mixer, rate - 1);
    EXPECT_TRUE(ends(mixer).empty());
    loudest(mixer, 1);
    EXPECT_EQ(ends(mixer), std::vector{&looped});
}

TEST(Sound, AnEndHeardJustBeforeAPauseIsNotLost) {
    Mixer mixer;
    Voice voice(mixer);
    voice.setSound(constant(99));
    voice.play();
    mixer.commit();
    loudest(mixer, rate);
    // Set before the commit that collects the end, so the end must survive the voice being paused
    // by then.
    voice.pause();
    EXPECT_EQ(ends(mixer), std::vector{&voice});

    auto shortLived = std::make_unique<Voice>(mixer);
    shortLived->setSound(constant(99));
    shortLived->play();
    mixer.commit();
    loudest(mixer, rate);
    // The end is known from here on, but the voice is destroyed before it is asked for;
    // nextEnded() must not hand out its address then.
    mixer.commit();
    shortLived.reset();
    EXPECT_TRUE(ends(mixer).empty());
}

TEST(Sound, TimeCanBeWrittenInAnyState) {
    Mixer mixer;
    Voice voice(mixer);
    for (double time : {-500.0, 12.345, 99999.0}) {
        voice.setTime(time);
        EXPECT_EQ(voice.time(), time);
    }
    voice.play();
    EXPECT_FALSE(voice.playing()); // no sound yet

    voice.setSound(constant(99));
    // With a sound set, times are held between 0 and its length of 1000 ms: -500 and NAN read as
    // 0, and 5000 ends the voice at 1000.
    voice.setTime(-500);
    voice.play();
    EXPECT_EQ(voice.time(), 0);
    mixer.commit();
    voice.setTime(-1);
    EXPECT_EQ(voice.time(), 0);
    voice.setTime(250);
    EXPECT_EQ(voice.time(), 250);
    mixer.commit();
    loudest(mixer, rate / 4);
    EXPECT_NEAR(voice.time(), 500, 0.03);
    voice.setTime(NAN);
    mixer.commit();
    EXPECT_EQ(voice.time(), 0);
    voice.setTime(5000);
    mixer.commit();
    EXPECT_EQ(ends(mixer), std::vector{&voice});
    EXPECT_EQ(voice.time(), 1000);
}

TEST(Sound, AModalWindowStopsEverythingAtOnce) {
    double clock = 0;
    Mixer mixer;
    mixer.setOutput(followClock(mixer, [&] { return clock; }));
    Voice voice(mixer), resting(mixer);
    voice.setSound(constant(9999, 10));
    resting.setSound(constant(9999, 10));
    voice.play();
    mixer.commit();
    // The pause counts from the call at 1 second, not from the commit at 100. Released at 100, the
    // voice has played 1 + 2 seconds when the clock shows 102.
    clock = 1;
    mixer.setPaused(true);
    clock = 100;
    mixer.commit();
    EXPECT_EQ(voice.time(), 1000);
    EXPECT_EQ(loudest(mixer, 1000), 0);
    mixer.setPaused(false);
    clock = 102;
    EXPECT_EQ(voice.time(), 3000);
    EXPECT_FALSE(resting.playing());
}

TEST(Sound, TheSumIsLimitedAndASingleTrackIsLeftAlone) {
    Mixer mixer;
    // A deque leaves its elements in place as it grows, which matters because the mixer hands out
    // voices by address.
    std::deque<Voice> voices;
    // Each voice adds 24576 / 32768 = 0.75, so the sums are 0.75, 1.5, 2.25 and 3, and those above
    // 1 must come out as 1.
    for (float expected : {0.75f, 1.0f, 1.0f, 1.0f}) {
        Voice& voice = voices.emplace_back(mixer);
        voice.setSound(constant(24576, 9));
        voice.play();
        mixer.commit();
        EXPECT_NEAR(loudest(mixer, 5000), expected, 1e-6f);
    }
}

TEST(Sound, PanAndVolumeReachBothSides) {
    // The sample 16384 is 0.5 at full volume. Pan lowers just the side it turns away from: 0.5
    // gives 0.25 on the left and 0.5 on the right. Volume 7 and pan 9 act as 1, and a volume of
    // NAN as silence.
    struct {
        double volume, master, pan;
        float left, right;
    } const cases[] = {{1, 1, 0, 0.5f, 0.5f},    {0.5, 1, 0, 0.25f, 0.25f}, {1, 0.5, -1, 0.25f, 0},
                       {1, 1, 0.5, 0.25f, 0.5f}, {7, 1, 9, 0, 0.5f},        {NAN, 1, 0, 0, 0}};
    Mixer mixer;
    Voice voice(mixer);
    voice.setSound(constant(16384, 9));
    voice.play();
    for (const auto& [volume, master, pan, left, right] : cases) {
        voice.setVolume(volume);
        voice.setPan(pan);
        mixer.setVolume(master);
        mixer.commit();
        float samples[2 * 200];
        mixer.render(samples, 200);
        // Looks at the last of the 200 frames, by which a gradual change must have reached its
        // goal.
        EXPECT_EQ(samples[398], left) << volume << ' ' << pan;
        EXPECT_EQ(samples[399], right) << volume << ' ' << pan;
    }
}

TEST(Sound, AnUnsteadyDeviceGivesASteadyClock) {
    DeviceClock clock(rate);
    std::minstd_rand random(3);
    constexpr int buffer = 1024;
    const double realRate = rate * 1.0003; // no crystal is exact
    int64_t before = 0, rendered = 0;
    double worstStep = 0, earliest = 1e9, latest = -1e9, now = 0, stood = 0;
    for (; now < 300; rendered += buffer) {
        if (now > 200) stood = 0.05; // a gap in the music
        const double due = double(rendered) / realRate + stood;
        // A buffer is taken late by 0 to 5 ms at random, plus a delay that creeps from 0 to 5.4 ms
        // over nine seconds and then drops back.
        const double taken = due + double(random() % 6) / 1000 + std::fmod(due, 9) * 0.0006;
        for (; now < taken; now += 0.001) {
            const int64_t heard = clock.heardFrame(now);
            ASSERT_GE(heard, before);
            // The first 20 seconds and the 20 after the gap are not measured, so the clock can
            // settle; that it does not run backwards is checked throughout.
            if ((now > 20 && now < 200) || now > 220) {
                const double error = double(heard) - (now - stood) * realRate;
                worstStep = std::max(worstStep, std::abs(double(heard - before) - rate / 1000.0));
                earliest = std::min(earliest, error), latest = std::max(latest, error);
            }
            before = heard;
        }
        clock.bufferTaken(taken, rendered - buffer, rendered + buffer);
    }
    EXPECT_LT(worstStep, 2);                     // frames in a millisecond
    EXPECT_LT(latest - earliest, rate * 0.0025); // of 10 ms by which the device is late
    EXPECT_NEAR(latest, -buffer, rate * 0.01);
}

TEST(Sound, PlaysWithAndWithoutADevice) {
    setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
    // The disk driver writes to a file, here /dev/null, the dummy driver discards the sound, and
    // the last name opens no device; the voice must reach its end in each case.
    for (const char* driver : {"disk", "dummy", "there is no such driver"}) {
        setenv("SDL_AUDIODRIVER", driver, 1);
        Mixer mixer;
        mixer.setOutput(keepStandardDevice(mixer));
        Voice voice(mixer);
        voice.setSound(constant(99, 0.5));
        voice.play();
        int patience = 5000;
        while (ends(mixer).empty() && --patience) std::this_thread::sleep_for(std::chrono::milliseconds(2));
        EXPECT_GT(patience, 0) << driver;
        EXPECT_EQ(voice.time(), 500);
    }
    unsetenv("SDL_AUDIODRIVER");
}

// A server whose devices take what is due when the test says so.
struct SoundServer {
    // The two flags fail in different ways: without `runs` a new device is refused and an open one
    // says it has ended, while without `answers` the device stays open but reports no flow.
    // `heard` is set from start() to stop() and tells the test when to render.
    std::atomic<bool> runs = true, answers = true;
    std::atomic<int> asked = 0;
    Mixer* heard = nullptr;

    struct Connection : Device {
        SoundServer& server;
        Mixer& mixer;
        Connection(SoundServer& server, Mixer& mixer) : server(server), mixer(mixer) {}
        void start() override { server.heard = &mixer; }
        void stop() override { server.heard = nullptr; }
        bool flows() override { return server.answers; }
        bool hasEnded() override { return !server.runs; }
        int64_t heardFrame() override { return mixer.renderedFrames(); }
    };
    std::unique_ptr<Device> open(Mixer& mixer) {
        ++asked;
        return runs ? std::make_unique<Connection>(*this, mixer) : nullptr;
    }
};

TEST(Sound, GoesOnUnheardWithoutItsServerAndComesBackWithIt) {
    SoundServer server;
    double clock = 0;
    Mixer mixer;
    mixer.setOutput(keepDevice(
        mixer, [&](Mixer& mixer) { return server.open(mixer); }, [&] { return clock; }));
    server.runs = false; // for some minutes
    for (; server.asked < 6; clock += 0.01) ends(mixer);
    server.runs = true, server.asked = 0;
    Voice voice(mixer);
    voice.setSound(constant(9999, 100));
    voice.play();
    auto pass = [&](int hundredths) {
        // Worked out before the loop uses up the count. A step is 10 ms on the clock and, with a
        // device, 441 rendered frames, so the voice must keep the same pace heard or unheard.
        const double expected = voice.time() + hundredths * 10;
        while (hundredths--) {
            clock += 0.01;
            if (server.heard) EXPECT_GT(loudest(mixer, rate / 100), 0.2f);
            ends(mixer);
        }
        EXPECT_NEAR(voice.time(), expected, 20);
    };
    auto waitForSound = [&] {
        for (int patience = 5000; !server.heard && --patience;) {
            pass(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(server.heard);
        pass(500);
    };
    waitForSound();
    server.answers = false;
    pass(500);
    EXPECT_FALSE(server.heard);
    server.answers = true;
    waitForSound();
    // The stalled device is stopped and later started again; opening another one would have raised
    // this count.
    EXPECT_EQ(server.asked, 1);

    server.runs = false;
    pass(1000);
    EXPECT_FALSE(server.heard);
    EXPECT_LE(server.asked, 1 + 4); // not in every frame
    server.runs = true;
    waitForSound();
}

struct SoundFiles : testing::Test {
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("sound-files-" + std::to_string(getpid()));
    // Static, so that the listener can fill it without capturing the fixture; SetUp() empties it
    // for each test.
    static inline std::vector<std::string> lines;
    void SetUp() override {
        std::filesystem::create_directories(folder);
        lines.clear();
        setLogListener([](std::string_view line) { lines.emplace_back(line); });
    }
    void TearDown() override {
        setLogListener(nullptr);
        std::filesystem::remove_all(folder);
    }
    std::string write(const std::string& name, int format, const std::vector<float>& samples) {
        SF_INFO info{.samplerate = rate, .channels = 2, .format = format};
        const std::string file = folder / name;
        SNDFILE* target = sf_open(file.c_str(), SFM_WRITE, &info);
        // The count is of single values, not frames: six values in two channels make three frames.
        sf_write_float(target, samples.data(), sf_count_t(samples.size()));
        sf_close(target);
        return file;
    }
};

TEST_F(SoundFiles, LoudSamplesAreClampedNotWrapped) {
    const auto file = write("loud.wav", SF_FORMAT_WAV | SF_FORMAT_FLOAT, {0.5f, -0.5f, 1.5f, -1.5f, 1, NAN});
    const SoundPointer sound = loadSound(file).get();
    ASSERT_TRUE(sound);
    EXPECT_EQ(sound->frames(), 3);
    // Scaled by 32768, 0.5 becomes 16384, but 1 would become 32768, one more than int16_t can
    // hold, so it stops at 32767 just like 1.5.
    EXPECT_EQ(sound->samples, (std::vector<int16_t>{16384, -16384, 32767, -32768, 32767, 0}));
}

TEST_F(SoundFiles, ATruncatedTrackPlaysAsFarAsItGoes) {
    const auto file =
        write("half.ogg", SF_FORMAT_OGG | SF_FORMAT_VORBIS, std::vector<float>(rate * 20, 0.1f));
    const int64_t whole = decodeSound(file)->frames();
    std::filesystem::resize_file(file, std::filesystem::file_size(file) / 2);
    const SoundPointer half = decodeSound(file);
    ASSERT_TRUE(half);
    EXPECT_GT(half->frames(), 0);
    EXPECT_LT(half->frames(), whole);
}

TEST_F(SoundFiles, ACoverInASongIsNoHindrance) {
    const SoundPointer sound = decodeSound("tests/platform/cover.ogg"); // ffmpeg -i song.mp3 cover.ogg
    ASSERT_TRUE(sound);
    EXPECT_NEAR(sound->milliseconds(), 100, 50);
}

TEST_F(SoundFiles, BrokenOnesGiveOneLineWithTheirName) {
    write("empty.wav", SF_FORMAT_WAV | SF_FORMAT_PCM_16, {});
    std::ofstream(folder / "text.ogg") << "OggS, or so it says";
    std::ofstream(folder / "nothing.ogg");
    // In turn: a proper file without samples, one that merely begins like an Ogg file, one of no
    // bytes and one that does not exist.
    for (const char* name : {"empty.wav", "text.ogg", "nothing.ogg", "missing.ogg"}) {
        lines.clear();
        EXPECT_FALSE(loadSound(folder / name).get());
        ASSERT_EQ(lines.size(), 1u) << name;
        EXPECT_NE(lines[0].find(name), std::string::npos) << lines[0];
    }
}

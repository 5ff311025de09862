/*
 * Packs messages into frames and cuts them out of a byte stream again. MakeFrame builds the bytes,
 * Cut and FuzzOne feed them to a FrameReader in portions, and Payload unpacks what Next gives.
 * Fixed cases pin down the header, the compression and the limits; the last test damages sound
 * frames at random and takes them through to the decoder.
 */
#include <gtest/gtest.h>
#include <random>

#include "engine/files/Deflate.h"
#include "net/Frame.h"
#include "net/Messages.h"

namespace game {
namespace {

using namespace std::string_literals;

/// Feeds the bytes in portions, and gives all frames that came of them.
std::vector<ReadMessage> Cut(std::string_view bytes, size_t portion) {
    FrameReader reader;
    std::vector<ReadMessage> frames;
    // A portion of 0 would never end this loop. The last portion may be shorter, since substr
    // stops at the end.
    for (size_t at = 0; at < bytes.size(); at += portion) {
        reader.Add(bytes.substr(at, portion));
        while (auto frame = reader.Next()) frames.push_back(std::move(*frame));
    }
    return frames;
}

TEST(FrameTest, TheHeaderIsBigEndianAndOnlyLongPayloadsAreCompressed) {
    // The length counts the four bytes of the code and the payload, but not itself: 4 + 0 here,
    // and 4 + 1024 = 0x0404 below. The suffix s keeps the zero bytes, at which a plain literal
    // would end.
    EXPECT_EQ(MakeFrame(11302, ""), "\0\0\0\x04\0\0\x2c\x26"s);
    const std::string longest(1024, 'a');
    EXPECT_EQ(MakeFrame(11302, longest), "\0\0\x04\x04\0\0\x2c\x26"s + longest);
    const auto compressed = MakeFrame(11302, longest + 'a');
    // Compression is marked in the code itself: 0x2c26 with the bit 0x8000 set is 0xac26.
    EXPECT_EQ(compressed.substr(4, 4), "\0\0\xac\x26"s);
    EXPECT_EQ(Inflate(compressed.substr(8)), longest + 'a');
}

TEST(FrameTest, FramesAreTheSameWhereverTheBytesAreCut) {
    // The third payload is long enough to be compressed, so its mark must be gone from Code again.
    // The last looks like a length, which would mislead a reader that had lost its place.
    const std::string payloads[] = {"", "one", std::string(5000, 'z'), "\0\0\0\x04"s};
    std::string bytes;
    for (const auto& payload : payloads) bytes += MakeFrame(16704, payload);
    for (size_t portion = 1; portion <= bytes.size(); ++portion) {
        const auto frames = Cut(bytes, portion);
        ASSERT_EQ(frames.size(), std::size(payloads)) << portion;
        for (size_t i = 0; i < frames.size(); ++i) {
            EXPECT_EQ(frames[i].Code, 16704u);
            EXPECT_EQ(frames[i].Payload(), payloads[i]);
        }
    }
}

TEST(FrameTest, WhatIsTooShortOrTooLongIsRefused) {
    // Lengths 0 and 3 cannot even hold the code, and 0x01000001 is one above the limit. The last
    // two would wrap around in 32 bits once the 4 bytes of the length are added.
    for (const auto& length : {"\0\0\0\0"s, "\0\0\0\x03"s, "\x01\0\0\x01"s, "\xff\xff\xff\xfc"s, "\xff\xff\xff\xff"s})
        EXPECT_THROW(Cut(length + "code and more", 100), std::runtime_error);
    EXPECT_TRUE(Cut("\x01\0\0\0 the longest, not yet whole"s, 100).empty());

    // So many zeros shrink to a small frame that passes the reader; the size shows only when
    // Payload inflates it.
    const auto bomb = Cut(MakeFrame(11001, std::string(kLongestMessage + 1, '\0')), 4096).at(0);
    EXPECT_THROW(bomb.Payload(), std::runtime_error);
}

/// The fuzz target: all that is done with the bytes of a server before a handler sees them. Gives how many messages
/// came of it. What is wrong may only throw runtime_error; the sanitizers watch for the rest.
int FuzzOne(std::string_view bytes, size_t portion) {
    FrameReader reader;
    int decoded = 0;
    try {
        for (size_t at = 0; at < bytes.size(); at += portion) {
            reader.Add(bytes.substr(at, portion));
            while (const auto frame = reader.Next()) {
                // An error in here costs one message and the loop goes on, while one from Add or
                // Next ends the whole stream, as the next frame can no longer be found.
                try {
                    const auto payload = frame->Payload();
                    EXPECT_LE(payload.size(), kLongestMessage);
                    const MessageType* type = messages::FromServer(frame->Code);
                    if (!type) continue;
                    messages::Decode(payload, *messages::Make(*type));
                    ++decoded;
                } catch (const std::runtime_error&) { // this message is lost
                }
            }
        }
    } catch (const std::runtime_error&) { // the connection is
    }
    return decoded;
}

/// Each round is another with --gtest_shuffle, so `--gtest_filter=*Fuzz* --gtest_shuffle --gtest_repeat=-1` goes on
/// searching.
TEST(FrameTest, Fuzz) {
    const google::protobuf::LogSilencer textsThatAreNoUtf8;
    std::mt19937 random(GTEST_FLAG_GET(shuffle) ? testing::UnitTest::GetInstance()->random_seed() : 1);
    const auto below = [&](size_t limit) { return random() % limit; };

    std::vector<std::string> sound;
    for (const MessageType* type : messages::All()) {
        const auto id = messages::IdOf(*type);
        if (messages::FromServer(id) != type) continue;
        // A message may be written many times over; that makes it long enough to be compressed.
        const auto once = messages::Encode(*messages::Make(*type));
        // An empty encoding stays empty however often it is repeated, so the loop below must skip
        // it.
        auto often = once;
        while (!once.empty() && often.size() <= SEND_BUFFER_LIMIT) often += once;
        sound.push_back(MakeFrame(id, below(4) ? once : often));
    }

    int decoded = 0;
    for (int round = 0; round < 3000; ++round) {
        std::string bytes;
        for (int i = 0; i < 3; ++i) bytes += sound[below(sound.size())];
        // Erasing and cutting can leave nothing, and below(0) would divide by zero.
        for (auto harms = below(4); harms > 0 && !bytes.empty(); --harms) {
            const auto at = below(bytes.size());
            switch (below(5)) {
                case 0:
                    bytes[at] = static_cast<char>(random());
                    break;
                case 1:
                    bytes[at] ^= static_cast<char>(1 << below(8));
                    break;
                case 2:
                    bytes.erase(at, 1 + below(8));
                    break;
                case 3:
                    bytes.insert(at, 1 + below(8), below(2) ? '\xff' : '\0');
                    break;
                default:
                    bytes.resize(at);
            }
        }
        decoded += FuzzOne(bytes, 1 + below(64));
    }
    // The rounds send 9000 messages in all, so more than a third must survive the damage.
    EXPECT_GT(decoded, 3000) << "hardly anything gets as far as the decoder";
}

} // namespace
} // namespace game

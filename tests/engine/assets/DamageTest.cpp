/*
 * Makes one whole sample of each kind of content, checks that it loads without a word in the log,
 * and then feeds forty damaged copies through the same path. A sample's make function yields the
 * bytes, Damaged alters them, and its use function loads them, mostly out of a bundle built by
 * Pack, and shows, plays or runs the result for some frames. Damaged content may still load, but
 * if it does not, exactly one line must be logged. A fixed seed makes each failure repeatable.
 */
#include <SDL_image.h>
#include <sstream>
#include <zlib.h>

#include "../files/TestFolder.h"
#include "../skeleton/Figure.h"
#include "../sound/Tone.h"
#include "../video/Film.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/Scenes.h"
#include "engine/assets/Template.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/behavior/BehaviorAgent.h"
#include "engine/draw/Screen.h"
#include "engine/files/Zip.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/skeleton/SkeletonGraphic.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/video/VideoPlayer.h"

namespace engine {
namespace {

// --- Whole files, one of each kind ----------------------------------------------------------------------------------

constexpr std::string_view kPage = R"({
    "name": "Page", "layer": "UI", "rect": {"min": [0, 0], "max": [1, 1], "pivot": [0.5, 0.5]},
    "components": [{"type": "Canvas", "order": 100}, {"type": "RayCaster"}, {"type": "ClipPlayer", "clips": ["clip"]}],
    "children": [
        {"name": "Sky", "rect": {"delta": [300, 200]}, "rot": 5, "scale": [1, 1.5], "components": [
            {"type": "Image", "sprite": "picture", "kind": "sliced", "color": "#ff8000", "material": "material"}]},
        {"name": "Txt", "rect": {"delta": [400, 90], "at": [10, -20]}, "components": [
            {"type": "Text", "text": "<size=40>12</size> <quad size=30> <color=#ff0000>abc</color> 水",
             "size": 24, "lineHeight": 30},
            {"type": "TextOutline", "width": 2}, {"type": "ContentFitter"}]},
        {"name": "List", "rect": {"delta": [300, 100]}, "components": [
            {"type": "ScrollView", "content": "ref:./Rows", "vertical": true}, {"type": "RectMask"}],
         "children": [{"name": "Rows", "rect": {"delta": [300, 900]}, "components": [
            {"type": "GridGroup", "padding": [1, 2, 3, 4], "cell": [90, 50], "spacing": [5, 5]}],
            "children": [{"components": [{"type": "Image"}]}, {"components": [{"type": "LayoutElement"}]}]}]},
        {"name": "Stars", "components": [{"type": "Particles", "rate": 20, "burst": 5, "life": [0.5, 1], "most": 50,
            "length": 2, "warm": true, "speed": 100, "size": [10, 20], "sizes": [0, 1, 0], "drag": 1}]},
        {"name": "Hero", "components": [
            {"type": "SkeletonGraphic", "data": "skeleton", "animation": "wave", "loop": true}]}]})";

constexpr std::string_view kClip = R"({
    "length": 0.5, "loop": true, "skeleton": "wave",
    "curves": [{"path": "Sky", "value": "at", "keys": [[0, [-200, 0]], [0.5, [0, 0], "outCubic"]]},
               {"path": "Sky", "value": "Image.color.a", "keys": [[0, 0], [0.2, 1], [0.4, 0.5]]}],
    "events": [[0.3, "Hit"], [0.5, "End", 1]]})";

// The state hit lasts 0.2, less than one step of Run, so the way back to idle on its end is taken
// within the test as well.
constexpr std::string_view kAnimator = R"({
    "flags": ["Walk"], "triggers": ["Hurt"], "start": "idle",
    "states": {"idle": {"clip": "clip", "speed": 1.5}, "hit": {"clip": {"length": 0.2}}},
    "transitions": [{"from": "*", "to": "hit", "on": "Hurt"}, {"from": "hit", "to": "idle", "on": "end"}]})";

constexpr std::string_view kMaterial = R"({"grey": true, "tint": "#ff0000", "offset": [0.1, 2], "tiling": [3, 4]})";

constexpr std::string_view kSprite = R"({"texture": "texture", "area": [1, 1, 6, 6], "border": [1, 2, 1, 2]})";

// Turn gives the remainder by 3, so the first call yields 7 % 3 = 1, which is less than 3, and the
// sequence goes on to the second part.
constexpr std::string_view kTree = R"(<sequence><compare less="3"><call name="Turn" args="7"/></compare>
    <if-else><call name="Turn" args="2"/><call name="Turn" args="-5"/><not><call name="Turn" args="3"/></not></if-else>
    </sequence>)";

/// A few pixels, stored by one of the functions of SDL.
template <auto Save, auto... Options>
std::string Picture() {
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 24, 16, 32, SDL_PIXELFORMAT_RGBA32);
    // A row takes 24 * 4 = 96 bytes without padding, so one index can run over all 384 pixels. The
    // largest sum, 383 * 383 * 77 = 11295053, stays below 2^24 and never reaches the highest byte,
    // which holds the alpha on little-endian machines.
    for (int i = 0; i < 24 * 16; ++i) static_cast<std::uint32_t*>(surface->pixels)[i] = 0xff000000u + i * i * 77u;
    std::string bytes(10000, '\0');
    SDL_RWops* stream = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    // The 0 tells SDL not to close the stream, since its position is still needed below: it is the
    // number of bytes written into the string.
    EXPECT_EQ(Save(surface, stream, 0, Options...), 0);
    bytes.resize(static_cast<size_t>(SDL_RWtell(stream)));
    SDL_RWclose(stream);
    SDL_FreeSurface(surface);
    return bytes;
}

/// What a bundle says of its assets. Its checksum is right, whoever wrote it.
constexpr std::string_view kIndex = R"({"name": "b", "assets": [
    ["text", "a", 3, 3, 891568578, []], ["text", "c", 3, 3, 891568578, [["text", "a"], ["text", "b:c"]]]]})";

// Builds a bundle around any index: 8 bytes of mark, three numbers of 4 bytes, the index and the
// contents of two texts. The checksum is taken of the index as given, so a damaged one passes it
// and reaches the code that reads the entries.
std::string WithIndex(const std::string& index) {
    std::string bytes = "BUNDLE1\n";
    const auto size = static_cast<std::uint32_t>(index.size());
    const auto check = crc32(0, reinterpret_cast<const Bytef*>(index.data()), size);
    for (const auto number : {size, size, static_cast<std::uint32_t>(check)})
        bytes.append(reinterpret_cast<const char*>(&number), 4);
    return bytes + index + "abcabc";
}

std::string FilmBytes() {
    const Film film;
    return files::Read(film.path);
}

std::string ZipBytes() {
    const auto file = files::Temporary("archive.zip");
    ZipWriter writer(file);
    writer.Add("assets/a.txt", "abc");
    writer.Add("b", std::string(5000, 'y'));
    // Comes before the file is read, because a ZIP archive ends with the directory of its entries.
    writer.Finish();
    return files::Read(file);
}

// --- Reading them as the client does, and using what came -----------------------------------------------------------

/// A bundle with an asset of each kind, named like its kind, and these bytes for one of them.
std::shared_ptr<Bundle> Pack(AssetKind kind, std::string_view bytes) {
    static const std::string picture = Picture<IMG_SavePNG_RW>(), tone = Tone(0.1f);
    BundleWriter writer("all.bundle");
    const std::pair<AssetKind, std::string_view> others[]{
        {AssetKind::Texture, picture},    {AssetKind::Sprite, kSprite},     {AssetKind::Template, kPage},
        {AssetKind::Clip, kClip},         {AssetKind::Animator, kAnimator}, {AssetKind::Audio, tone},
        {AssetKind::Material, kMaterial}, {AssetKind::Skeleton, kDoll}};
    // The writer refuses two assets of one kind and name, so the whole one is left out where the
    // given bytes take its place. The others stay whole, as kPage, kClip and kSprite refer to them
    // by name.
    for (const auto& [each, content] : others)
        if (each != kind) writer.Add(each, std::string(NameOf(each)), content);
    for (const char* name : {"picture", "body", "arm"}) writer.Add(AssetKind::Sprite, name, kSprite);
    writer.Add(kind, std::string(NameOf(kind)), bytes);
    auto stream = std::make_unique<std::stringstream>();
    writer.Write(*stream);
    return Bundle::Open(std::move(stream));
}

// Three steps of 0.4 make 1.2, which is more than two rounds of kClip with its length of 0.5, so
// loops and events at the end are reached.
void Run(int frames = 3) {
    for (int i = 0; i < frames; ++i) Engine::Get().Step(0.4);
    Screen::Get().Picture(); // has the last one drawn
}

template <class T, class Use>
bool UseAsset(std::string_view bytes, Use&& use) {
    // Nothing here holds the bundle beyond this line, so the asset has to live on without it while
    // it is used.
    const auto asset = Pack(T::kKind, bytes)->template Load<T>(NameOf(T::kKind));
    if (asset) use(asset);
    return asset != nullptr;
}

Ref<Node> Page() {
    const auto page = Node::Create("page");
    page->Add<Canvas>();
    return page;
}

// PNG, JPEG and BMP all arrive as the same kind with no word on their format, so the loader has to
// tell them apart by their bytes.
bool UsePicture(const std::string& bytes) {
    return UseAsset<Texture>(bytes, [](const auto& texture) {
        Page()->Add<RawImage>()->SetTexture(texture);
        Run(1);
    });
}

class Thinker final : public BehaviorAgent {
public:
    // The tree calls functions by name, so this one is offered before a tree is loaded.
    Thinker() { Offer("Turn", &Thinker::Turn); }
    int Turn(int value) { return value % 3; }
};

struct Sample {
    const char* name;
    std::string (*make)();
    /// Tells whether there was something to use.
    bool (*use)(const std::string& bytes);
};

const Sample kSamples[]{
    {"template", [] { return std::string(kPage); },
     [](const std::string& bytes) {
         return UseAsset<Template>(bytes, [](const auto& page) {
             page->Instantiate();
             Run();
         });
     }},
    {"scene",
     [] {
         // The page goes in as an argument, so its own braces are not taken for places to fill.
         return fmt::format("[{}, {}]", kPage, R"({"name": "Main Camera", "components":
                [{"type": "Camera", "size": 5.4, "nearFar": [0.1, 100], "viewport": [0, 0, 1, 1]}]})");
     },
     [](const std::string& bytes) {
         const bool there = Scenes::Get().Load(*Pack(AssetKind::Scene, bytes), "scene");
         if (there) Run();
         return there;
     }},
    {"clip", [] { return std::string(kClip); },
     [](const std::string& bytes) {
         return UseAsset<AnimationClip>(bytes, [](const auto& clip) {
             const auto node = Page();
             // The curves of kClip move a node of this name and fade its image. Without both they
             // would have nothing to act on.
             Node::Create("Sky", node)->Add<Image>();
             const auto player = node->Add<ClipPlayer>();
             player->Add(clip);
             player->Play();
             Run();
         });
     }},
    {"animator", [] { return std::string(kAnimator); },
     [](const std::string& bytes) {
         return UseAsset<AnimatorData>(bytes, [](const auto& data) {
             const auto animator = Page()->Add<Animator>();
             animator->SetData(data);
             for (const auto& trigger : data->triggers) animator->SetTrigger(trigger);
             Run();
         });
     }},
    {"skeleton", [] { return std::string(kDoll); },
     [](const std::string& bytes) {
         return UseAsset<SkeletonData>(bytes, [](const auto& data) {
             const auto figure = Page()->Add<SkeletonGraphic>();
             figure->SetData(data);
             // The names come from the loaded data and not from the whole sample, as damage may
             // have changed them.
             for (const auto& skin : data->skins) figure->SetSkin(skin.name);
             for (const auto& animation : data->animations) {
                 figure->Play(animation.name, true);
                 Run(1);
             }
         });
     }},
    {"material", [] { return std::string(kMaterial); },
     [](const std::string& bytes) {
         return UseAsset<Material>(bytes, [](const auto& material) {
             const auto image = Page()->Add<Image>();
             image->SetSprite(Sprite::White());
             image->SetMaterial(material);
             Run(1);
         });
     }},
    {"sprite", [] { return std::string(kSprite); },
     [](const std::string& bytes) {
         return UseAsset<Sprite>(bytes, [](const auto& sprite) {
             const auto image = Page()->Add<Image>();
             image->SetSprite(sprite);
             image->SetNativeSize();
             Run(1);
         });
     }},
    {"png", Picture<IMG_SavePNG_RW>, UsePicture},
    {"jpeg", Picture<IMG_SaveJPG_RW, 80>, UsePicture},
    {"bmp", Picture<SDL_SaveBMP_RW>, UsePicture},
    {"sound", [] { return Tone(0.1f); },
     [](const std::string& bytes) {
         return UseAsset<AudioClip>(bytes, [](const auto& clip) {
             // A damaged size must not turn a tone of 0.1 seconds into an hour of sound.
             EXPECT_LT(clip->Length(), 3600);
             const auto source = Page()->Add<AudioSource>();
             source->SetClip(clip);
             source->Play();
             Run(1);
         });
     }},
    {"video", FilmBytes,
     [](const std::string& bytes) {
         const auto file = files::Temporary("film.mp4");
         files::Write(file, bytes);
         const auto player = Page()->Add<VideoPlayer>();
         int finished = 0;
         player->finished.Add([&] { ++finished; });
         player->Play(file.string());
         // The end must be reported once for a broken film too, within 30 frames. The texture is
         // looked for in each frame, so one picture at any time is enough to count as something to
         // use.
         bool there = false;
         for (int i = 0; i < 30 && !finished; ++i) {
             Run(1);
             there |= player->GetTexture() != nullptr;
         }
         EXPECT_EQ(finished, 1);
         return there;
     }},
    {"bundle", [] { return std::string(kIndex); },
     [](const std::string& index) {
         const auto bundle = Bundle::Open(std::make_unique<std::istringstream>(WithIndex(index)));
         if (bundle) bundle->LoadAll<Asset>();
         return bundle != nullptr;
     }},
    {"manifest", [] { return std::string(R"({"b": ["a"], "c": ["a", "b"]})"); },
     [](const std::string& bytes) { return UseAsset<Manifest>(bytes, [](const auto&) {}); }},
    {"tree", [] { return std::string(kTree); },
     [](const std::string& bytes) {
         files::Write(files::Persistent("Assets/BehaviorTree/Tree.xml"), bytes);
         Thinker thinker;
         if (!thinker.LoadTree("Tree")) return false;
         thinker.Execute();
         return true;
     }},
    {"zip", ZipBytes,
     [](const std::string& bytes) {
         // An archive is read without a bundle, so Fenced supplies the yes or no that the other
         // samples get from loading. Each entry is read, so damage to the contents is met as well
         // as damage to the directory.
         return Fenced("zip", [&] {
             const auto reader = ZipReader::FromBytes(bytes);
             for (const auto& entry : reader.Entries()) reader.Read(entry, 1 << 20);
         });
     }},
};

// GoogleTest finds this by the type of its argument and prints the name. Otherwise it would print
// the raw bytes of the struct.
void PrintTo(const Sample& sample, std::ostream* out) { *out << sample.name; }

// --- Damage ---------------------------------------------------------------------------------------------------------

/// A number in the text, or four bytes, become extreme.
void Grow(std::string& bytes, size_t place, Random& random) {
    // These lie at or beyond the limits of common types: 2147483647 is the largest 32-bit int,
    // 4294967296 is 2^32, the twenty nines exceed 64 bits, and 1e400 exceeds a double.
    constexpr std::string_view kNumbers[]{"0",     "-1",     "4294967296", "2147483647", "99999999999999999999",
                                          "1e-40", "3.4e38", "-3.4e38",    "1e400",      "5000"};
    constexpr std::string_view kBytes[]{"\xff\xff\xff\xff", "\x7f\xff\xff\xff", "\xff\xff\xff\x7f",
                                        std::string_view("\0\0\0\0", 4)};
    const auto pick = [&](const auto& list) { return list[static_cast<size_t>(random.Int(0, std::ssize(list)))]; };
    const auto digits = bytes.find_first_of("0123456789", place);
    // Without a digit from here on, and otherwise in one case of four, raw bytes are overwritten.
    // Near the end fewer than four are left to replace, so the content may grow by up to three.
    if (digits == bytes.npos || random.Int(0, 4) == 0) {
        bytes.replace(place, 4, pick(kBytes));
    } else {
        // A number that ends the content has no character after it, and the minimum turns that
        // into the size. A minus sign in front stays: -200 may become --1, which is no number at
        // all.
        const auto end = std::min(bytes.find_first_not_of("0123456789.", digits), bytes.size());
        bytes.replace(digits, end - digits, pick(kNumbers));
    }
}

/// A piece stands there thousands of times.
void Repeat(std::string& bytes, size_t place, Random& random) {
    // The piece has 1 to 39 bytes, or fewer at the end, so at most 117000 are added. A piece of a
    // single opening bracket gives 3000 nested lists.
    const auto piece = bytes.substr(place, static_cast<size_t>(random.Int(1, 40)));
    std::string many;
    for (int i = 0; i < 3000; ++i) many += piece;
    bytes.insert(place, many);
}

std::string Damaged(std::string bytes, Random& random) {
    // The size is read at each call, since Grow may have made the content longer or shorter in
    // between.
    const auto place = [&] { return static_cast<size_t>(random.Int(0, static_cast<int>(bytes.size()))); };
    // The draw gives 0 to 5: a cut, random bytes and a repeated piece get one chance in six each,
    // and extreme numbers get the other three.
    switch (random.Int(0, 6)) {
        case 0:
            bytes.resize(place());
            break;
        case 1:
            // The new value is drawn before the place, as C++17 evaluates the right side of an
            // assignment first, so a seed gives the same damage everywhere.
            for (int i = random.Int(1, 5); i > 0; --i) bytes[place()] = static_cast<char>(random.Int(0, 256));
            break;
        case 2:
            Repeat(bytes, place(), random);
            break;
        default:
            for (int i = random.Int(1, 3); i > 0; --i) Grow(bytes, place(), random);
    }
    return bytes;
}

class DamageTest : public testing::TestWithParam<Sample> {
protected:
    // Sounds are decoded only when there is a device.
    DamageTest() { SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy"); }
    ~DamageTest() override { SDL_SetHint(SDL_HINT_AUDIODRIVER, nullptr); }

    /// What is absent is told in one line.
    void Use(const std::string& bytes, const std::string& what) {
        const log::Capture lines;
        const bool there = GetParam().use(bytes);
        // What did load may log any number of lines, for instance about parts that are lacking.
        // The count binds only when nothing came of the bytes.
        EXPECT_TRUE(there || std::ranges::count(lines.Text(), '\n') == 1) << what << "\n" << lines.Text();
        // The nodes of this round go before the next one starts, and the frame of zero length runs
        // without moving the time on.
        for (const auto& root : RootNodes()) Destroy(root);
        engine_.Step(0);
    }

    // Declared before the engine, so the folder is there when the engine starts and is removed
    // after the engine has gone.
    const TestFolder folder_;
    Engine engine_{{.screenWidth = 117, .screenHeight = 54}};
};

TEST_P(DamageTest, IsToldInOneLineAndHarmless) {
    const auto whole = GetParam().make();
    {
        const log::Capture lines;
        // A sample that fails when whole would make the damaged rounds meaningless, so the test
        // ends here. Its nodes are cleared away with those of the first round.
        ASSERT_TRUE(GetParam().use(whole));
        EXPECT_EQ(lines.Text(), "");
    }
    // The same damage each time; --gtest_random_seed finds other damage.
    const int seed = GTEST_FLAG_GET(random_seed);
    // One generator serves all rounds, so the damage of a round depends on those before it. To
    // repeat round 17, rounds 0 to 16 have to run too.
    Random random(static_cast<std::uint64_t>(seed));
    for (int i = 0; i < 40 && !HasFailure(); ++i)
        Use(Damaged(whole, random), fmt::format("seed {}, round {}", seed, i));
}

// The names become part of the test names, so they must be unique and consist of letters, digits
// and underscores.
INSTANTIATE_TEST_SUITE_P(Files, DamageTest, testing::ValuesIn(kSamples),
                         [](const auto& test) { return std::string(test.param.name); });

} // namespace
} // namespace engine

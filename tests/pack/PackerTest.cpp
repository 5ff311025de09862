/*
 * Packs small content folders written on the spot and loads the resulting bundles through the
 * engine. Write puts a source file into the content folder; Pack runs a new Packer over it,
 * returns the problems as text and keeps the lists of written files and resources for the test to
 * look at. Several tests then change a source and pack again, to see what is rewritten, refused or
 * deleted. The last one goes on to Publish, which takes the resources of the latest Pack.
 * Synthesised sounds are tested by themselves.
 */
#include <fmt/ranges.h>
#include <fstream>
#include <nlohmann/json.hpp>
#include <regex>

#include "engine/Engine.h"
#include "engine/assets/Bundles.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/Scenes.h"
#include "engine/assets/Template.h"
#include "engine/assets/TextAsset.h"
#include "engine/draw/Material.h"
#include "engine/draw/Pixels.h"
#include "engine/files/TestFolder.h"
#include "engine/motion/AnimatorData.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/sound/AudioClip.h"
#include "engine/ui/Image.h"
#include "engine/ui/View.h"
#include "pack/Flac.h"
#include "pack/Packer.h"
#include "pack/Sounds.h"
#include "startup/update/FileList.h"

namespace pack {
namespace {

using engine::AssetKind;

/// A drawing in one colour.
std::string Svg(int width, int height, std::string_view colour) {
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" width="{0}" height="{1}">
                          <rect width="{0}" height="{1}" fill="{2}"/></svg>)",
                       width, height, colour);
}

/// A WAV file with a tenth of a second of silence.
std::string Silence() {
    // The length is given because the header holds zero bytes, at which a plain C string would
    // end. Silence in 8-bit WAV is 0x80, not 0, and 800 samples at 8,000 a second make the tenth
    // of a second.
    std::string wav("RIFF\xc4\x03\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x08\0data\x20\x03\0\0", 44);
    return wav.append(800, '\x80');
}

// A page class for the checks that compare classes with layouts. Other tests pack without a layout
// for it and get no problem, since its absence is reported when sources are passed to Pack.
class Page_Planted final : public engine::Component {
    engine::View<engine::Image> Img_Icon{this, "Img_Icon"};
};
ENGINE_COMPONENT(Page_Planted);

class PackerTest : public testing::Test {
protected:
    void Write(const std::string& name, std::string_view bytes) { engine::files::Write(content_ / name, bytes); }

    /// The problems, one a line.
    std::string Pack(const engine::files::Path& sources = {}) {
        Packer packer(content_, engine::files::Packaged());
        const auto problems = packer.Run(sources);
        written_ = packer.Written();
        resources_ = packer.Resources();
        return fmt::format("{}", fmt::join(problems, "\n"));
    }
    // Opens the file itself, past the bundles that the engine has loaded, so that entries can be
    // read as they are stored.
    static engine::BundleFile Stored(const std::string& bundle) {
        return engine::BundleFile(
            std::make_unique<std::ifstream>(engine::files::Packaged("Assets/" + bundle), std::ios::binary));
    }

    // The order matters: content_ is made from folder_, and the engine, declared later, is gone
    // before the folder is.
    engine::TestFolder folder_;
    engine::files::Path content_ = folder_.Path() / "content";
    engine::Engine engine_{{.draw = false}};
    std::vector<std::string> written_;
    std::vector<Resource> resources_;
};

TEST(SoundsTest, ANoteHasItsPitchAndALoopItsExactLength) {
    const auto made = [](std::string_view description) { return Synthesise(engine::ParseJson(description)); };
    // Four steps of half a second: A4, held for one more, then two rests. The bar line takes no
    // time, so the loop lasts 2 seconds.
    const auto loop = made(R"({"loop": true, "step": 0.5, "voices": [{"notes": ["A4 - |", ". ."]}]})");
    EXPECT_EQ(loop.size(), 2u * kSampleRate);
    int crossings = 0;
    // Counts changes of sign in the first second, where the note sounds. A tone of 440 Hz crosses
    // zero twice in a period, which makes about 880.
    for (size_t at = 1; at < loop.size() / 2; ++at) crossings += (loop[at] < 0) != (loop[at - 1] < 0);
    EXPECT_NEAR(crossings, 2 * 440, 2);

    const auto echoing = made(R"({"echo": 0.3, "step": 1, "voices": [{"wave": "noise", "notes": "C6"}]})");
    EXPECT_GT(echoing.size(), 1.5 * kSampleRate) << "a sound that ends keeps its echoes";
    EXPECT_FLOAT_EQ(engine::AudioClip(FlacOf(loop, kSampleRate)).Length(), 2);
}

TEST_F(PackerTest, EveryKindOfFileBecomesAnAssetThatOthersCanUse) {
    // "tables" and "layouts" get bundle names that differ from their folders. Logo is listed under
    // scenes so that it comes before Arena, which the alphabet would put first.
    Write("pack.json", R"({"bundles": {"tables": "config.bundle", "layouts": "uiprefab"}, "scenes": ["Logo"]})");
    Write("art/palette.json", R"({"gold": "#ff8000"})");
    Write("art/kit/pictures.json", R"({"*": {"pivot": [0, 1]}, "button": {"border": [1, 2, 3, 4]}})");
    Write("art/kit/button.svg", Svg(40, 20, "@gold"));
    Write("builtin/grey.material.json", R"({"grey": true})");
    Write("builtin/CoreModules/UIRoot.json", R"({"layer": "UI"})");
    Write("builtin/Arena.scene.json", "[]");
    Write("builtin/Logo.scene.json", R"([{"name": "Root"}])");
    // Tables must come through byte for byte: the mark at the start, the line ends and even
    // "@gold", which stands for a palette colour in drawings and layouts.
    Write("tables/Tips.txt", "\xEF\xBB\xBFID,Text\r\n1,@gold");
    Write("sound/click.wav", Silence());
    Write("units/hero.skeleton.json", R"({"bones": [{"name": "root"}], "slots": [
        {"name": "body", "bone": "root", "picture": "art/kit.bundle:button"}]})");
    Write("units/jump.clip.json", R"({"length": 2, "events": [[1, "Land"]]})");
    Write("units/hero.animator.json", R"({"start": "idle", "states": {"idle": {"clip": "jump"}}})");
    Write("layouts/mail/Letter.json", R"({"children": [{"name": "Img", "components": [
        {"type": "Image", "sprite": "art/kit.bundle:button", "material": "grey", "color": "@gold"},
        {"type": "SkeletonGraphic", "data": "units.bundle:hero"}]}]})");
    // The line ends are mixed on purpose: the packed script has \r\n after both of the first two
    // lines.
    Write("storyconfigdata/Script.txt", "1#0#a\n2#0#b\r\n3#0#c");
    Write("files/Assets/story.txt", "@gold");
    ASSERT_EQ(Pack(), "");

    const auto bundle = [](std::string_view name) { return engine::Bundles::Get().Find(name); };
    EXPECT_EQ(bundle("config.bundle")->Load<engine::TextAsset>("Tips")->Bytes(), "\xEF\xBB\xBFID,Text\r\n1,@gold");
    EXPECT_EQ(bundle("storyconfigdata.bundle")->Load<engine::TextAsset>("Script")->Bytes(), "1#0#a\r\n2#0#b\r\n3#0#c");
    EXPECT_NEAR(bundle("sound.bundle")->Load<engine::AudioClip>("click")->Length(), 0.1f, 0.001f);
    EXPECT_EQ(bundle("units.bundle")->Load<engine::AnimationClip>("jump")->events.size(), 1u);
    EXPECT_TRUE(bundle("units.bundle")->Load<engine::AnimatorData>("hero")->start->clip);
    const auto sprite = bundle("art/kit.bundle")->Load<engine::Sprite>("button");
    EXPECT_EQ(sprite->Size(), (engine::Vec2{40, 20}));
    EXPECT_EQ(sprite->Pivot(), (engine::Vec2{0, 1}));
    EXPECT_EQ(sprite->Border(), (engine::Vec4{1, 2, 3, 4}));
    EXPECT_EQ(bundle("units.bundle")->Load<engine::SkeletonData>("hero")->slots[0].piece.picture, sprite);

    const auto page = bundle("uiprefab/mail.bundle")->Load<engine::Template>("Letter")->Instantiate();
    const auto image = page->Find("Img")->Get<engine::Image>();
    EXPECT_EQ(image->GetSprite(), sprite);
    EXPECT_TRUE(image->GetMaterial()->Get().grey);
    // The palette's #ff8000 has 0x80 = 128 of 255 in green, which is 0.502.
    EXPECT_NEAR(image->GetColor().g, 0.5f, 0.01f);

    EXPECT_EQ(engine::BuiltIn().Names(AssetKind::Scene), (std::vector<std::string>{"Logo", "Arena"}));
    EXPECT_TRUE(engine::BuiltIn().Load<engine::Template>("CoreModules/UIRoot"));
    EXPECT_EQ(engine::files::Read(engine::files::Packaged("Assets/story.txt")), "@gold");

    const auto manifest = bundle("Android")->Load<engine::Manifest>("AssetBundleManifest");
    // The picture and the skeleton are what the layout needs from other bundles. The built-in
    // material isn't listed.
    EXPECT_EQ(manifest->AllDependencies("uiprefab/mail.bundle"),
              (std::vector<std::string>{"art/kit.bundle", "units.bundle"}));
    EXPECT_TRUE(manifest->All().contains("config.bundle"));
}

TEST_F(PackerTest, TheLogGoesOnWhereItWentBefore) {
    // The capture starts before the packing, so the text compared at the end also shows that Pack
    // itself left nothing in it.
    const engine::log::Capture log;
    Pack();
    engine::log::Info("packed");
    EXPECT_EQ(log.Text(), "info: packed\n");
}

TEST_F(PackerTest, PicturesOfABundleShareATexture) {
    Write("art/palette.json", R"({"gold": "#ff8000", "night": "#0000ff"})");
    Write("art/icons/pictures.json", R"({"fine": {"scale": 2}, "alone": {"ownTexture": true}})");
    Write("art/icons/coin.svg", Svg(30, 10, "@gold"));
    Write("art/icons/fine.svg", Svg(20, 20, "@night"));
    Write("art/icons/alone.svg", Svg(8, 8, "@night"));
    // Too wide to share a page, so it gets a texture of its own without asking for it, unlike
    // "alone".
    Write("art/icons/wide.svg", Svg(1025, 8, "@night"));
    ASSERT_EQ(Pack(), "");

    const auto bundle = engine::Bundles::Get().Find("art/icons.bundle");
    const auto coin = bundle->Load<engine::Sprite>("coin"), fine = bundle->Load<engine::Sprite>("fine");
    EXPECT_EQ(coin->GetTexture(), fine->GetTexture());
    EXPECT_EQ(fine->Size(), (engine::Vec2{20, 20}));
    // At scale 2 a picture of 20 units is drawn with 40 pixels, while its Size stays at 20 for
    // layouts.
    EXPECT_EQ(fine->UV().Width() * float(fine->GetTexture()->Width()), 40);
    for (const auto* name : {"alone", "wide"})
        EXPECT_EQ(bundle->Load<engine::Sprite>(name)->GetTexture(), bundle->Load<engine::Texture>(name));
    EXPECT_FALSE(bundle->Load<engine::Texture>("coin"));

    const auto stored = Stored("art/icons.bundle");
    const auto page = engine::Pixels::Read(
        engine::BytesOf(stored.Read(*stored.Find(AssetKind::Texture, coin->GetTexture()->Name()))));
    for (const auto& [sprite, colour] : {std::pair(coin, engine::Color{1, 128 / 255.f, 0, 1}), {fine, {0, 0, 1, 1}}}) {
        const int left = int(std::lround(sprite->UV().min.x * float(page.width)));
        const int right = int(std::lround(sprite->UV().max.x * float(page.width)));
        // UV counts from the bottom and pixel rows from the top, so the upper edge is found from 1
        // minus the largest y.
        const int top = int(std::lround((1 - sprite->UV().max.y) * float(page.height)));
        // One pixel beyond its edge the picture goes on, so that it doesn't fade where it is stretched.
        for (const int x : {left - 1, left, right - 1, right})
            for (const int y : {top - 1, top}) EXPECT_EQ(page.At(x, y), colour) << sprite->Name() << x << " " << y;
        // Three pixels out the page is clear again: the picture goes on for a narrow rim, not into
        // the space of its neighbours.
        EXPECT_EQ(page.At(left - 3, top), engine::kClear);
    }
}

TEST_F(PackerTest, ProblemsNameTheFileAndThePlaceInIt) {
    const struct {
        // The problem holds just the beginning of the wanted message, so that the cases needn't
        // spell out a parser's own wording.
        std::string file, bytes, problem;
    } cases[] = {
        {"art/a.json", "{\n\"name\" 3}", "content/art/a.json: parse error at line 2"},
        {"art/a.json", "[]", "content/art/a.json: a template is one object"},
        {"art/a.json", R"({"children": [{"name": "b", "components": [{"type": "Image", "color": "@gloom"}]}]})",
         "content/art/a.json: a: b: Image.color: a colour wanted, found \"@gloom\""},
        {"art/a.json", R"({"children": [{"name": "b", "components": [{"type": "Image", "sprite": "x.bundle:c"}]}]})",
         "content/art/a.json: a: b: Image.sprite: the sprite x.bundle:c is missing"},
        {"layouts/a/B.json", R"({"children": [{"is": "Nothing"}]})", "content/layouts/a/B.json: Nothing: no piece"},
        {"layouts/Page_Planted.json", "{}",
         "content/layouts/Page_Planted.json: Page_Planted declares the Image Img_Icon, which is missing"},
        {"layouts/Page_Planted.json", R"({"children": [{"name": "Img_Icon"}]})",
         "content/layouts/Page_Planted.json: Img_Icon: Page_Planted wants a Image here"},
        {"layouts/Page_Planted.json", R"({"RayCaster": null, "children": [{"name": "Img_Icon", "Image": {}}]})",
         "content/layouts/Page_Planted.json: the top node of a page needs a RayCaster"},
        {"layouts/Page_Nobody.json", "{}", "content/layouts/Page_Nobody.json: no ENGINE_COMPONENT registers the class"},
        {"art/a.skeleton.json", R"({"bones": []})", "content/art/a.skeleton.json: a skeleton needs a bone"},
        {"art/a.svg", Svg(3, 3, "@gloom"), "content/art/a.svg: the palette has no colour @gloom"},
        {"art/a.svg", "<svg", "content/art/a.svg: "},
        {"art/a.png", "PNG?", "content/art/a.png: no picture"},
        {"art/there.png", Svg(3, 3, "#000000"), "content/art/there.svg: content/art/there.png has that name already"},
        {"art/a.doc", "", "content/art/a.doc: no kind of asset has this ending"},
        {"sound/a.sounds.json", R"({"ping": {"voices": [{"notes": "C4 H4"}]}})",
         "content/sound/a.sounds.json: ping: \"H4\" is no note"},
        {"sound/a.sounds.json", R"({"ping": {"voices": [{"notes": "C4", "wave": "tuba"}]}})",
         "content/sound/a.sounds.json: ping: there is no wave tuba"},
        {"sound/a.ogg", "OggS", "content/sound/a.ogg: "},
        {"art/palette.json", R"({"gold": "yellow"})", "content/art/palette.json: a colour wanted, found \"yellow\""},
        {"art/pictures.json", R"({"their": {}})", "content/art/pictures.json: there is no picture their"},
        {"art/pictures.json", R"({"there": {"bordre": 3}})",
         "content/art/there.svg: pictures.json: pictures have no bordre"},
        {"art/odd.material.json", R"({"gray": true})", "content/art/odd.material.json: no such member: gray"},
        {"pack.json", R"({"scenes": ["Logo"]})", "content/pack.json: there is no scene Logo"},
        {"pack.json", R"({"scenes": 3})", "content/pack.json: type must be array, but is number"},
        {"pack.json", R"({"bundels": {}})", "content/pack.json: there is no setting bundels"},
    };
    // The cases about a second picture of that name and about pictures.json need this drawing. It
    // stays in place for the others, which it doesn't disturb.
    Write("art/there.svg", Svg(3, 3, "#000000"));
    for (const auto& [file, bytes, problem] : cases) {
        Write(file, bytes);
        for (int round = 0; round < 2; ++round) { // told again as long as it is there
            const auto problems = Pack();
            EXPECT_TRUE(problems.starts_with(problem)) << problems << "\nwanted: " << problem;
            // No line break means a single problem: one mistake must not bring others in its wake.
            EXPECT_EQ(std::ranges::count(problems, '\n'), 0) << problems;
        }
        std::filesystem::remove(content_ / file);
    }
    // With the faulty files removed one by one, this shows that no problem outlives its file.
    EXPECT_EQ(Pack(), "");
}

TEST_F(PackerTest, WhatTheCodeAsksForMustBeThere) {
    const auto sources = folder_.Path() / "src";
    // Packs afresh on each call, so the answer is about the files as they are at that moment.
    // Passing the sources adds the checks of classes without layouts and of texts used in code.
    const auto tells = [&](std::string_view problem) { return Pack(sources).find(problem) != std::string::npos; };
    const auto page =
        R"({"is": "Plain", "children": [{"name": "Img_Icon", "Image": {}, "LocalizationText": {"key": "ICON"}}]})";
    engine::files::Write(sources / "Mail.cpp", "\nToast(\"MAIL_FULL\");");
    Write("pack.json", R"({"bundles": {"tables": "config.bundle", "resources": "resources_config.bundle",
                                       "layouts/": "uiprefab/"}})");
    Write("tables/Localization.csv", "#,ID,LocalTxt\n#\n#\n+,OK,Fine");
    Write("resources/Resources.csv",
          "#,ID,asset_name,assetbundle_name,isPreLoad,isDestoryUseEnd,isSwitchSceneDestory\n#\n#\n");
    Write("layouts/theme.pieces.json", R"({"Plain": {}})");
    EXPECT_TRUE(tells("Page_Planted: the class has no layout"));
    EXPECT_TRUE(tells("src/Mail.cpp:2: the text MAIL_FULL is missing"));

    // The same page is refused in this folder and accepted below under layouts, where just its
    // text is still lacking.
    Write("art/Page_Planted.json", page);
    EXPECT_TRUE(tells("content/art/Page_Planted.json: a page can be reached by its name only"));
    std::filesystem::remove(content_ / "art/Page_Planted.json");
    Write("layouts/mail/Page_Planted.json", page);
    EXPECT_TRUE(tells("content/layouts/mail/Page_Planted.json: the text ICON is missing"));

    Write("texts/mail/box.csv", "MAIL_FULL,\"Full, sorry\"\nICON,Icon\nOK,Again\nODD,one, two\n");
    EXPECT_FALSE(tells("Planted") || tells("MAIL_FULL"));
    EXPECT_TRUE(tells("content/texts/mail/box.csv: line 3: OK stands in content/tables/Localization.csv already"));
    EXPECT_TRUE(tells("content/texts/mail/box.csv: line 4: KEY,Text wanted"));
    const auto resources = Stored("resources_config.bundle");
    // The page gets its row in the table without anyone writing it. "layouts/" turns into
    // "uiprefab/", so layouts/mail becomes uiprefab/mail.bundle. The table is packed although the
    // texts still have problems.
    EXPECT_TRUE(resources.Read(resources.Entries().at(0)).ends_with(",Page_Planted,uiprefab/mail.bundle,0,0,1\n"));
}

TEST_F(PackerTest, AWordThatLostIsRefusedWhereverPlayersReadIt) {
    // The last column lists where the word may stay: here the text with the key IRON and the help
    // file Chains.
    Write("lost-words.csv", "# word,instead,elsewhere\nfetter,bond,IRON Chains\n");
    Write("tables/Localization.csv", "#,ID,LocalTxt\n#\n#\n+,TITLE,Fetter\n+,IRON,An old fetter\n");
    // "Unfettered" contains the word but doesn't count as it, and UI_FETTER is a key, not a text.
    // The plural "fetters" does count.
    Write("texts/cards/page.csv", "BIRD,Unfettered\nUI_FETTER,Bonds\nHINT,\"Raise fetters, now\"\n");
    // The Name is reported under the row's ID, 7; the same word in Type and Icon is not.
    Write("tables/Knots.csv", "#,ID,Name,Type,Icon\n#\n#\n+,7,Two fetters,fetter,fetter\n");
    Write("helpinfo/Chains.txt", "A fetter is a chain.");
    Write("helpinfo/Page.txt", "Bonds grow.\nFetters too.");
    Write("server/news.json", "{\"text\": \"New fetters!\"}");
    const std::string problems = Pack();
    std::string places;
    // Picks the lost words out of the problems and cuts them down to their place: 8 is the length
    // of "content/", and the rest of the message begins at ": the".
    for (size_t at = 0; (at = problems.find("content/", at)) != problems.npos; ++at)
        if (const auto line = problems.substr(at, problems.find('\n', at) - at);
            line.ends_with(": the game says \"bond\", not \"fetter\""))
            places += line.substr(8, line.find(": the") - 8) + "\n";
    EXPECT_EQ(places,
              "helpinfo/Page.txt: line 2\nserver/news.json: line 1\ntables/Knots.csv: 7\n"
              "tables/Localization.csv: TITLE\ntexts/cards/page.csv: HINT\n");
}

/// Its mails, notices and chats are written in its sources.
TEST_F(PackerTest, TheLocalServerSaysNoWordThatLost) {
    const engine::files::Path project = PROJECT_FOLDER;
    Write("lost-words.csv", engine::files::Read(project / "content/lost-words.csv"));
    // Takes literals with at least one space and no backslash, which are more likely sentences
    // than names.
    const std::regex literal(R"re("[^"\\\n]* [^"\\\n]*")re");
    int files = 0;
    for (const auto& file : engine::files::List(project / "tools/server")) {
        if (file.extension() != ".cpp" && file.extension() != ".h") continue;
        const std::string code = engine::files::Read(file);
        std::string texts;
        // The iterator points into code and literal, so both have to outlive the loop.
        for (std::sregex_iterator text(code.begin(), code.end(), literal), end; text != end; ++text)
            texts += text->str() + "\n";
        // Help texts are checked for lost words, so the server's sentences are put among them. The
        // number keeps a header and a source of the same stem apart.
        Write(fmt::format("helpinfo/{}{}.txt", file.stem().string(), ++files), texts);
    }
    // Without this, a wrong folder would yield no files and the test would pass.
    EXPECT_GT(files, 50);
    EXPECT_EQ(Pack(), "");
}

TEST_F(PackerTest, ALayoutFollowsThePiecesAndLayoutsThatItUses) {
    Write("layouts/theme.pieces.json", R"({"Mark": {"scale": 2}})");
    Write("layouts/shop/Goods.json", R"({"is": "Mark"})");
    Write("layouts/mail/Letter.json", R"({"children": [{"is": "Goods"}]})");
    Write("layouts/maze/Box.json", "{}");
    ASSERT_EQ(Pack(), "");
    Write("layouts/theme.pieces.json", R"({"Mark": {"scale": 3}})");
    ASSERT_EQ(Pack(), "");
    // Goods uses Mark directly and Letter uses it through Goods, so both bundles are rewritten.
    // Box uses neither and stays as it was.
    EXPECT_EQ(written_, (std::vector<std::string>{"Assets/layouts/mail.bundle", "Assets/layouts/shop.bundle"}));
}

TEST_F(PackerTest, OnlyWhatChangedIsWritten) {
    using Files = std::vector<std::string>;
    Write("art/icons/coin.svg", Svg(9, 9, "#000000"));
    Write("layouts/Row.json", R"({"components": [{"type": "Image", "sprite": "art/icons.bundle:coin"}]})");
    Write("files/a.txt", "1");
    ASSERT_EQ(Pack(), "");
    EXPECT_EQ(written_,
              (Files{"Assets/art/icons.bundle", "builtin.bundle", "Assets/layouts.bundle", "Assets/Android", "a.txt"}));
    ASSERT_EQ(Pack(), "");
    EXPECT_EQ(written_, Files{});

    Write("art/icons/coin.svg", Svg(9, 9, "#ffffff"));
    ASSERT_EQ(Pack(), "");
    // The layout names the sprite without holding its pixels, so a new drawing leaves the layout's
    // bundle alone.
    EXPECT_EQ(written_, Files{"Assets/art/icons.bundle"});

    // A bundle that is gone from the package is written again though its source is as before, and
    // a source that is gone takes its packaged copy with it.
    std::filesystem::remove(engine::files::Packaged("Assets/layouts.bundle"));
    std::filesystem::remove(content_ / "files/a.txt");
    ASSERT_EQ(Pack(), "");
    EXPECT_EQ(written_, Files{"Assets/layouts.bundle"});
    EXPECT_FALSE(engine::files::Exists(engine::files::Packaged("a.txt")));

    // The row has not changed, but what it shows is gone.
    std::filesystem::remove(content_ / "art/icons/coin.svg");
    EXPECT_EQ(Pack(), "content/layouts/Row.json: the sprite art/icons.bundle:coin is missing");
    // With its one picture gone the bundle goes too, so the package doesn't hold on to what the
    // content no longer has.
    EXPECT_FALSE(engine::files::Exists(engine::files::Packaged("Assets/art/icons.bundle")));
}

TEST_F(PackerTest, PackingAnewGivesTheSameBytes) {
    // Dashes that meet on a closed line, of which a renderer may begin with whatever was in its memory.
    std::string carpet = R"(<svg xmlns="http://www.w3.org/2000/svg" width="900" height="300" stroke="#e8b04b">)";
    // The dashes run through lengths of 20 to 26, so that they meet the start of their ellipses in
    // different ways.
    for (int i = 0; i < 40; ++i)
        carpet += fmt::format(R"(<ellipse cx="450" cy="150" rx="{}" ry="90" fill="none" stroke-dasharray="{} 9"/>)",
                              400 - i, 20 + i % 7);
    Write("art/hall/carpet.svg", carpet + "</svg>");
    Write("art/hall/coin.svg", Svg(9, 9, "#ffffff"));
    Write("bgm/tune/tune.sounds.json",
          R"({"tune": {"echo": 0.3, "loop": true, "voices": [{"wave": "bell", "notes": "C5 E5 - -"}]}})");
    Write("layouts/Row.json", R"({"components": [{"type": "Image", "sprite": "art/hall.bundle:coin"}]})");
    ASSERT_EQ(Pack(), "");

    // A second folder is needed, as packing into the first again would write nothing that could be
    // compared.
    const auto again = folder_.Path() / "again";
    Packer packer(content_, again);
    ASSERT_TRUE(packer.Run({}).empty());
    ASSERT_GT(packer.Written().size(), 3u);
    for (const auto& file : packer.Written())
        EXPECT_EQ(engine::files::Read(again / file), engine::files::Read(engine::files::Packaged(file))) << file;
}

TEST_F(PackerTest, ThePackageCarriesTheBaseAndTheHostAllInAVersionThatRisesWithChanges) {
    namespace files = engine::files;
    using game::FileListParser;
    const auto host = folder_.Path() / "host";
    // Packing comes first, since Publish works from the resources that the latest Pack left
    // behind. What comes back is the version, which also names a folder on the host.
    const auto publish = [&] {
        EXPECT_EQ(Pack(), "");
        return Publish(resources_, files::Packaged(), host);
    };
    const auto listed = [](const files::Path& folder) {
        const auto list = FileListParser::FromStored(files::Read(folder / "filelist.DA"));
        std::string names;
        for (const auto& row : list->FileInfos()) {
            EXPECT_EQ(files::Length(folder / row.md5File), row.Size) << row.OriginFile;
            // A star marks a file stored under another name than its own, as the bundles are;
            // tree.xml keeps its name.
            names += row.OriginFile + (row.md5File == row.OriginFile ? " " : "* ");
        }
        return names;
    };
    Write("pack.json", R"({"base": ["layouts"]})");
    Write("art/icons/coin.svg", Svg(9, 9, "#000000"));
    Write("layouts/Row.json", R"({"components": [{"type": "Image", "sprite": "art/icons.bundle:coin"}]})");
    Write("files/Assets/tree.xml", "<tree/>");

    const auto first = publish();
    // The base names layouts alone. The icons come along because the row shows them, while
    // tree.xml is left to the host.
    EXPECT_EQ(listed(files::Packaged("Assets")), "Android* art/icons.bundle* layouts.bundle* ");
    EXPECT_EQ(listed(host / first / "Assets"), "Android* art/icons.bundle* layouts.bundle* tree.xml ");
    EXPECT_EQ(publish(), first);

    // Counted before the change and compared after it: new files must replace the old ones in the
    // package instead of piling up beside them.
    const auto packaged = files::List(files::Packaged()).size();
    Write("art/icons/coin.svg", Svg(9, 9, "#ffffff"));
    const auto second = publish();
    EXPECT_TRUE(FileListParser::CheckVersionSmaller(first, second));
    EXPECT_EQ(files::Read(host / "version.txt"), second);
    EXPECT_FALSE(std::filesystem::exists(host / first));
    EXPECT_EQ(files::List(files::Packaged()).size(), packaged);
}

} // namespace
} // namespace pack

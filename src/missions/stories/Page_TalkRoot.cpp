/*
 * Plays a story on a full page, step by step. HandleData runs through backgrounds, portraits and
 * jumps without a pause until ShowStep reports a step that waits, such as a dialogue, a choice or
 * a black screen. A tap, a timer or the end of a shake then calls GoOn, or a button calls Choose.
 * Timers and typing belong to step_, which is ended before the next step begins, so nothing of an
 * old step acts on a new one. The callback in done_ is taken out before it is used, so a story
 * reports its end once at most.
 */
#include "missions/stories/Page_TalkRoot.h"

#include "common/model/Screens.h"
#include "common/widgets/Pictures.h"
#include "engine/draw/Passes.h"
#include "framework/util/Chance.h"
#include "player/model/PlayerDataManager.h"
#include "ui/kit/LoadInto.h"

namespace game {
namespace {

constexpr float kTypingDelay = 0.2f, kSecondsPerLetter = 0.1f, kBlackFadeSeconds = 1;
/// The form of a dialogue that goes on by itself.
constexpr int kDelayedForm = 3;
constexpr Color kBlackBackground{1 / 255.f, 1 / 255.f, 1 / 255.f, 1};

/// The label lies on a plate, which is hidden with it.
void ShowSpeaker(Text& label, const StorySide& side) {
    // The unit's name is the only value passed, so it stands for {0} in the name of a speaker.
    const std::array unitName{LoadStoryData::Instance().UnitName()};
    const std::string name = FillStoryText(side.mName, PlayerDataManager::Instance().PlayerName, unitName);
    label.Owner().Parent()->SetActive(IsNamed(side.mName) && !name.empty());
    label.SetText(name);
    label.SetColor(side.IsHightlight ? colors::kGold : colors::kSoft);
}

/// A kind that either side names holds for both, and up and down comes first.
RoleShackType ShakeOf(const StoryData& step) {
    for (const auto kind : {RoleShackType::UpAndDown, RoleShackType::LeftAndRight})
        if (ParseRoleShackType(step.left.roleShackType) == kind || ParseRoleShackType(step.right.roleShackType) == kind)
            return kind;
    return RoleShackType::None;
}

/// The texture behind a step of the current story. It has no name when the step wants none.
AssetInfo BackgroundOf(const StoryData& step) {
    // A black background needs no texture either; ShowBackground draws it as a plain colour.
    if (!IsNamed(step.picName) || step.picName == "black") return {};
    const auto& context = LoadStoryData::Instance().Context();
    // A name with "{bgname}" takes both its asset and its bundle from the caller's context. Any
    // other name gives its own bundle: "hall" lies in "texture/big/13_courtyard/hall.bundle".
    const std::string name = Replaced(step.picName, "{bgname}", context.BgAsset);
    const bool ofCaller = step.picName.find("{bgname}") != std::string::npos;
    return {name, ofCaller ? context.bgBundle : fmt::format("texture/big/13_courtyard/{}.bundle", name)};
}

/// Shows all pages like an old film, or as they are.
void ShowOldFilm(bool old) {
    const auto film = [](const RenderTarget& source, RenderTarget& target) {
        // The moment is drawn anew on each run of the pass, which keeps the film flickering.
        passes::OldFilm(source, target, {.moment = MiscUtil::StageRandom(0, 1)});
    };
    UIManagerEx::Instance().UICamera()->SetPass(old ? Camera::Pass(film) : nullptr);
}

// Puts this page behind screens::openStory, so that whoever starts a story need not know the page.
const AtStart kConnectStoryPage([] {
    screens::openStory.Set([](const StoryData& first, LoadStoryData::OnComplete done) {
        // The page would be seen without its picture for a moment, and a fight behind it.
        if (const auto picture = BackgroundOf(first); !picture._mAssetName.empty())
            AssetLoadManager::LoadAsset<Texture>(picture._mAssetBundleName, picture._mAssetName);
        return UIManagerEx::Instance().OpenUI<Page_TalkRoot>([=](Page_TalkRoot& page) { page.Begin(first, done); });
    });
});

} // namespace

std::string FillStoryText(std::string_view text, std::string_view playerName, std::span<const std::string> values) {
    std::string filled;
    const auto replace = [&](std::string_view place, std::string_view value) {
        if (!text.starts_with(place)) return false;
        filled += value;
        text.remove_prefix(place.size());
        return true;
    };
    // The text is eaten from the front, and what was filled in is not searched again, so a player
    // named "{0}" keeps that name. With the name "Ann" and the value "Bob", "Hi {name}@{0}"
    // becomes "Hi Ann", a line break and "Bob". A number without a value, such as {5} here, stays
    // as it is written.
    while (!text.empty()) {
        bool found = replace("@", "\n") || replace("{name}", playerName);
        for (size_t index = 0; !found && index < values.size(); ++index)
            found = replace(fmt::format("{{{}}}", index), values[index]);
        if (found) continue;
        // Copying single bytes keeps letters of several bytes whole, since they go over one after
        // another in their order.
        filled += text.front();
        text.remove_prefix(1);
    }
    return filled;
}

// This only stores the start. It has to come before OnOpenUI, which shows first_.
void Page_TalkRoot::Begin(const StoryData& first, LoadStoryData::OnComplete done) {
    first_ = first;
    done_ = std::move(done);
}

void Page_TalkRoot::OnCreate() {
    right_->FaceLeft();
    Tap(Tran_TouchEvent, kPlain, [this] { OnTouch(); });
    Tap(Tran_Skipbar, [this] { End(true); });
    // The targets are read when the button is tapped, so these handlers serve every choice that
    // ShowChoice sets up.
    Tap(Tran_Btn1, [this] { Choose(leftStory_); });
    Tap(Tran_btn2, [this] { Choose(rightStory_); });
}

void Page_TalkRoot::OnOpenUI() {
    UIBase::OnOpenUI();
    // The event carries only a place, and the step itself is looked up here. If there is none,
    // HandleData ends the story.
    WhileOpen(SharedEventMsg::MgrToUI_StoryStart, [this](const Event& event) {
        const auto& place = event.Data<StoryPlace>();
        HandleData(LoadStoryData::Instance().GetStory(place.storyId, {}, place.step));
    });
    // The moves of an earlier story may have left the actors elsewhere.
    left_->Owner().SetLocalPosition(*PlaceNamed("Left"));
    right_->Owner().SetLocalPosition(*PlaceNamed("Right"));
    HandleData(&first_);
}

void Page_TalkRoot::OnCloseUI() {
    UIBase::OnCloseUI();
    step_.End();
    // Somebody else has closed the page.
    if (std::exchange(done_, {})) LoadStoryData::Instance().Abandon();
    shake_->Stop();
    LoadInto(Raw_bg, "", "");
    Util::SetActive(Raw_bg, false);
    Img_BackBlur->SetActive(false);
    Util::SetActive(Img_BlackMask, false);
    Img_BlackMask->SetAlpha(0);
    // The pass sits on the camera that all pages share, and would otherwise stay on after the
    // story.
    ShowOldFilm(false);
    left_->Clear();
    right_->Clear();
}

// --- From step to step -----------------------------------------------------------------------------------------------

void Page_TalkRoot::HandleData(const StoryData* step) {
    auto& stories = LoadStoryData::Instance();
    step_.End();
    // Taps do nothing until the new step allows them.
    touch_ = Touch::Nothing;
    Tran_Talk->SetActive(false);
    Tran_btn->SetActive(false);

    // The counter stops jumps that lead round in a circle. With a StepCount of 5, five steps in a
    // row may pass without waiting; a sixth logs the error, and the story ends as if it had run
    // out.
    for (int stepsLeft = stories.StepCount(); step; --stepsLeft) {
        if (stepsLeft == 0) {
            log::Error("Stories jump in a circle without a step that waits");
            break;
        }
        // This is asked for each step, since a jump can lead into another story.
        ShowOldFilm(stories.IsOldStory());
        if (ShowStep(*step)) return;
        step = step->type == StoryStepType::Jump ? stories.GetStory(step->GotoStoryID) : stories.NextStep();
    }
    End(false);
}

// Returns true when the step waits for something, and false when the next one may follow at once.
bool Page_TalkRoot::ShowStep(const StoryData& step) {
    // A step that could not be read shows nothing new, but a tap still leads past it.
    if (step.isError) {
        log::Error("{}", step.errorMessage);
        touch_ = Touch::GoesOn;
        return true;
    }
    switch (step.type) {
        case StoryStepType::Background:
            ShowBackground(step);
            return false;
        case StoryStepType::Portrait:
            ShowPortrait(step, step.left, *left_);
            ShowPortrait(step, step.right, *right_);
            return false;
        case StoryStepType::Dialogue:
            ShowDialogue(step);
            return true;
        case StoryStepType::Choice:
            ShowChoice(step);
            return true;
        case StoryStepType::BlackScreen:
            ShowBlackScreen(step);
            return true;
        case StoryStepType::Shake:
            shake_->Shake(step_.Guard([this] { GoOn(); }));
            return true;
        case StoryStepType::Jump:
            break;
    }
    return false;
}

// done_ is emptied before the page closes, because OnCloseUI takes a callback that is still there
// as a sign that the story was abandoned.
void Page_TalkRoot::End(bool skipped) {
    // The page closes first, since the callback may start the next story.
    const auto done = std::exchange(done_, {});
    Close();
    if (done) done(skipped);
}

// The first tap completes the typing, whose OnComplete sets GoesOn, and the second one goes on.
// Choices, shakes and black screens leave touch_ at Nothing, so taps on the page cannot pass them.
void Page_TalkRoot::OnTouch() {
    if (touch_ == Touch::FinishesTyping)
        typing_.Complete();
    else if (touch_ == Touch::GoesOn)
        GoOn();
}

// --- The kinds of steps ----------------------------------------------------------------------------------------------

void Page_TalkRoot::ShowBackground(const StoryData& step) {
    Img_BackBlur->SetActive(step.UseBackBlur);
    if (IsNamed(step.musicName)) GameAudioMgr::Instance().Play(step.musicName, 0.6f, false, soundType::Other);

    const auto [name, bundle] = BackgroundOf(step);
    if (name.empty()) {
        LoadInto(Raw_bg, "", "");
        Raw_bg->SetColor(kBlackBackground);
        // Without a texture the plain colour is shown for "black" alone; a step that names no
        // picture hides the background.
        return Util::SetActive(Raw_bg, step.picName == "black");
    }
    // The story does not wait for the picture, so later steps may already be showing when it
    // arrives.
    AssetLoadManager::LoadAssetAsync<Texture>(bundle, name,
                                              [this, ticket = LoadTicket(Raw_bg)](std::shared_ptr<Texture> picture) {
                                                  // A ticket that no longer holds means that the
                                                  // picture came too late, and it is dropped.
                                                  if (!ticket) return;
                                                  Util::SetActive(Raw_bg, picture != nullptr);
                                                  Raw_bg->SetColor(kWhite);
                                                  Raw_bg->SetTexture(std::move(picture));
                                              });
}

void Page_TalkRoot::ShowDialogue(const StoryData& step) {
    Tran_Talk->SetActive(true);
    Img_Next->SetActive(false);
    ShowSpeaker(*Txt_Name1, step.left);
    ShowSpeaker(*Txt_Name2, step.right);
    // This form goes on after its own time, given in milliseconds (1500 waits 1.5 seconds),
    // whether or not the typing is done. It leaves the highlights of the actors as they are.
    if (step.paramCount == kDelayedForm) {
        step_.After(static_cast<float>(step.mDelayTime) / 1000, [this] { GoOn(); });
    } else {
        left_->Highlight(step.left.IsHightlight);
        right_->Highlight(step.right.IsHightlight);
    }

    // The talk may hold tags, but the player's name must not begin one.
    const std::string playerName = Replaced(PlayerDataManager::Instance().PlayerName, "<", "(");
    // Only the name is changed, so "<b>" in it becomes "(b>" while tags in the script keep
    // working.
    const std::string talk = FillStoryText(step.talk, playerName, LoadStoryData::Instance().Context().talkParams);
    Txt_Talk->SetText("");
    // Letters are counted rather than bytes, so the speed is the same in every script: 20 letters
    // take 2 seconds, after a delay of 0.2. As step_ owns the typing, it stops when the step ends.
    typing_ = step_.Own(TypeText(Txt_Talk, talk, kSecondsPerLetter * static_cast<float>(utf8::Count(talk))))
                  .Delay(kTypingDelay)
                  .OnStart([this] { touch_ = Touch::FinishesTyping; })
                  .OnComplete([this] {
                      touch_ = Touch::GoesOn;
                      Img_Next->SetActive(true);
                  });
}

// Only the two buttons lead on from here.
void Page_TalkRoot::ShowChoice(const StoryData& step) {
    Tran_btn->SetActive(true);
    Txt_btn1Desc->SetText(step.left.BtnName);
    Txt_btn2Desc->SetText(step.right.BtnName);
    leftStory_ = step.left.StoryIndex;
    rightStory_ = step.right.StoryIndex;
}

void Page_TalkRoot::ShowPortrait(const StoryData& step, const StorySide& side, Com_StoryActor& actor) {
    const bool moves = step.RoleEditorType == RoleType::EnterOrExit;
    // An entrance or exit needs a place to start from, and any other portrait needs a picture. A
    // side without it is left as it is.
    if (moves ? side.pos.empty() : !IsNamed(side.picName)) return;
    actor.Show(side);
    // A portrait that does not move stays in its place and shakes at once; for a moving one the
    // shake waits for the arrival.
    if (!moves) return actor.Shake(ShakeOf(step));

    const bool enters = step.ShowType == "FadeIn";
    // Show does not tint a still picture, so the highlight is set here for both kinds.
    actor.Highlight(side.IsHightlight);
    if (enters) actor.BeginEntrance(PlaceNamed(side.pos));
    // Whatever is not "FadeIn" counts as an exit and fades to 0 on its way to the end place.
    if (const auto end = PlaceNamed(side.posE)) actor.Move(*end, enters ? 1 : 0, step.AnimTime, ShakeOf(step));
}

void Page_TalkRoot::ShowBlackScreen(const StoryData& step) {
    const bool enters = step.EnterBlackType == "EnterBack";
    // The story then waits until the player skips it.
    if (!enters && step.EnterBlackType != "OutBack")
        return log::Error("A story has a black screen of the unknown kind {}", step.EnterBlackType);
    const auto fadeTo = [this](float alpha) {
        // The fade belongs to the open page and not to the step, because GoOn ends the step while
        // the black is still lifting.
        blackFade_ = WhileOpen().Own(FadeTo(Img_BlackMask->Owner(), alpha, kBlackFadeSeconds));
    };
    // An earlier fade may still be running and would work against the new one.
    blackFade_.Kill();
    Util::SetActive(Img_BlackMask, true);
    if (enters) {
        fadeTo(1);
        // The story goes on once the screen is fully black. The mask stays up over the following
        // steps until an "OutBack" lifts it or the page closes.
        step_.After(kBlackFadeSeconds, [this] { GoOn(); });
    } else {
        Img_BlackMask->SetAlpha(1);
        // The black is held for half a second longer than the script says: a BackBlackTime of 1
        // waits 1.5 seconds. The next step then begins together with the fade.
        step_.After(step.BackBlackTime + 0.5f, [this, fadeTo] {
            fadeTo(0);
            GoOn();
        });
    }
}

std::optional<Vec3> Page_TalkRoot::PlaceNamed(std::string_view name) const {
    // The name must come back unchanged from the enum, which rejects misspelt places. "Left"
    // passes and leads to the node "Tran_Left".
    if (EnumName(ParseObjPos(name)) != name) return {};
    return Tran_Role->Find(fmt::format("Tran_{}", name))->LocalPosition();
}
ENGINE_COMPONENT(Page_TalkRoot);

} // namespace game

/*
 * Shows the frame rate on a label, sizes the main camera by a node's scale, and logs a node's
 * place once. The rate comes from counting frames against the real clock, and the label made in
 * OnStart gets new text only when an interval has passed.
 */
#include "framework/scenery/DeveloperAids.h"

#include <fmt/ranges.h>

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/ScreenLabel.h"

namespace game {

ENGINE_COMPONENT(ShowFPS);

void ShowFPS::OnStart() {
    const float middle = Screen::Get().CanvasSize().y / 2;
    label_ = AddScreenLabel(Owner(), {{0, middle - 400}, {400, middle}});
    label_->SetAlign(Align::TopLeft);
    label_->SetSize(30);
    label_->SetColor({1, 0, 0});
    since_ = Engine::Get().RealTime();
    Show(0);
}

void ShowFPS::OnFrame() {
    ++frames_;
    const double now = Engine::Get().RealTime();
    // The count is divided by the time that really passed and not by the interval: 61 frames in
    // 1.02 seconds show 59.80.
    if (now <= since_ + f_UpdateInterval) return;
    Show(frames_ / (now - since_));
    frames_ = 0;
    since_ = now;
}

void ShowFPS::OnEnabled() {
    // The label is null until OnStart has made it, so a switch before that has nothing to show.
    if (label_) label_->SetEnabled(true);
}

void ShowFPS::OnDisabled() {
    if (label_) label_->SetEnabled(false);
}

void ShowFPS::Show(double rate) { label_->SetText(fmt::format("{:.2f}", rate)); }

void ShowFPS::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<ShowFPS>("f_UpdateInterval", &ShowFPS::f_UpdateInterval);
}

ENGINE_COMPONENT(fllowplayer);

void fllowplayer::OnFrame() {
    // Set anew in each frame, so a size given to the camera elsewhere doesn't last. A scale of 2
    // gives 10.8.
    if (const auto camera = Camera::Main(); camera && player) camera->SetSize(5.4f * player->LocalScale().x);
}

void fllowplayer::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<fllowplayer>("player", &fllowplayer::player);
}

ENGINE_COMPONENT(testt2);

void testt2::OnStart() {
    const Vec3 at = Owner().LocalPosition();
    log::Info("({}, {}, {})", at.x, at.y, at.z);
    // The rows hold the place in the world, while the line before gives the place below the
    // parent.
    for (const auto& row : Owner().ToWorld().m) log::Info("{}", fmt::join(row, " "));
}

} // namespace game

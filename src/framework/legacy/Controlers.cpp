/*
 * Flips one flag shared by all circles on each Play, runs the matching clip and, once that
 * completes, switches the "Pic" nodes to the flag's value. OnWake must have found the skeleton
 * first; without one, Play still flips the flag but plays nothing.
 */
#include "framework/legacy/Controlers.h"

#include "engine/skeleton/BoneFollower.h"
#include "framework/base/Singleton.h"

namespace game::Tarnex::View {
namespace {

struct Circles {
    bool start = false;
};

bool& Started() { return Singleton<Circles>::Instance().start; }

} // namespace

ENGINE_COMPONENT(CircleControler);
ENGINE_COMPONENT(TalentControler);

void CircleControler::Play() {
    Started() = !Started();
    // ShowPictures reads the flag at completion, not now, so a Play on another circle in the
    // meantime changes what this one shows.
    if (figure_) figure_->Play(Started() ? "start" : "end").Completed().Add(Ref(this), [this] { ShowPictures(); });
}

void CircleControler::OnReStart() {
    if (figure_) figure_->Play("idle");
}

void CircleControler::OnWake() { figure_ = Owner().Get<SkeletonGraphic>(); }

void CircleControler::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.AddCall<CircleControler>("Play", &CircleControler::Play)
        .AddCall<CircleControler>("OnReStart", &CircleControler::OnReStart);
}

void CircleControler::ShowPictures() const {
    for (const auto& follower : Owner().GetBelow<BoneFollower>())
        if (const auto picture = follower->Owner().Find("Pic")) picture->SetActive(Started());
}

void TalentControler::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<TalentControler>("TalentID", &TalentControler::TalentID)
        .Add<TalentControler>("Selected", &TalentControler::Selected);
}

} // namespace game::Tarnex::View

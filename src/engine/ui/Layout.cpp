#include "engine/ui/Layout.h"

#include "engine/base/Log.h"

namespace engine {
namespace {

void Do(const Ref<LayoutPart>& part, void (LayoutPart::*step)()) {
    if (part) Fenced(part->Owner().Name(), [&] { (part.Get()->*step)(); });
}

} // namespace

void RebuildLayout(Ref<Node> node) {
    if (node) Layout::Get().Rebuild(*node);
}

void LayoutPart::OnNodeChanged(Node& where, NodeChange change) {
    if (change == NodeChange::Placed || change == NodeChange::Looks || change == NodeChange::Around) return;
    // What a child contains matters once it changes the size of the child.
    const bool onChild = change != NodeChange::Content && where.Parent().Get() == &Owner();
    if (onChild || &where == &Owner()) MarkDirty();
}

void LayoutPart::MarkDirty() {
    // What is hidden or switched off is marked when it comes back.
    if (marked_ || !ActiveAndEnabled()) return;
    marked_ = true;
    Layout::Get().Mark(*this);
}

void LayoutPart::Resize(Axis axis, float length) {
    const float now = Owner().Size().*axis;
    if (std::abs(now - length) < 1e-3f) return; // else rounding could keep a stretched rectangle restless for ever
    Vec2 delta = Owner().SizeDelta();
    delta.*axis = length - (now - delta.*axis);
    Owner().SetSizeDelta(delta);
}

Layout::Layout() {
    Engine::Get().During(Phase::Layout, [this] { RunMarked(); });
}

void Layout::Mark(LayoutPart& part) {
    const bool joins = running_ && running_->Covers(part.Owner());
    if (joins) running_->Add(part);
    // While places are given, sizes are no longer looked at: those wait for the next pass.
    if (!joins || running_->placing) marked_.emplace_back(part);
}

void Layout::RunMarked() {
    if (marked_.empty()) return;
    Pass pass;
    for (const auto& part : std::exchange(marked_, {})) {
        if (!part || !part->marked_) continue; // gone, or settled by a rebuild meanwhile
        part->marked_ = part->ActiveAndEnabled();
        if (part->marked_) pass.Add(*part);
    }
    Run(pass);
}

void Layout::Rebuild(Node& top) {
    Pass pass{.top = &top};
    top.Visit([&](Node& node) {
        if (&node != &top && !node.ActiveSelf()) return false;
        for (const auto& part : node.GetAll<LayoutPart>())
            if (part->Enabled()) pass.Add(*part);
        return true;
    });
    Run(pass);
}

void Layout::Run(Pass& pass) {
    Pass* const outer = std::exchange(running_, &pass);
    // A step that changes a size marks those who depend on it; they join the pass while it runs.
    for (const auto& [key, part] : pass.parts) Do(part, &LayoutPart::FitWidth);
    for (const auto& [key, part] : pass.parts) Do(part, &LayoutPart::FitHeight);
    for (const auto& [key, part] : pass.parts)
        if (part) part->marked_ = false;
    pass.placing = true;
    for (auto next = pass.parts.rbegin(); next != pass.parts.rend(); ++next) Do(next->second, &LayoutPart::Place);
    running_ = outer;
}

void Layout::Pass::Add(LayoutPart& part) {
    int depth = 0;
    for (auto node = part.Owner().Parent(); node; node = node->Parent()) ++depth;
    parts.emplace(std::pair(-depth, part.Id()), part);
}

} // namespace engine

#pragma once
#include "engine/motion/Tween.h"
#include "ui/lists/ListView.h"

namespace game {

/// A view that takes part in the entrance of its list.
class IListViewItemActionRoot {
public:
    /// What is scaled or moved: a node below that of the view, which the list places.
    virtual Ref<Node> GetActionRoot() = 0;

protected:
    ~IListViewItemActionRoot() = default;
};

/// Brings the items in sight on stage row by row, once after each BeginAni, when the list has made its next pass.
class ListViewEntrance : public IListViewUpdateInner {
public:
    ListViewEntrance(const ListViewEntrance&) = delete;
    ListViewEntrance& operator=(const ListViewEntrance&) = delete;
    virtual ~ListViewEntrance();

    virtual void BeginAni();
    /// Ends it and puts the items in sight where they start from.
    void KillAniAndPrepareNextAni();

    void ChangeInnerData(ListView&) override {}
    void OnceFreshDown(ListView& list) override;

protected:
    ListViewEntrance(Ref<ListView> list, float secondsPerRow) : list_(list), secondsPerRow_(secondsPerRow) {}
    /// Items in sight go to where they start from, spare ones to where they end.
    void Prepare();
    void Play();
    const Ref<ListView>& List() const { return list_; }

private:
    virtual void PutAtStart(Node& root) = 0;
    virtual void PutAtEnd(Node& root) = 0;
    virtual Tween Enter(Node& root) = 0;

    Ref<ListView> list_;
    float secondsPerRow_;
    bool due_ = false;
    std::vector<Tween> tweens_;
};

/// Lets the items pop up.
class ListViewItemScale final : public ListViewEntrance {
public:
    explicit ListViewItemScale(Ref<ListView> list) : ListViewEntrance(list, 0.06f) {}
    /// Begins the entrance, and asks the list for the pass that it needs.
    void BeginAni() override;

private:
    void PutAtStart(Node& root) override { root.SetLocalScale(0); }
    void PutAtEnd(Node& root) override { root.SetLocalScale(1); }
    Tween Enter(Node& root) override;
};

/// Lets the items fly in from the place of a node.
class ListViewItemMove final : public ListViewEntrance {
public:
    ListViewItemMove(Ref<ListView> list, AnyNode initPos) : ListViewEntrance(list, 0.1f), origin_(initPos) {}
    /// Begins the entrance at once, without waiting for a pass.
    void DelayBegin() { Play(); }

private:
    void PutAtStart(Node& root) override;
    void PutAtEnd(Node& root) override { root.SetLocalPosition({}); }
    Tween Enter(Node& root) override;

    Ref<Node> origin_;
};

} // namespace game

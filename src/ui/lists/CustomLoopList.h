#pragma once
#include "engine/motion/Tween.h"
#include "ui/FaceRef.h"
#include "ui/lists/RecyclingList.h"

namespace game {

class CustomLoopList;
class CustomLoopListItem;

/// The source of a CustomLoopList.
class ICustomLoopList {
public:
    /// The size of every item.
    virtual Vec2 GetItemBaseSize() = 0;
    virtual Ref<CustomLoopListItem> LoadItem() = 0;
    virtual void ReleaseItem(CustomLoopListItem& item) = 0;
    /// Fills a view with what belongs to its Index.
    virtual void LoadItemData(CustomLoopListItem& item) = 0;
    /// Whether more lies beyond the end of the window, and before its start: which arrows are of use.
    virtual void OnFreshBord(bool moreAfter, bool moreBefore) = 0;

protected:
    ~ICustomLoopList() = default;
};

/// The base of the items of a CustomLoopList.
class CustomLoopListItem : public RecycledItem {
public:
    virtual void Init(FaceRef<ICustomLoopList> iLoopList, Ref<CustomLoopList> loopList);
    Ref<CustomLoopList> GetLoopList() const { return list_; }

private:
    void LoadData() override;

    Ref<ICustomLoopList> source_;
    Ref<CustomLoopList> list_;
};

/// A recycling list that no finger drags: arrows move it, a line at a time. Its own node is the window.
class CustomLoopList final : public RecyclingList {
public:
    bool Horizontal = true;

    Ref<Node> Content() const { return content_; }
    void SetContent(Ref<Node> content) { content_ = content; }

    /// Before the first Refresh, and again after Release.
    void Init(FaceRef<ICustomLoopList> loopList) { source_ = loopList; }
    /// Tells the borders as they are at the start, whatever `locate` is.
    void Refresh(int dataCount, int locate = 0);
    void LocateItem(int index) override;
    void Release() override;

    /// Moves the list by one line, even past its ends. Does nothing while it still moves.
    void MoveTo(bool back, float time = 0.1f);
    /// Tells the source the borders for a content that is shifted so far: 0 at the start, less from there on.
    void FreshBord(float value);
    float GetBlock() const { return Horizontal ? GetBlockX() : GetBlockY(); }

    void OnWake() override;
    static void Describe(Fields& fields);

private:
    Ref<Node> Moved() const override { return content_; }
    Ref<Node> Window() const override { return Owner(); }
    bool IsHorizontal() const override { return Horizontal; }
    std::optional<Vec2> AskBaseSize() override;
    Ref<RecycledItem> MakeItem() override;
    void GiveBack(RecycledItem& item) override;

    Ref<Node> content_;
    FaceRef<ICustomLoopList> source_;
    Tween step_;
};

} // namespace game

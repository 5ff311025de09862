/*
 * Fills icons with the things of a reward and lays them out in a strip. RewardStrip hands each
 * item to Com_RewardIcon::Show, which looks up its description, sets picture and quality frame and
 * fits the count. The strip then arranges how drags are shared between nested scroll views and
 * goes back to its start. Another kind of icon can take the place of the plain one through the
 * makeRewardIcon port.
 */
#include "ui/kit/RewardStrip.h"

#include "framework/input/DragRouting.h"
#include "framework/objects/Util.h"
#include "tables/cards/Card.h"
#include "tables/rewards/CsvUtil.h"
#include "tables/system/Quality.h"

namespace game {

ENGINE_COMPONENT(Com_RewardIcon);

namespace {

constexpr std::string_view kCommonAtlas = "atlas/00_common.bundle";
constexpr int kPlainQuality = 1;

ResourceInfo DescriptionOf(const ResourceItem& item) {
    // An item with its own picture skips the tables, so its info has no name from them.
    if (item.IsUseCutomAsset) return {.Bundle = item.Bundle, .Asset = item.Img};
    auto info = CsvUtil::GetResourceInfo(item.Type, item.Id).value_or(ResourceInfo());
    const auto* card = item.Type == pb::RESOURCE_CARD ? CardCSVData::Instance().Lookup(item.Id) : nullptr;
    // The portrait of the card's skin replaces only the picture; the other values stay those of
    // the resource table.
    if (const auto* skin = card ? card->asset() : nullptr) {
        info.Bundle = skin->BundlePortraitRes;
        info.Asset = skin->PortraitRes;
    }
    return info;
}

Ref<ScrollView> ScrollViewAbove(Ref<Node> node) {
    return node && node->Parent() ? node->Parent()->GetInParents<ScrollView>() : nullptr;
}

/// With one scroll view around it there is nothing to do: drags find that by themselves.
void ShareDrags(Ref<Node> icon) {
    // The second search starts above the first scroll view, and finds nothing if there was no
    // first one.
    const auto inner = ScrollViewAbove(icon), outer = ScrollViewAbove(AnyNode(inner));
    if (outer)
        Util::SetDragListViewListener(icon, inner, outer,
                                      outer->Vertical() ? DragType::VERTICAL : DragType::HORIZONTAL);
}

} // namespace

void Com_RewardIcon::Show(const ResourceItem& item, const RewardLook& look) {
    const ResourceInfo info = DescriptionOf(item);
    // Cleared first, so that a reused icon doesn't go on showing its last item if the new picture
    // is late or missing.
    Img_Item->SetSprite(nullptr);
    Util::SetSprite(Img_Item, info.Bundle, info.Asset);
    // A quality below 1, such as the 0 of something undescribed, counts as 1.
    if (const auto* quality = QualityCSVData::Instance().getInfoByID(std::max(info.Quality, kPlainQuality))) {
        if (item.Type == pb::RESOURCE_CARD)
            Util::SetSprite(Img_Q, quality->CardHeadBundle, quality->CardHeadBg);
        else
            Util::SetSprite(Img_Q, kCommonAtlas, quality->ItemBg);
    }
    Util::SetActive(Txt_Num, look.count);
    Util::SetActive(Tran_Recive, look.received);
    Owner().SetSize({look.size, look.size});
    ShowCount(item.Num);
}

void Com_RewardIcon::ShowCount(std::int64_t count) {
    // Noted once, before anything has shrunk the digits. Each call starts again from this size, or
    // a long count would leave later short ones small.
    if (!countSize_) countSize_ = Txt_Num->Size();
    Txt_Num->SetText(std::to_string(count));
    Txt_Num->SetSize(*countSize_);
    const float room = Txt_Num->Owner().Width(), wanted = Txt_Num->PreferredWidth();
    // With a size of 24, a room of 96 and a wanted width of 128 this gives 24 * 96 / 128 = 18. A
    // width of 0 or less leaves the size alone.
    if (room > 0 && wanted > room) Txt_Num->SetSize(std::floor(*countSize_ * room / wanted));
}

RewardStrip::RewardStrip(UIBase* page, const char* name, RewardLook look) : Strip(page, name, MakeIcon), look_(look) {}

void RewardStrip::Show(const ResourceItems& items, bool received) {
    // Kept in look_, since the fill function reads it from there for each icon.
    look_.received = received;
    const auto fill = [this](Com_RewardIcon& icon, const ResourceItem& item) {
        icon.Show(item, look_);
        ShareDrags(icon.Owner());
    };
    Strip::Show(items, fill, [](const ResourceItem& item) { showItemTip(item); });
    // The row that it lies in may have been scrolled for another reward.
    if (const auto scroll = ScrollViewAbove(Parent()); scroll && scroll->Content() == Parent()) {
        // Stopped before the reset, or a scroll still under way could move the content off its
        // start again.
        scroll->Stop();
        Parent()->SetAnchoredPosition({});
    }
}

void RewardStrip::Show(const std::optional<Resource>& reward, bool received) {
    Show(reward ? reward->ToItem() : ResourceItems(), received);
}

Ref<Com_RewardIcon> RewardStrip::MakeIcon(Ref<Node> parent) {
    return makeRewardIcon ? makeRewardIcon(parent) : MakePart(parent);
}

} // namespace game

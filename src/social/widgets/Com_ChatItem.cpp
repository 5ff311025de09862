#include "social/widgets/Com_ChatItem.h"

#include "common/widgets/Pictures.h"

namespace game {

ENGINE_COMPONENT(Com_ChatItem);

namespace {

constexpr float kWidestChatText = 735;
/// The room around the text in its bubble, on both sides together.
constexpr Vec2 kChatBubblePadding{56, 36};
/// The line with the sender's name above the bubble, and the gap below it.
constexpr float kRoomAroundBubble = 76;

} // namespace

void Com_ChatItem::Show(const ChatMessage& message) {
    left_.root->SetActive(!message.isOwn);
    right_.root->SetActive(message.isOwn);
    auto& half = message.isOwn ? right_ : left_;
    const auto& sender = message.sender;
    half.head.Show(sender.PlayerHeadId, sender.PlayerHeadbg);
    half.badge->Owner().SetActive(!message.badge.empty());
    if (!message.badge.empty()) ShowSprite(half.badge, message.badgeBundle, message.badge);
    half.level->SetText(sender.PlayerLv > 0 ? fmt::format("Lv.{}", sender.PlayerLv) : "");
    half.name->SetText(sender.PlayerName);
    half.time->SetText(message.time);
    half.Write(message.content);
}

float Com_ChatItem::HeightFor(const std::string& content) { return left_.Write(content) + kRoomAroundBubble; }

float Com_ChatItem::Half::Write(const std::string& text) {
    content->SetText(text);
    Vec2 size{std::min(std::ceil(content->PreferredWidth()) + 1, kWidestChatText), 0};
    content->Owner().SetSize(size);
    size.y = std::max(content->PreferredHeight(), content->Style().lineHeight);
    content->Owner().SetSize(size);
    bubble->SetSize(size + kChatBubblePadding);
    return size.y + kChatBubblePadding.y;
}

} // namespace game

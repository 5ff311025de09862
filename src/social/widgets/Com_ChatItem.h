#pragma once
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "social/model/ChatLine.h"
#include "ui/kit/PlayerHead.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The content of a row of a chat. All texts are shown as they are, without tags.
struct ChatMessage {
    std::string content, time;
    /// A level of 0 is not shown.
    ChatPlayerDataInfo sender;
    bool isOwn = false;
    /// A small picture on the sender's head, such as a rank in the guild. It may be absent.
    std::string_view badgeBundle{}, badge{};
};

/// One message of any chat in its bubble: the player's own on the right, all others on the left. It needs a width of
/// 940. A row of another class can embed it, stretched to the row's size.
class Com_ChatItem final : public UIBase {
public:
    void Show(const ChatMessage& message);
    /// The height that the row needs for this text. It overwrites what the row shows.
    float HeightFor(const std::string& content);

private:
    /// The widgets of the left or of the right half.
    struct Half {
        /// Sets the text, fits the bubble around it and returns the height of the bubble.
        float Write(const std::string& text);

        View<Node> root, bubble;
        PlayerHead head;
        View<Image> badge;
        View<Text> level, name, time, content;
    };

    Half left_{{this, "Tran_left"},
               {this, "Tran_leftBubble"},
               {this, "Img_leftheadIcon", "Img_leftheadBg"},
               {this, "Img_leftBadge"},
               {this, "Txt_leftplayerlv"},
               {this, "Txt_leftplayerName"},
               {this, "Txt_leftLastLoginTime"},
               {this, "Txt_leftChatDesc"}};
    Half right_{{this, "Tran_right"},
                {this, "Tran_rightBubble"},
                {this, "Img_rightheadIcon", "Img_rightheadBg"},
                {this, "Img_rightBadge"},
                {this, "Txt_rightplayerlv"},
                {this, "Txt_rightplayerName"},
                {this, "Txt_rightLastLoginTime"},
                {this, "Txt_rightChatDesc"}};
};

} // namespace game

/*
 * Opens each social page through the UI manager by its class, so that callers can reach the pages
 * through plain functions without including the page headers or knowing the class names.
 */
#include "social/Open.h"

#include "social/friends/Page_ChatSystem.h"
#include "social/friends/Page_FriendSystem.h"
#include "social/mail/Page_Mail.h"
#include "social/mail/Page_PrivateLetter.h"
#include "social/ranks/Page_Rank.h"

namespace game {

void OpenFriends() { UIManagerEx::Instance().OpenUI<Page_FriendSystem>(); }

void OpenMail() { UIManagerEx::Instance().OpenUI<Page_Mail>(); }

void OpenPrivateLetters() { UIManagerEx::Instance().OpenUI<Page_PrivateLetter>(); }

void OpenLocalChat() { UIManagerEx::Instance().OpenUI<Page_ChatSystem>(); }

void OpenRanks() { UIManagerEx::Instance().OpenUI<Page_Rank>(); }

} // namespace game

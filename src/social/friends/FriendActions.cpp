/*
 * Puts a confirmation dialog in front of the requests that change a friendship or the blacklist,
 * and supplies the label and the picture that go with them. The four actions differ only in their
 * texts and in the dispatcher method that they hand to Confirm.
 */
#include "social/friends/FriendActions.h"

#include "common/widgets/Pictures.h"
#include "social/model/FriendDataManager.h"
#include "social/model/FriendDispatcher.h"
#include "tables/system/Localization.h"
#include "ui/dialogs/Page_Dialog.h"

namespace game::friend_actions {
namespace {

using LocalizationManager::GetLocalString;

// The method and the id are captured by value, because the answer comes after this function has
// returned.
void Confirm(std::string title, std::string question, void (FriendDispatcher::*send)(std::int64_t), std::int64_t uid) {
    Page_Dialog::Show(std::move(title), std::move(question),
                      OkAndCancel([send, uid] { (FriendDispatcher::Instance().*send)(uid); }));
}

} // namespace

void Add(std::int64_t uid) {
    // Uses the same test as AddLabel, so a button with the pending label does nothing when tapped.
    if (FriendDataManager::Instance().HasAppliedTo(uid)) return;
    Confirm(GetLocalString("ui_add_friend"), GetLocalString("ui_friend_sure_Apply_player"),
            &FriendDispatcher::SendApplyAddFriend, uid);
}

void Delete(std::int64_t uid) {
    Confirm(GetLocalString("ui_delete_friend"), GetLocalString("ui_friend_delete_friend_desc"),
            &FriendDispatcher::SendDeleteFriend, uid);
}

void Block(std::int64_t uid) {
    Confirm(GetLocalString("ui_add_blacklist_title"), GetLocalString("ui_friend_sure_add_blacklist"),
            &FriendDispatcher::SendAddBlackList, uid);
}

void Unblock(std::int64_t uid) {
    Confirm(GetLocalString("ui_remove_blacklist_title"), GetLocalString("ui_friend_sure_remove_blacklist"),
            &FriendDispatcher::SendDeleteBlackList, uid);
}

std::string AddLabel(std::int64_t uid) {
    const bool isPending = FriendDataManager::Instance().HasAppliedTo(uid);
    return GetLocalString(isPending ? "ui_apply_to_Add" : "ui_add_friend");
}

// Every value other than 1, including 0, gives the second picture.
void ShowSex(Ref<Image> image, int sex) { ShowSprite(image, atlas::kCommon, sex == 1 ? "00_ui_nan" : "00_ui_nv"); }

} // namespace game::friend_actions

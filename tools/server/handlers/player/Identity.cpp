/*
 * Lets players change how they appear to others: name, signature, sex, portrait and frame. The
 * handlers check the request first, then write to the profile, and most send the accepted value
 * back.
 */
#include "server/Handler.h"
#include "server/services/People.h"
#include "tables/system/Player.h"

namespace server {
namespace {

constexpr int kLongestPlayerName = 12, kLongestSignature = 60;

void RenamePlayer(Player& player, const pb::ReqReName& request, pb::ResReName& response) {
    auto& profile = Profile(player);
    // The limit is on utf8::Count and not on size(), since a name of 12 letters with three bytes
    // each has a size of 36.
    Require(!request.name().empty() && utf8::Count(request.name()) <= kLongestPlayerName, response.NAME_ERROR);
    // The player's present name is refused with the same error as one that somebody else has, so
    // nobody pays for a change that changes nothing.
    Require(request.name() != profile.nick_name() && !IsNameTaken(request.name()), response.NAME_REPEAT);
    // Payment comes after the checks and before the name is set, so a refused name costs nothing.
    // A free rename skips it, and is used up below.
    if (!profile.free_rename()) Pay(player, Gems(Setting("RENAME_DIAMOND_CONSUME")), response.DIAMOND_NOT_ENOUGH);
    profile.set_nick_name(request.name());
    profile.set_free_rename(false);
    response.set_name(request.name());
    response.set_free_rename(false);
}

void EditSignature(Player& player, const pb::ReqEditSign& request, pb::ResEditSign& response) {
    // An empty signature is allowed, unlike an empty name.
    Require(utf8::Count(request.sign()) <= kLongestSignature, response.SIGN_ERROR);
    Profile(player).set_sign(request.sign());
}

void ChangeSex(Player& player, const pb::ReqModifySex& request, pb::ResModifySex& response) {
    Profile(player).set_sex(request.sex());
    response.set_type(request.sex());
}

void WearPortrait(Player& player, const pb::ReqModifyHeadPortriat& request, pb::ResModifyHeadPortriat& response) {
    const int id = Row<UserHeadPortraitCSVData>(request.head_portrait(), response.HEAD_PORTRIAT_CONF_NOT_EXSIT).ID;
    // Being in the table isn't enough, the player must own the portrait too. In the profile,
    // head_portrait_id is the list of those owned, while portrait_id is the one worn.
    Require(Holds(Profile(player).head_portrait_id(), id), response.HEAD_PORTRIAT_NOT_EXSIT);
    Profile(player).set_portrait_id(id);
    response.set_head_portrait(id);
}

void WearFrame(Player& player, const pb::ReqModifyHeadFrame& request, pb::ResModifyHeadFrame& response) {
    const int id = Row<UserHeadFrameCSVData>(request.head_frame(), response.HEAD_FRAME_CONF_NOT_EXSIT).ID;
    // Here head_frames holds the owned frames and head_frame the worn one.
    Require(Holds(Profile(player).head_frames(), id), response.HEAD_FRAME_NOT_EXSIT);
    Profile(player).set_head_frame(id);
    response.set_head_frame(id);
}

const Feature kIdentity([](Rules& rules) {
    rules.Answer(RenamePlayer);
    rules.Answer(EditSignature);
    rules.Answer(ChangeSex);
    rules.Answer(WearPortrait);
    rules.Answer(WearFrame);
});

} // namespace
} // namespace server

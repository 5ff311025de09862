/*
 * Fills a banner from one row of the advert table and leads to the row's offer when asked. Refresh
 * picks the source of the times by the advert's type, and ShowWindow decides how and on which line
 * they appear.
 */
#include "player/city/Com_Advert.h"

#include "activities/model/ActivityManager.h"
#include "cards/model/CardManager.h"
#include "common/Open.h"

namespace game {
namespace {

void ShowAdvertLine(Text& line, std::string text) {
    line.Owner().SetActive(true);
    line.SetText(std::move(text));
}

} // namespace

ENGINE_COMPONENT(Com_Advert);

void Com_Advert::Refresh(const AdvertCSVDataInfo& advert) {
    // The row is kept by address for ShowWindow and Jump, so it must outlive its use here.
    advertConf = &advert;
    Util::SetTexture(Raw_bg, advert.ImgBundle, advert.Img);
    const auto* target = SourceCSVData::Instance().Lookup(advert.JumpId);
    Txt_Title->SetText(target ? std::string(target->Name) : "");
    // Hidden first, so that a refilled banner keeps no line of the former advert; an activity or
    // pool that isn't found leaves all three hidden.
    for (const auto* line : {&Txt_Time1, &Txt_Time2, &Txt_TimeExtract}) (*line)->Owner().SetActive(false);

    switch (advert.AType()) {
        case AdvertType::ADVERT_ACTIVITY:
            if (const auto* activity = ActivityManager::Instance().GetActivity(advert.ActivityId()))
                ShowWindow(activity->StartTime, activity->EndTime, *Txt_Time2);
            break;
        case AdvertType::CIRCLE_EXTRACT:
        case AdvertType::LIMIT_ACTIVITY:
            if (const auto pool = CardManager::Instance().GetPool(advert.PoolId()))
                ShowWindow(0, pool->CloseTime, *Txt_TimeExtract);
            break;
        case AdvertType::SEVEN_DAY:
            ShowAdvertLine(*Txt_Time2, LocalizationManager::GetLocalString(advert.SevenDayDesc()));
            break;
        case AdvertType::FIRST_RECHARGE:
            break;
    }
}

void Com_Advert::Jump() const {
    if (advertConf) GoToSource(advertConf->JumpId);
}

// Time 1 puts the bare window on Txt_Time1, Time 2 puts it into a closing text on the caller's
// line, and other values show nothing. TimeType 1 writes both dates; otherwise the time left until
// `end` is written.
void Com_Advert::ShowWindow(std::int64_t start, std::int64_t end, Text& closingLine) {
    const auto date = [](std::int64_t moment) { return MiscUtil::TimestampToString(moment, "yyyy/MM/dd/HH:mm"); };
    const std::string window = advertConf->TimeType() == 1 ? date(start) + "-" + date(end) : MiscUtil::timeLeft(end);
    if (advertConf->Time() == 1) ShowAdvertLine(*Txt_Time1, window);
    if (advertConf->Time() == 2)
        ShowAdvertLine(closingLine,
                       LocalizationManager::GetFormatLocalString("UI_EXTRACT_ACTIVITY_CLOSE_TIME", window));
}

} // namespace game

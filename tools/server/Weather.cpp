#include "server/Weather.h"

#include <google/protobuf/reflection.h>

namespace server {
namespace {

using Field = google::protobuf::FieldDescriptor;

std::unique_ptr<Message> CopyOf(const Message& message) {
    auto copy = messages::Make(*message.GetDescriptor());
    copy->CopyFrom(message);
    return copy;
}

std::vector<const Field*> FieldsOf(const Message& message) {
    std::vector<const Field*> fields;
    message.GetReflection()->ListFields(message, &fields);
    return fields;
}

/// Calls the action with each record that the message holds directly.
void ForEachRecord(Message& message, const std::function<void(Message&)>& action) {
    const auto& values = *message.GetReflection();
    for (const auto* field : FieldsOf(message)) {
        if (field->cpp_type() != Field::CPPTYPE_MESSAGE) continue;
        if (!field->is_repeated()) action(*values.MutableMessage(&message, field));
        for (int index = 0; field->is_repeated() && index < values.FieldSize(message, field); ++index)
            action(*values.MutableRepeatedMessage(&message, field, index));
    }
}

/// Gives a record ids that no table and no player has. The first field counts as one, since some records are known by
/// an index or a type.
void MakeUnknown(Message& record) {
    constexpr int kNobody = 987'654'321;
    const auto& values = *record.GetReflection();
    for (const auto* field : FieldsOf(record)) {
        if (field->is_repeated() || (field->index() != 0 && !field->name().ends_with("id"))) continue;
        if (field->cpp_type() == Field::CPPTYPE_INT32) values.SetInt32(&record, field, kNobody);
        if (field->cpp_type() == Field::CPPTYPE_INT64) values.SetInt64(&record, field, kNobody);
    }
}

} // namespace

bool Weather::IsPush(const Message& message) { return message.GetDescriptor()->name().starts_with("S2C"); }

Weather::Fate Weather::FateOf(const Message& request) {
    constexpr int kOneRequestIn = 12, kSparedAtFirst = 12;
    // A connection that is lost at each log-in would never come back, and one that is lost six times within seconds is
    // given up.
    if (kind_ != Losses || request.GetDescriptor()->name() == "ReqUserLogin" || ++spared_ <= kSparedAtFirst ||
        !Happens(kOneRequestIn))
        return Fate::Handled;
    spared_ = 0;
    return Happens(2) ? Fate::LostBefore : Fate::LostAfter;
}

Weather::Messages Weather::Change(const Message& message, const Player& player) {
    constexpr int kOneRefillIn = 10;
    Messages changed;
    changed.push_back(CopyOf(message));
    if (kind_ == Gaps) LeaveOut(*changed.front());
    if (kind_ == Strangers) AddStrangers(*changed.front());
    if (kind_ == Repeats && IsPush(message) && Happens(2)) changed.push_back(CopyOf(message));
    if (kind_ == Refills && Happens(kOneRefillIn)) {
        const auto pushes = player.LogInPushes();
        changed.push_back(CopyOf(*pushes[static_cast<size_t>(chance_.Int(0, static_cast<int>(pushes.size())))]));
    }
    return changed;
}

int Weather::Delay() {
    constexpr int kMostPolls = 90;
    return kind_ == Disorder && Happens(3) ? chance_.Int(1, kMostPolls) : 0;
}

void Weather::LeaveOut(Message& message) {
    constexpr int kOneFieldIn = 40;
    for (const auto* field : FieldsOf(message))
        if (Happens(kOneFieldIn)) message.GetReflection()->ClearField(&message, field);
    ForEachRecord(message, [this](Message& record) { LeaveOut(record); });
}

void Weather::AddStrangers(Message& message) {
    constexpr int kOneListIn = 4;
    ForEachRecord(message, [this](Message& record) { AddStrangers(record); });
    const auto& values = *message.GetReflection();
    for (const auto* field : FieldsOf(message)) {
        if (!field->is_repeated() || field->cpp_type() != Field::CPPTYPE_MESSAGE || !Happens(kOneListIn)) continue;
        const auto stranger = CopyOf(values.GetRepeatedMessage(message, field, 0));
        MakeUnknown(*stranger);
        values.AddMessage(&message, field)->CopyFrom(*stranger);
    }
}

} // namespace server

/*
 * Disturbs the traffic between server and client in one chosen way: requests get lost, or messages
 * lose fields, gain unknown records, come twice, come late, bring old log-in records along or
 * carry extreme numbers. kind_ picks the way, and chance decides when it strikes. FateOf, Change
 * and Delay only return what is to happen and leave it to the caller to act on. Change works on
 * copies through protobuf reflection, so the player's own records stay as they are and it needs no
 * code for single message types.
 */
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

// Lists just the fields that are set; a list counts as set when it isn't empty. The result is a
// separate vector, so callers may clear or fill fields while walking it.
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
        // In a record with the fields card_id, level and role_id, all set, the first and the last
        // change. Lists keep their values.
        if (field->is_repeated() || (field->index() != 0 && !field->name().ends_with("id"))) continue;
        if (field->cpp_type() == Field::CPPTYPE_INT32) values.SetInt32(&record, field, kNobody);
        if (field->cpp_type() == Field::CPPTYPE_INT64) values.SetInt64(&record, field, kNobody);
    }
}

/// A field that holds a number, or one number of a list.
struct Number {
    Message* record;
    const Field* field;
    int index;
};

// A message with one number, a list of three and a record with two numbers gives six entries. The
// pointers hold only while the message keeps its records, so nothing may be removed before Spoil
// has used them.
void FindNumbers(Message& message, std::vector<Number>& numbers) {
    const auto& type = *message.GetDescriptor();
    for (int place = 0; place < type.field_count(); ++place) {
        const auto* field = type.field(place); // also one that is 0, which FieldsOf leaves out
        if (field->cpp_type() != Field::CPPTYPE_INT32 && field->cpp_type() != Field::CPPTYPE_INT64) continue;
        const int count = field->is_repeated() ? message.GetReflection()->FieldSize(message, field) : 1;
        for (int index = 0; index < count; ++index) numbers.push_back({&message, field, index});
    }
    ForEachRecord(message, [&numbers](Message& record) { FindNumbers(record, numbers); });
}

template <class Int>
constexpr std::array<Int, 4> kExtremes{std::numeric_limits<Int>::min(), std::numeric_limits<Int>::max(), -1, 0};

// Reflection needs the setter that matches the field's type. FindNumbers collects just int32 and
// int64 fields, so two pairs of setters are enough.
void Spoil(const Number& number, size_t extreme) {
    const auto& [record, field, index] = number;
    const auto& values = *record->GetReflection();
    const bool isShort = field->cpp_type() == Field::CPPTYPE_INT32;
    const auto small = kExtremes<std::int32_t>[extreme];
    const auto large = kExtremes<std::int64_t>[extreme];
    if (field->is_repeated())
        isShort ? values.SetRepeatedInt32(record, field, index, small)
                : values.SetRepeatedInt64(record, field, index, large);
    else
        isShort ? values.SetInt32(record, field, small) : values.SetInt64(record, field, large);
}

} // namespace

bool Weather::IsPush(const Message& message) { return message.GetDescriptor()->name().starts_with("S2C"); }

// The checks stop at the first that holds, so spared_ counts only requests that could be lost.
// After a loss the next 12 pass, and from the 13th on each has a chance of 1 in 12.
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
    // Most records come with the log-in, so those are sent again to be spoilt.
    if ((kind_ == Refills || kind_ == Extremes) && Happens(kOneRefillIn)) {
        const auto pushes = player.LogInPushes();
        changed.push_back(CopyOf(*pushes[static_cast<size_t>(chance_.Int(0, static_cast<int>(pushes.size())))]));
    }
    if (kind_ == Extremes)
        for (const auto& sent : changed) SpoilNumbers(*sent);
    return changed;
}

int Weather::Delay() {
    constexpr int kMostPolls = 90;
    return kind_ == Disorder && Happens(3) ? chance_.Int(1, kMostPolls) : 0;
}

// Fields are cleared before the descent, so records that went with them are not visited. A message
// with 80 set fields loses two of them on average.
void Weather::LeaveOut(Message& message) {
    constexpr int kOneFieldIn = 40;
    for (const auto* field : FieldsOf(message))
        if (Happens(kOneFieldIn)) message.GetReflection()->ClearField(&message, field);
    ForEachRecord(message, [this](Message& record) { LeaveOut(record); });
}

void Weather::AddStrangers(Message& message) {
    constexpr int kOneListIn = 4;
    // Goes down first, so that the strangers added below are not searched for lists in turn.
    ForEachRecord(message, [this](Message& record) { AddStrangers(record); });
    const auto& values = *message.GetReflection();
    for (const auto* field : FieldsOf(message)) {
        if (!field->is_repeated() || field->cpp_type() != Field::CPPTYPE_MESSAGE || !Happens(kOneListIn)) continue;
        // FieldsOf leaves out empty lists, so the record at 0 exists, and an empty list gets no
        // stranger.
        const auto stranger = CopyOf(values.GetRepeatedMessage(message, field, 0));
        MakeUnknown(*stranger);
        values.AddMessage(&message, field)->CopyFrom(*stranger);
    }
}

void Weather::SpoilNumbers(Message& message) {
    constexpr int kOneMessageIn = 3, kOneNumberIn = 100;
    std::vector<Number> numbers;
    FindNumbers(message, numbers);
    if (numbers.empty() || !Happens(kOneMessageIn)) return;
    const int count = static_cast<int>(numbers.size());
    // The <= gives at least one round: 50 numbers get 1, 250 get 3. The same number may be drawn
    // twice.
    for (int spoilt = 0; spoilt <= count / kOneNumberIn; ++spoilt)
        Spoil(numbers[static_cast<size_t>(chance_.Int(0, count))], static_cast<size_t>(chance_.Int(0, 4)));
}

} // namespace server

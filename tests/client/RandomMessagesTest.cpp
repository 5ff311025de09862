// Whatever a server sends costs at most a line in the log: never a crash, and never the rest of the message.
#include <google/protobuf/reflection.h>
#include <random>

#include "WalkTest.h"
#include "net/NetworkManager.h"
#include "proto/login.pb.h"
#include "proto/system.pb.h"

namespace game {
namespace {

using Field = google::protobuf::FieldDescriptor;

/// Fills messages at random. Half of the numbers are ones that a field of the same name has in real messages, so that
/// many ids are found and the handlers get beyond their first check.
class MessageFiller {
public:
    // The seed settles all later choices, so a failing run can be repeated.
    explicit MessageFiller(unsigned seed) : random_(seed) {}

    // Walks through the fields that are set and keeps their integers under the field name alone,
    // whatever message they came from. A value that occurs often is kept as often, and is then
    // picked more often by Number().
    void LearnFrom(const Message& message) {
        const auto& values = *message.GetReflection();
        std::vector<const Field*> fields;
        values.ListFields(message, &fields);
        for (const auto* field : fields) {
            if (field->cpp_type() == Field::CPPTYPE_MESSAGE && field->is_repeated()) {
                for (const auto& record : values.GetRepeatedFieldRef<Message>(message, field)) LearnFrom(record);
            } else if (field->is_repeated()) {
                // GetInt32 and GetInt64 may only be called for single fields, so lists of plain
                // values are passed over.
                continue;
            } else if (field->cpp_type() == Field::CPPTYPE_MESSAGE) {
                LearnFrom(values.GetMessage(message, field));
            } else if (field->cpp_type() == Field::CPPTYPE_INT32) {
                known_[field->name()].push_back(values.GetInt32(message, field));
            } else if (field->cpp_type() == Field::CPPTYPE_INT64) {
                known_[field->name()].push_back(values.GetInt64(message, field));
            }
        }
    }

    // Goes through the fields of the type, set or not, and hands them to Add(), which comes back
    // here for nested messages with a depth one higher.
    void Fill(Message& message, int depth = 0) {
        constexpr int kDeepest = 4;
        const auto& type = *message.GetDescriptor();
        for (int index = 0; index < type.field_count(); ++index) {
            const auto& field = *type.field(index);
            // Most responses are to succeed, since a failure is only a toast.
            if (field.name() == "result" && Roll(4) > 0) continue;
            // Ends the recursion for types that contain themselves: messages at depth 4 get plain
            // fields only.
            if (field.cpp_type() == Field::CPPTYPE_MESSAGE && depth == kDeepest) continue;
            // A list gets 0 to 8 entries in the outermost message and 0 to 3 further down, which
            // keeps nested lists from multiplying. A single field is set four times out of five.
            const int count = field.is_repeated() ? Roll(depth == 0 ? 9 : 4) : Roll(5) > 0;
            for (int added = 0; added < count; ++added) Add(message, field, depth);
        }
    }

private:
    // Gives 0 to count - 1. A count of 0 would divide by zero, hence the check for an empty list
    // in Number().
    int Roll(size_t count) { return static_cast<int>(random_() % count); }

    // A name that was never learned gets an empty list from operator[], and then the odd numbers
    // alone are used.
    std::int64_t Number(const Field& field) {
        constexpr std::array kOdd{-1, 0, 1, 2, 3, 5, 6, 7, 11, 25, 100, 1001, 10010001, -999999, 999999};
        const auto& known = known_[field.name()];
        return !known.empty() && Roll(2) ? known[Roll(known.size())] : kOdd[Roll(kOdd.size())];
    }

    void Add(Message& message, const Field& field, int depth) {
        constexpr std::array kTexts{"", "0", "12", "a,b;c", "{0} {1", "<size=900>@", "1,2,3;4", "名字", "../x"};
        using Values = google::protobuf::Reflection;
        const auto& values = *message.GetReflection();
        // For one type the add and set methods have the same signature, so one expression can
        // choose between them.
        const auto put = [&](auto add, auto set, auto value) {
            std::invoke(field.is_repeated() ? add : set, values, &message, &field, value);
        };
        switch (field.cpp_type()) {
            case Field::CPPTYPE_INT32:
                // A number learned from a 64-bit field of the same name loses its upper half here.
                return put(&Values::AddInt32, &Values::SetInt32, static_cast<std::int32_t>(Number(field)));
            case Field::CPPTYPE_INT64:
                return put(&Values::AddInt64, &Values::SetInt64, Number(field));
            case Field::CPPTYPE_FLOAT:
                return put(&Values::AddFloat, &Values::SetFloat, static_cast<float>(Number(field)));
            case Field::CPPTYPE_BOOL:
                return put(&Values::AddBool, &Values::SetBool, Roll(2) > 0);
            case Field::CPPTYPE_ENUM:
                return put(&Values::AddEnum, &Values::SetEnum,
                           field.enum_type()->value(Roll(field.enum_type()->value_count())));
            case Field::CPPTYPE_STRING:
                return put(&Values::AddString, &Values::SetString, std::string(kTexts[Roll(kTexts.size())]));
            case Field::CPPTYPE_MESSAGE:
                return Fill(field.is_repeated() ? *values.AddMessage(&message, &field)
                                                : *values.MutableMessage(&message, &field),
                            depth + 1);
            // Unsigned and double fields stay unset.
            default:
                return;
        }
    }

    std::mt19937 random_;
    std::map<std::string, std::vector<std::int64_t>> known_;
};

/// All that a server sends, but for the messages that end the session.
std::vector<const MessageType*> ServerMessages() {
    std::vector<const MessageType*> types;
    // Keeps a type only if its id leads back to the same type among the messages from the server.
    std::ranges::copy_if(messages::All(), std::back_inserter(types), [](const MessageType* type) {
        return messages::FromServer(messages::IdOf(*type)) == type &&
               type->file() != pb::ResUserLogin::descriptor()->file() && type != pb::S2CNotifyServerClose::descriptor();
    });
    return types;
}

class RandomMessagesTest : public WalkTest, public testing::WithParamInterface<unsigned> {};

TEST_P(RandomMessagesTest, TheClientSurvivesEveryMessageWithAnyContent) {
    EnterCity();
    watch_.onFlaw = [](const std::string&) {}; // nonsense may well look like nonsense
    MessageFiller filler(GetParam());
    for (const auto* push : OnServer().LogInPushes()) filler.LearnFrom(*push);

    auto types = ServerMessages();
    // Each seed brings another order too. All messages go to one client, so each meets the state
    // that the earlier ones left, and a failure may depend on them.
    std::ranges::shuffle(types, std::mt19937(GetParam()));
    for (const auto* type : types) {
        const auto message = messages::Make(*type);
        filler.Fill(*message);
        server_.Game().Push(*message);
        player_.Frames();
        const auto logged = TakeLog();
        EXPECT_EQ(logged.find("exception: "), logged.npos) << type->name() << " " << message->ShortDebugString() << "\n"
                                                           << logged;
    }
    AllowErrors("");
}

// The end of Range is exclusive: the seeds are 1 to 6.
INSTANTIATE_TEST_SUITE_P(Seeds, RandomMessagesTest, testing::Range(1u, 7u));

} // namespace
} // namespace game

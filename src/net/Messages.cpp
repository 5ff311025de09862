/*
 * Encodes and decodes protobuf messages, tolerating required fields that are missing, and finds
 * message types by id or name through descriptors. All collects the types of the listed proto
 * files, and the lookup by id is built from it. Both tables are made at their first use and kept
 * until the program ends.
 */
#include "net/Messages.h"

#include <map>
#include <stdexcept>
#include <vector>

namespace game::messages {
namespace {

using google::protobuf::DescriptorPool;
using Field = google::protobuf::FieldDescriptor;

constexpr const char* kBlocks[] = {
#include "proto/blocks.inc"
};

/// Sets a field to what it reads as, so that it counts as present.
void Touch(Message& message, const Field* field) {
    const auto& fields = *message.GetReflection();
    switch (field->cpp_type()) {
        case Field::CPPTYPE_INT32:
            return fields.SetInt32(&message, field, field->default_value_int32());
        case Field::CPPTYPE_INT64:
            return fields.SetInt64(&message, field, field->default_value_int64());
        case Field::CPPTYPE_FLOAT:
            return fields.SetFloat(&message, field, field->default_value_float());
        case Field::CPPTYPE_BOOL:
            return fields.SetBool(&message, field, field->default_value_bool());
        case Field::CPPTYPE_ENUM:
            return fields.SetEnum(&message, field, field->default_value_enum());
        case Field::CPPTYPE_STRING:
            return fields.SetString(&message, field, field->default_value_string());
        case Field::CPPTYPE_MESSAGE:
            // Creating the nested message is enough to make it present. FillRequired then descends
            // into it and fills its own required fields.
            fields.MutableMessage(&message, field);
            return;
        default:
            throw std::logic_error("the protocol has no fields of the type of " + field->full_name());
    }
}

// Works on the message in place and goes down through nested ones. An optional message that is
// absent stays absent, but one that is present gets its required fields too.
void FillRequired(Message& message) {
    const auto& fields = *message.GetReflection();
    const auto& type = *message.GetDescriptor();
    for (int i = 0; i < type.field_count(); ++i) {
        const Field* field = type.field(i);
        // Must come before the descent below: a required message that was just created passes the
        // HasField test there and is filled as well.
        if (field->is_required() && !fields.HasField(message, field)) Touch(message, field);
        if (!field->message_type()) continue;
        if (field->is_repeated()) {
            for (int k = 0; k < fields.FieldSize(message, field); ++k)
                FillRequired(*fields.MutableRepeatedMessage(&message, field, k));
        } else if (fields.HasField(message, field)) {
            FillRequired(*fields.MutableMessage(&message, field));
        }
    }
}

// A request and its response may share an id, so the key is the id together with the direction.
// Names that begin with Req or C2S count as sent by the client, all others as sent by the server.
// Records have the id 0 and are left out. If two types had the same key, the later one in All
// would stay.
const MessageType* WithIdAndSender(std::uint32_t id, bool fromClient) {
    static const auto byId = [] {
        std::map<std::pair<std::uint32_t, bool>, const MessageType*> types;
        for (const MessageType* type : All())
            if (const auto itsId = IdOf(*type))
                types[{itsId, type->name().starts_with("Req") || type->name().starts_with("C2S")}] = type;
        return types;
    }();
    const auto found = byId.find({id, fromClient});
    return found == byId.end() ? nullptr : found->second;
}

} // namespace

std::string Encode(const Message& message) {
    // Nothing is missing, nested messages included, so the copy is spared.
    if (message.IsInitialized()) return message.SerializePartialAsString();
    // The defaults go into a copy, since the caller's message is const and must not gain fields.
    const std::unique_ptr<Message> filled(message.New());
    filled->CopyFrom(message);
    FillRequired(*filled);
    return filled->SerializePartialAsString();
}

void Decode(std::string_view payload, Message& into) {
    // The partial parse is needed because the ordinary one fails when a required field is missing.
    if (!into.ParsePartialFromArray(payload.data(), static_cast<int>(payload.size())))
        throw std::runtime_error("damaged " + into.GetDescriptor()->name());
}

std::span<const MessageType* const> All() {
    static const auto all = [] {
        std::vector<const MessageType*> types;
        for (const char* block : kBlocks) {
            const auto* file = DescriptorPool::generated_pool()->FindFileByName(block);
            // Takes the top-level messages of a file. Types nested in others are not listed.
            for (int i = 0; i < file->message_type_count(); ++i) types.push_back(file->message_type(i));
        }
        return types;
    }();
    return all;
}

std::uint32_t IdOf(const MessageType& type) {
    // The id is the number of a value called ID in an enum declared inside the message.
    const auto* id = type.FindEnumValueByName("ID");
    return id ? static_cast<std::uint32_t>(id->number()) : 0;
}

const MessageType* Named(std::string_view name) {
    return DescriptorPool::generated_pool()->FindMessageTypeByName("ProtoNetWorkMessage." + std::string(name));
}

const MessageType* FromClient(std::uint32_t id) { return WithIdAndSender(id, true); }

const MessageType* FromServer(std::uint32_t id) { return WithIdAndSender(id, false); }

// Goes by the name alone: ReqMailRead gives ResMailRead. A notice gives null, and so does a
// request without a response of that name.
const MessageType* ResponseTo(const MessageType& request) {
    return request.name().starts_with("Req") ? Named("Res" + request.name().substr(3)) : nullptr;
}

std::unique_ptr<Message> Make(const MessageType& type) {
    // The prototype belongs to the factory and is shared, so New makes a separate message that the
    // caller owns.
    return std::unique_ptr<Message>(google::protobuf::MessageFactory::generated_factory()->GetPrototype(&type)->New());
}

} // namespace game::messages

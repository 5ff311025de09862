#pragma once
#include <concepts>
#include <functional>
#include <initializer_list>
#include <map>
#include <string_view>
#include <type_traits>

#include "framework/base/EventManager.h"
#include "net/NetworkManager.h"
#include "net/Registration.h"

namespace game {

/// The texts that tell the player of the failures of one response: a localisation key for each code. Other codes are
/// silent.
class ResultTexts {
public:
    ResultTexts() = default;
    /// The keys are kept as they are given, so they are literals.
    ResultTexts(std::initializer_list<std::pair<const int, std::string_view>> keys) : keys_(keys) {}
    /// The name of each code in the Result of the response is its key.
    static ResultTexts ByName();

    template <class M>
    void Toast(const M& response) const {
        Toast(response.result(), *M::Result_descriptor());
    }

private:
    void Toast(int code, const google::protobuf::EnumDescriptor& codes) const;

    std::map<int, std::string_view> keys_;
    bool byName_ = false;
};

/// The base of the one class of a feature that talks to the server. Its Regist is a table of all that it receives:
///
///     void MailRequestDispatcher::Regist() {
///         Push<pb::S2CNotifyAddMail>(&MailManager::AddMails);
///         Answer<pb::ResMailRead>(&MailManager::MarkRead, {{1, "MAIL_NOT_EXSIT"}});
///         Answer<pb::ResReceiveMail>({{1, "MAIL_NOT_EXSIT"}, {2, "MAIL_IS_RECEIVED"}});
///     }
///     void MailRequestDispatcher::SendMailRead(std::int64_t id) {
///         Send<pb::ReqMailRead>([&](auto& m) { m.set_mail_id(id); });
///     }
///
/// A handler is a function, or a member function of a class with an Instance(), the dispatcher itself included. That
/// instance is looked up for each message, since a model is another one after each log-in. Either kind may take the
/// message or nothing.
template <class T>
class Dispatcher : public Singleton<T> {
public:
    virtual ~Dispatcher() = default;

    /// Makes T part of every registration from now on. Called once, from an AtStart in the source of T. A new
    /// dispatcher needs no place.
    static void Join() { Registration::Instance().Join(RegistInstance); }
    static void Join(DispatcherOrder place) { Registration::Instance().Join(place, RegistInstance); }
    /// Runs anew, after all handlers were dropped, each time the log-in scene has loaded.
    virtual void Regist() = 0;

protected:
    template <messages::WithId M>
    static void Push(auto handler) {
        RegistDispatcher<M>([handler](const M& push) { Call(handler, push); }, 0);
    }

    /// The handler is for success only. From the request to its answer the wait mask is up.
    template <messages::WithId M, class Handler>
        requires(!std::same_as<Handler, ResultTexts>)
    static void Answer(Handler succeeded, ResultTexts failures = {}) {
        AnyAnswer<M>([succeeded, texts = std::move(failures)](const M& response) {
            response.result() == M::SUCCESS ? Call(succeeded, response) : texts.Toast(response);
        });
    }
    /// Registers a response whose success shows in pushes alone.
    template <messages::WithId M>
    static void Answer(ResultTexts failures = {}) {
        Answer<M>([] {}, std::move(failures));
    }
    /// The handler runs whatever the result is, after the text of a failure.
    template <messages::WithId M>
    static void AnyAnswer(auto handler, ResultTexts failures) {
        AnyAnswer<M>([handler, texts = std::move(failures)](const M& response) {
            texts.Toast(response);
            Call(handler, response);
        });
    }
    template <messages::WithId M>
    static void AnyAnswer(auto handler) {
        RegistDispatcher<M>([handler](const M& response) { Call(handler, response); }, messages::RequestIdOf(M::ID));
    }

    /// A handler that posts an event on the bus of the scene, with the message as its payload.
    static auto Posts(std::string_view event) {
        return [event](const auto& message) { EventManager::Instance().PostNotification(event, message); };
    }

    template <class M>
    static void RegistDispatcher(std::function<void(const M&)> callBack, std::uint32_t sCode) {
        NetworkManager::Instance().RegistDispatcher<M>(std::move(callBack), sCode);
    }

    template <messages::WithId M>
    static void Send(const M& message = {}) {
        NetworkManager::Instance().Send(message);
    }
    template <messages::WithId M>
    static void Send(std::invocable<M&> auto fill) {
        M message;
        fill(message);
        Send(message);
    }

private:
    static void RegistInstance() { static_cast<Dispatcher&>(T::Instance()).Regist(); }

    static void Call(const auto& function, const auto& message) {
        if constexpr (requires { function(message); }) {
            function(message);
        } else {
            function();
        }
    }
    template <class Member, class Owner>
    static void Call(Member Owner::* const& member, const auto& message) {
        if constexpr (std::is_invocable_v<decltype(member), Owner&, decltype(message)>) {
            std::invoke(member, Owner::Instance(), message);
        } else {
            std::invoke(member, Owner::Instance());
        }
    }
};

} // namespace game

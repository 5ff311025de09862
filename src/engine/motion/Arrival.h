#pragma once
#include <memory>
#include <optional>
#include <utility>
#include <variant>

namespace engine {

/// What asynchronous work will bring. It serves as the callback of that work, and a routine waits for it:
///
///     const Arrival<std::shared_ptr<Texture>> picture;
///     LoadTextureAsync(name, picture);
///     image->SetTexture(co_await picture);
///
/// Copies share the one arrival. Without a type it takes callbacks that bring nothing.
template <class T = std::monostate>
class Arrival {
public:
    void operator()(T value = {}) const {
        state_->value = std::move(value);
        state_->here = true;
    }

    explicit operator bool() const { return state_->here; }
    /// The value. Only valid once it has arrived.
    const T& operator*() const { return *state_->value; }

private:
    friend class Routine;
    struct State {
        std::optional<T> value;
        bool here = false;
    };
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

} // namespace engine

#pragma once
#include <string>

namespace engine {

/// A component that shows a text: labels, input fields.
class ShowsText {
public:
    /// The source text as it was set, tags included.
    virtual std::string ShownText() const = 0;

protected:
    ~ShowsText() = default;
};

} // namespace engine

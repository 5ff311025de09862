#pragma once

namespace engine {

/// Raises a count for the length of a block, however that ends.
class Hold {
public:
    explicit Hold(int& count) : count_(++count) {}
    ~Hold() { --count_; }
    Hold(const Hold&) = delete;

private:
    int& count_;
};

} // namespace engine

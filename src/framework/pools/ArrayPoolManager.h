#pragma once
#include <algorithm>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <span>
#include <typeindex>
#include <utility>

#include "framework/base/Singleton.h"

namespace game {

/// The empty array of each type.
template <class T>
struct DefaultArray {
    static constexpr std::span<T> Value{};
};

template <class T>
class PooledArray;

/// Lends arrays by type and exact length, for work that needs the same buffers again and again. Keeps all that come
/// back, and lends the oldest first. Callable from any thread.
class ArrayPoolManager final : public Singleton<ArrayPoolManager> {
public:
    /// Holds what its last user left in it, unless `clear` is set. Empty for a count below 1.
    template <class T>
    PooledArray<T> Get(int count, bool clear) {
        if (count < 1) return {};
        const Shape shape{typeid(T), static_cast<size_t>(count)};
        Storage storage = store_->Take(shape);
        if (!storage)
            storage = std::shared_ptr<T[]>(new T[shape.second]());
        else if (clear)
            std::fill_n(static_cast<T*>(storage.get()), count, T());
        return PooledArray<T>(std::move(storage), shape.second, store_);
    }
    /// Returns an array with a copy of these values.
    template <class T>
    PooledArray<T> Get(std::span<const T> temp) {
        auto array = Get<T>(static_cast<int>(temp.size()), false);
        std::ranges::copy(temp, array.begin());
        return array;
    }
    /// Gives it back before its scope ends, and leaves it empty.
    template <class T>
    void Add(PooledArray<T>& cache) {
        cache = {};
    }

private:
    template <class T>
    friend class PooledArray;
    using Shape = std::pair<std::type_index, size_t>;
    using Storage = std::shared_ptr<void>;

    class Store {
    public:
        /// Returns none when no such array waits.
        Storage Take(const Shape& shape);
        void Put(const Shape& shape, Storage storage);

    private:
        std::mutex mutex_;
        std::map<Shape, std::deque<Storage>> waiting_;
    };
    /// Shared with the arrays that are out, which may outlive the pool.
    std::shared_ptr<Store> store_ = std::make_shared<Store>();
};

/// An array on loan. It goes back to the pool when this ends: once, and also when an exception passes.
template <class T>
class PooledArray {
public:
    PooledArray() = default;
    PooledArray(PooledArray&& other) noexcept { Swap(other); }
    PooledArray& operator=(PooledArray other) noexcept {
        Swap(other);
        return *this;
    }
    ~PooledArray() {
        if (storage_) home_->Put({typeid(T), size_}, std::move(storage_));
    }

    T* data() const { return static_cast<T*>(storage_.get()); }
    size_t size() const { return size_; }
    bool empty() const { return size_ == 0; }
    T* begin() const { return data(); }
    T* end() const { return data() + size_; }
    T& operator[](size_t index) const { return data()[index]; }

private:
    friend ArrayPoolManager;
    PooledArray(ArrayPoolManager::Storage storage, size_t size, std::shared_ptr<ArrayPoolManager::Store> home)
        : storage_(std::move(storage)), size_(size), home_(std::move(home)) {}

    void Swap(PooledArray& other) noexcept {
        std::swap(storage_, other.storage_);
        std::swap(size_, other.size_);
        std::swap(home_, other.home_);
    }

    ArrayPoolManager::Storage storage_;
    size_t size_ = 0;
    std::shared_ptr<ArrayPoolManager::Store> home_;
};

} // namespace game

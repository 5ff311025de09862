#include "engine/draw/Texture.h"

#include <SDL_thread.h>
#include <atomic>
#include <chrono>
#include <future>

#include "engine/Engine.h"
#include "engine/assets/AssetReader.h"
#include "engine/base/Log.h"
#include "engine/draw/Gl.h"
#include "engine/draw/PictureHeader.h"
#include "engine/draw/UnreadPictures.h"

namespace engine {
namespace {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

std::atomic<bool> picturesStayUnread = false;

class UnreadTexture final : public Texture {
public:
    explicit UnreadTexture(const PictureHeader& header)
        : Texture(static_cast<int>(header.width), static_cast<int>(header.height)) {}
    std::uint32_t Handle() const override { return 0; }
};

/// A frame in a window waits no longer than this for its pictures. What comes later is clear until then.
class Patience final : public System {
public:
    const Texture clear{Pixels(1, 1)};

    Clock::time_point End() {
        if (std::exchange(frame_, Engine::Get().FrameCount()) != Engine::Get().FrameCount()) end_ = Clock::now() + 20ms;
        return end_;
    }

private:
    std::int64_t frame_ = -1;
    Clock::time_point end_;
};

/// Frees what SDL keeps for a thread that it didn't start.
struct ThreadWithSdl {
    ~ThreadWithSdl() { SDL_TLSCleanup(); }
};

/// A picture that takes too long to decode for the frame in which its page opens: that happens on another thread. What
/// is damaged behind its header is noticed when it is drawn.
class LargeTexture final : public Texture {
public:
    LargeTexture(const PictureHeader& header, std::string bytes)
        : Texture(static_cast<int>(header.width), static_cast<int>(header.height)),
          decoding_(std::async(std::launch::async, [bytes = std::move(bytes)] {
              const ThreadWithSdl thread;
              return std::make_unique<Texture>(Pixels::Read(BytesOf(bytes)));
          })) {}

    static bool Suits(const PictureHeader& header) {
        constexpr double kMostPixelsAtOnce = 128 * 128;
        return header.width * header.height > kMostPixelsAtOnce && header.width <= Pixels::kMaxSide &&
               header.height <= Pixels::kMaxSide;
    }

    std::uint32_t Handle() const override {
        if (decoding_.valid() && HasCome()) {
            try {
                decoded_ = decoding_.get();
            } catch (const std::exception& error) {
                log::Error("the picture {} is damaged: {}", Name(), error.what());
            }
        }
        return decoded_ ? decoded_->Handle() : Engine::Get().Part<Patience>().clear.Handle();
    }

private:
    /// Without a window somebody looks at each frame, which is to have all its pictures.
    bool HasCome() const {
        if (!Engine::Get().GetOptions().window) return true;
        return decoding_.wait_until(Engine::Get().Part<Patience>().End()) == std::future_status::ready;
    }

    mutable std::future<std::unique_ptr<Texture>> decoding_;
    mutable std::unique_ptr<Texture> decoded_;
};

/// Stored as a picture file.
std::shared_ptr<Texture> ReadStoredTexture(const AssetSource& source) {
    const auto bytes = BytesOf(source.bytes);
    const auto header = PictureHeader::Read(bytes);
    if (header && picturesStayUnread) return std::make_shared<UnreadTexture>(*header);
    if (header && LargeTexture::Suits(*header))
        return std::make_shared<LargeTexture>(*header, std::string(source.bytes));
    return std::make_shared<Texture>(Pixels::Read(bytes));
}
[[maybe_unused]] const bool kTextureReader =
    RegisterAssetReader(AssetKind::Texture, ReadStoredTexture, ReadOn::AnyThread);

/// As the card wants them: bottom row first, and the alpha multiplied into the colours, so that the edges of a picture
/// keep their colour when it is scaled.
Pixels ForCard(Pixels pixels) {
    auto& bytes = pixels.rgba;
    if (bytes.empty()) return pixels;
    for (size_t i = 0; i < bytes.size(); i += 4) {
        const unsigned alpha = bytes[i + 3];
        if (alpha == 255) continue; // as all of a film, which has to be fast
        for (size_t part = i; part < i + 3; ++part)
            bytes[part] = static_cast<std::uint8_t>((bytes[part] * alpha + 127) / 255);
    }
    const auto row = static_cast<ptrdiff_t>(pixels.width) * 4;
    for (auto top = bytes.begin(), bottom = bytes.end(); bottom - top >= 2 * row; top += row) {
        bottom -= row;
        std::swap_ranges(top, top + row, bottom);
    }
    return pixels;
}

/// The part of a picture that lies in another one of this size when its corner lies at (x, y).
Pixels CutOut(const Pixels& part, int x, int y, int width, int height) {
    const int left = std::max(0, -x), top = std::max(0, -y);
    const int right = std::min(part.width, width - x), bottom = std::min(part.height, height - y);
    if (right <= left || bottom <= top) return {};
    Pixels cut(right - left, bottom - top);
    for (int row = 0; row < cut.height; ++row)
        std::copy_n(part.rgba.begin() + (static_cast<ptrdiff_t>(top + row) * part.width + left) * 4, cut.width * 4,
                    cut.rgba.begin() + static_cast<ptrdiff_t>(row) * cut.width * 4);
    return cut;
}

} // namespace

void LeavePicturesUnread() {
    picturesStayUnread = true;
    Engine::AtEnd([] { picturesStayUnread = false; });
}

Texture::Texture(int width, int height) : width_(width), height_(height) {}

// Large pictures are decoded on other threads, so their pixels are made ready for the card here, not when it takes
// them.
Texture::Texture(Pixels pixels) : width_(pixels.width), height_(pixels.height), pixels_(ForCard(std::move(pixels))) {}

Texture::~Texture() { gl::Drop(gl::Kind::Texture, handle_); }

Rect Texture::Coordinates(const Rect& area) const {
    const auto width = static_cast<float>(width_), height = static_cast<float>(height_);
    return {{area.min.x / width, 1 - area.max.y / height}, {area.max.x / width, 1 - area.min.y / height}};
}

void Texture::Update(int x, int y, const Pixels& part) {
    const bool whole = x >= 0 && y >= 0 && x + part.width <= width_ && y + part.height <= height_;
    if (!whole) {
        const Pixels cut = CutOut(part, x, y, width_, height_);
        if (cut.width > 0) Update(std::max(x, 0), std::max(y, 0), cut);
        return;
    }
    const Pixels ready = ForCard(part);
    const int bottom = height_ - y - part.height;
    if (!handle_) {
        changes_ = true;
        for (int row = 0; row < part.height; ++row)
            std::copy_n(ready.rgba.begin() + static_cast<ptrdiff_t>(row) * part.width * 4, part.width * 4,
                        pixels_.rgba.begin() + (static_cast<ptrdiff_t>(bottom + row) * width_ + x) * 4);
        return;
    }
    glActiveTexture(gl::kUploadUnit);
    glBindTexture(GL_TEXTURE_2D, handle_);
    if (!changes_) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
    changes_ = true;
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, bottom, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, ready.rgba.data());
}

std::uint32_t Texture::Handle() const {
    if (handle_ || !gl::Ready()) return handle_;
    // Two smaller copies: a picture shown at a quarter of its size stays smooth, and the neighbours in an atlas stay
    // out as long as four pixels lie between them.
    const int levels = changes_ ? 1 : std::min(3, 1 + static_cast<int>(std::log2(std::min(width_, height_))));
    glGenTextures(1, &handle_);
    glActiveTexture(gl::kUploadUnit);
    glBindTexture(GL_TEXTURE_2D, handle_);
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width_, height_);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, pixels_.rgba.data());
    if (levels > 1) glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    pixels_ = {};
    return handle_;
}

} // namespace engine

#pragma once
#include <memory>
#include <string>
#include <string_view>

struct AVFormatContext;
struct AVIOContext;

namespace engine {

/// An opened sound or video file: its streams and how long it lasts. Works on any thread.
class MediaFile {
public:
    /// Throws when the file is missing or is neither sound nor video. Only the file itself is ever opened, whatever it
    /// refers to.
    static MediaFile Open(const std::string& path);
    /// Reads from memory, which must outlive it.
    static MediaFile Read(std::string_view bytes);

    MediaFile(MediaFile&&) noexcept;
    ~MediaFile();

    /// The length in seconds, as the header tells. It is 0 when the header tells nothing.
    double Length() const;
    /// Whether the data hold more than so many seconds, whatever the header says. Reads them without decoding.
    bool LastsLongerThan(double seconds) const;
    AVFormatContext& Format() const { return *format_; }

private:
    struct Memory;
    struct Closer {
        void operator()(AVFormatContext* format) const;
        void operator()(AVIOContext* io) const;
    };
    MediaFile();
    void Begin(const std::string& name);

    std::unique_ptr<Memory> memory_;
    std::unique_ptr<AVIOContext, Closer> io_;
    std::unique_ptr<AVFormatContext, Closer> format_;
};

} // namespace engine

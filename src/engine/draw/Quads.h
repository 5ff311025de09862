#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/draw/Clip.h"
#include "engine/draw/Renderable.h"

namespace engine {

/// Quads as the graphics card takes them, in as few batches as possible. Filled once, drawn as often as wanted: by
/// Renderer.
///
/// Textures and materials may alternate from quad to quad: a batch carries several of each. So a new batch only begins
/// when there are more than kTextures or kStyles.
class Quads final : public Painter {
public:
    static constexpr size_t kTextures = 4, kStyles = 128;

    Quads() = default;
    ~Quads();
    Quads(const Quads&) = delete;
    Quads& operator=(const Quads&) = delete;

    /// A corner, with all that the shader wants to know.
    struct Corner {
        Vec3 position;
        Vec2 uv;
        std::array<std::uint8_t, 4> color{};
        std::uint8_t texture = 0, style = 0;
        /// Bits of Mode.
        std::uint8_t mode = 0, unused = 0;
        /// The piece of the texture that belongs to the picture, as shares of 65535: left, bottom, right, top.
        std::array<std::uint16_t, 4> area{0, 0, 65535, 65535};
        /// How far the outline reaches, in the same shares.
        std::array<std::uint16_t, 2> reach{};
        std::array<std::uint8_t, 4> outline{};
    };
    enum Mode : std::uint8_t { kRepeats = 1, kGrey = 2, kOutlined = 4 };

    /// What a material gives to the shader; laid out as its uniform block wants it.
    struct Style {
        Color color, over = kClear;
        Vec2 offset, tiling{1, 1};
        float grey = 0, additive = 0, unused[2]{};
        bool operator==(const Style&) const = default;
        static Style Of(const Material* material);
    };
    static_assert(sizeof(Style) == 64);

    struct Batch {
        size_t firstQuad = 0, quadCount = 0;
        std::vector<std::shared_ptr<const Texture>> textures;
        /// Index 0 is the default look.
        std::vector<std::shared_ptr<const Material>> materials{nullptr};
    };

    /// What the surroundings do to all that is drawn from now on.
    struct Around {
        float alpha = 1;
        bool grey = false;
        const Clip* clip = nullptr;
    };

    /// Empties it. The quads will be kept in the space to which this matrix leads. Letters keep to the pixels of the
    /// projection, when there is one.
    void Begin(const Matrix& fromWorld, std::optional<Projection> seen = {});
    void SetAround(const Around& around) { around_ = around; }
    void Draw(const Mesh& mesh, const Matrix& toWorld, const std::shared_ptr<const Texture>& texture,
              const std::shared_ptr<const Material>& material, Color tint = kWhite) override;
    Matrix ToPixels(const Matrix& toWorld) const override;

    const std::vector<Corner>& Corners() const { return corners_; }
    const std::vector<Batch>& Batches() const { return batches_; }
    /// The corners on the card; uploads them when they changed. Only while there may be GL calls.
    std::uint32_t Buffer() const;

private:
    struct Slots {
        std::uint8_t texture, style;
    };
    Slots FindSlots(const std::shared_ptr<const Texture>& texture, const std::shared_ptr<const Material>& material);
    void AddCut(const std::array<Corner, 4>& quad);
    void Append(const std::array<Corner, 4>& quad);

    Matrix fromWorld_;
    std::optional<Projection> seen_;
    Around around_;
    std::vector<Corner> corners_;
    std::vector<Batch> batches_;
    std::vector<Clip::Corner> shape_;
    mutable std::uint32_t buffer_ = 0;
    mutable bool uploaded_ = false;
};

} // namespace engine

#pragma once
#include <vector>

#include "engine/draw/Renderable.h"
#include "engine/draw/Sprite.h"

namespace engine {

/// Many small pictures that fly and fade: sparks, snow, dust. An effect is a node with one or several of these on it
/// and below, each with an order of its own. It plays from the start whenever it becomes active, in scaled time.
///
/// Lengths are canvas units, on pages as in scenes. The engine moves particles after all else, so they come out where
/// their node is drawn.
class Particles final : public Renderable {
public:
    /// Each particle takes a value between the two. Written as a number or a pair: "life": 1, "speed": [40, 90].
    struct Range {
        float from = 0, to = 0;
        bool operator==(const Range&) const = default;
    };

    /// Templates write them by these names.
    struct Settings {
        /// The picture of a particle. Null is a soft round spot.
        std::shared_ptr<const Sprite> picture;

        /// Seconds before the first one comes out, and how long they come out then; a loop begins that anew.
        float delay = 0, length = 1;
        bool loop = true;
        /// Begins as if it had been playing for long.
        bool warm = false;
        /// How many come out in a second, how many at once at the beginning of each length, and how many there are at
        /// most.
        float rate = 10;
        int burst = 0, most = 200;

        /// How long a particle lives, in seconds.
        Range life{1, 1};
        /// They begin anywhere in a rectangle of this size around the node.
        Vec2 area;
        Range speed{100, 100};
        /// Where they fly, in degrees against the clock (0 is right), and how far they stray to either side.
        float direction = 90, spread = 180;
        /// What their speed changes by in a second, such as [0, -300] for weight, and how much the air slows them.
        Vec2 pull;
        float drag = 0;
        /// When this is set, the particles stay behind while their node moves on.
        bool stays = false;

        /// The longer side of the picture, and what it is multiplied with from birth to death: [0, 1, 0] grows and
        /// shrinks.
        Range size{20, 20};
        std::vector<float> sizes;
        /// Degrees at birth, and by how many they turn in a second.
        Range turn, spin;
        /// The colours that a particle takes from birth to death.
        std::vector<Color> colors;
    };
    const Settings& Get() const { return settings_; }
    void Set(Settings settings) { settings_ = std::move(settings); }

    // --- Each of these also applies to the particles on the nodes below ----------------------------------------------
    /// Plays the effect from the start.
    void Play();
    /// Ends the stream of new particles. Those that fly live on to their end.
    void Stop();
    /// Takes all particles away at once. No more come out.
    void Clear();

    /// Whether more come out or some still fly. Only of this one.
    bool Playing() const { return emits_ || !flying_.empty(); }
    int Count() const { return static_cast<int>(flying_.size()); }

    void Paint(Painter& painter) override;
    void OnEnabled() override;
    void OnDisabled() override;
    static void Describe(Fields& fields);

private:
    friend class ParticleMover;
    struct Particle {
        /// Where it began, and how it set out.
        Vec2 at, speed;
        float age, life, size, turn, spin;
    };

    void Begin();
    void End();
    void Advance(float seconds);
    /// Lets out what is due from `next` on, so many at each interval.
    void Emit(double& next, double interval, int count);
    void Add(float age);
    /// Returns how far the node has moved away from the particles since the last call.
    Vec2 LeftBehind();
    /// Node units per canvas unit.
    float Unit() const;
    void Build();

    Settings settings_;
    std::vector<Particle> flying_;
    bool emits_ = false;
    /// The time since the first particle could come out. It is negative during the delay.
    double time_ = 0, nextOne_ = 0, nextBurst_ = 0;
    /// The node's place, and how it moved in this frame, for those that come out on the way.
    Vec3 place_;
    Vec2 way_;
    float step_ = 0;
    Mesh mesh_;
};

void ReadValue(const Json& json, const ValueContext& context, Particles::Range& range);
inline std::span<float> Numbers(Particles::Range& range) { return {&range.from, 2}; }

} // namespace engine

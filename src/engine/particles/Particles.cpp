/*
 * Simulates effects of many small pictures and draws each effect as one mesh. Once a frame the
 * mover calls Advance on those that play, which ages their particles, drops the expired ones and
 * emits new ones. A particle keeps what it drew by chance at birth; Build derives its place, size,
 * turn and color from its age when the effect is painted. Begin enters an effect with the mover,
 * and it leaves through End or when it no longer plays.
 */
#include "engine/particles/Particles.h"

#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "engine/draw/Screen.h"
#include "engine/skeleton/Affine.h"
#include "engine/ui/Canvas.h"

namespace engine {

ENGINE_COMPONENT(Particles);

namespace {

/// Whatever a template says, an effect stays something that a phone can draw.
constexpr int kMostOfAll = 5000;

// Painted at the first use and then shared by all effects without a picture.
const std::shared_ptr<const Sprite>& SoftSpot() {
    static const std::shared_ptr<const Sprite> spot = [] {
        constexpr int kSide = 64;
        Pixels pixels(kSide, kSide);
        for (int y = 0; y < kSide; ++y)
            for (int x = 0; x < kSide; ++x) {
                const float middle = (kSide - 1) / 2.f;
                const float away = Vec2{static_cast<float>(x) - middle, static_cast<float>(y) - middle}.Length();
                // Falls from 1 in the middle to 0 at the edge; the corners would be negative. The
                // curve below is flat at both ends, so no rim shows: 0.5 gives 0.25 * 2 = 0.5.
                const float near = std::max(0.f, 1 - away / middle);
                pixels.Set(x, y, kWhite.WithAlpha(near * near * (3 - 2 * near)));
            }
        return std::make_shared<Sprite>(std::make_shared<Texture>(std::move(pixels)));
    }();
    return spot;
}

/// The value at a share of the whole way, with the values spread evenly over it.
template <class T>
T Along(const std::vector<T>& values, float share, T none) {
    if (values.empty()) return none;
    // With three values and a share of 0.75 the place is 1.5: halfway between the second and the
    // third. A share of 1 leaves no value after it and returns the last.
    const float place = std::clamp(share, 0.f, 1.f) * static_cast<float>(values.size() - 1);
    const auto before = static_cast<size_t>(place);
    if (before + 1 >= values.size()) return values.back();
    return Lerp(values[before], values[before + 1], place - static_cast<float>(before));
}

/// How far something gets in a time when the air slows it: by its own speed, and by a pull.
struct Reach {
    // Factors for the starting speed and for the pull. At time 1 they are 1 and 0.5 without drag,
    // and about 0.43 and 0.28 with a drag of 2. Then the first never exceeds 1 / drag.
    float own, pulled;
    Reach(float time, float drag) : own(time), pulled(time * time / 2) {
        // A drag near 0 would divide by almost nothing, so the plain formulas stay.
        if (drag < 0.001f) return;
        own = (1 - std::exp(-drag * time)) / drag;
        pulled = (time - own) / drag;
    }
};

} // namespace

/// Moves all that play. There is one source of chance for all, always with the same seed: pictures of the same frame
/// look the same.
class ParticleMover final : public System {
public:
    static ParticleMover& Get() { return Engine::Get().Part<ParticleMover>(); }
    ParticleMover() {
        Engine::Get().During(Phase::Meshes, [this] {
            const float seconds = Engine::Get().DeltaTime();
            std::erase_if(playing_, [&](const auto& entry) {
                const auto& particles = entry.second;
                // What was hidden or destroyed while it still woke has not heard of it.
                if (!particles || !particles->ActiveAndEnabled()) return true;
                // Advance must not call Begin or End, which change the map that is being walked
                // here.
                particles->Advance(seconds);
                return !particles->Playing();
            });
        });
    }
    void Add(Particles& particles) { playing_.emplace(particles.Id(), particles); }
    void Remove(Particles& particles) { playing_.erase(particles.Id()); }

    // Takes a number from chance_ even when both ends are equal. An added or moved call therefore
    // changes all the particles that follow.
    float Between(const Particles::Range& range) { return Lerp(range.from, range.to, chance_.Float()); }

private:
    // Sorted by id, so that the effects draw their chances in a fixed order.
    std::map<std::int64_t, Ref<Particles>> playing_;
    Random chance_{1};
};

// --- Playing --------------------------------------------------------------------------------------------------------

void Particles::Play() {
    for (const auto& particles : Owner().GetBelow<Particles>()) particles->Begin();
}

void Particles::Stop() {
    // Those in flight are left alone, unlike in Clear.
    for (const auto& particles : Owner().GetBelow<Particles>()) particles->emits_ = false;
}

void Particles::Clear() {
    for (const auto& particles : Owner().GetBelow<Particles>()) particles->End();
}

// Starts over: the End in front drops the particles of an earlier run.
void Particles::Begin() {
    End();
    if (!ActiveAndEnabled()) return;
    emits_ = true;
    // The delay is time below zero. With a delay of 2 the clock starts at -2, and nothing is due
    // before it passes 0.
    time_ = -std::max(0.f, settings_.delay);
    nextOne_ = nextBurst_ = 0;
    // Otherwise the first step would count the way from wherever the node was last.
    place_ = Owner().Position();
    // One long step fills the effect as if it had run for its longest life. With a life of up to 3
    // and a delay of 1 the clock goes from -1 to 3.
    if (settings_.warm) Advance(std::max(settings_.life.from, settings_.life.to) + settings_.delay);
    ParticleMover::Get().Add(*this);
}

void Particles::End() {
    emits_ = false;
    flying_.clear();
    ParticleMover::Get().Remove(*this);
}

void Particles::OnEnabled() {
    Renderable::OnEnabled();
    Begin();
}

void Particles::OnDisabled() {
    Renderable::OnDisabled();
    End();
}

// --- Flying ---------------------------------------------------------------------------------------------------------

void Particles::Advance(float seconds) {
    // The step and the way are kept for Add, which places new particles along them.
    step_ = seconds;
    way_ = LeftBehind();
    for (auto& particle : flying_) {
        particle.age += seconds;
        particle.at += way_;
    }
    // Done before anything is emitted, since the expired ones would take up room under the limit.
    std::erase_if(flying_, [](const Particle& particle) { return particle.age >= particle.life; });

    time_ += seconds;
    if (!emits_) return;
    // The length is also the interval between bursts, and Emit divides by it, so it must not be 0.
    const double length = std::max(0.01f, settings_.length);
    // Without a rate, the next moment moves along with the clock. A rate that is set later then
    // has nothing to catch up on.
    if (settings_.rate > 0)
        Emit(nextOne_, 1.0 / settings_.rate, 1);
    else
        nextOne_ = std::max(nextOne_, time_);
    // A burst opens each round: with a length of 2 at 0, 2, 4 and so on. Without a loop only the
    // one at 0 comes before the end.
    Emit(nextBurst_, length, settings_.burst);
    // Decided after emitting, so that the last step still brings what was due before the end.
    emits_ = settings_.loop || time_ < length;
}

// Emits what was due from `next` up to now, each with the age it has by now. At 10 a second, a
// first step of 0.25 gives ages of 0.25, 0.15 and 0.05, and `next` becomes 0.3. So the spacing
// doesn't depend on the frame rate.
void Particles::Emit(double& next, double interval, int count) {
    if (count <= 0) return;
    const double end = settings_.loop ? time_ : std::min<double>(time_, std::max(0.01f, settings_.length));
    const auto skipTo = [&](double time) {
        // Skips whole intervals only, which keeps the rhythm.
        if (next < time) next += std::ceil((time - next) / interval) * interval;
    };
    const int most = std::min(settings_.most, kMostOfAll);
    skipTo(time_ - std::max(settings_.life.from, settings_.life.to)); // those before are gone already
    for (; next < end && Count() < most; next += interval)
        for (int i = 0; i < count && Count() < most; ++i) Add(static_cast<float>(time_ - next));
    // What found no room is dropped, not made up for later.
    skipTo(end);
}

void Particles::Add(float age) {
    auto& mover = ParticleMover::Get();
    const auto& s = settings_;
    const float angle = s.direction + mover.Between({-s.spread, s.spread});
    const float speed = mover.Between(s.speed);
    const Vec2 half = s.area / 2;
    Particle particle{};
    // The area lies around the node. For a node that moved, a share of the way is added below:
    // born 0.15 ago in a step of 0.25, a particle gets 0.6 of it.
    particle.at = {mover.Between({-half.x, half.x}), mover.Between({-half.y, half.y})};
    // The node was still on its way when this one came out.
    if (step_ > 0) particle.at += way_ * std::min(1.f, age / step_);
    particle.speed = Affine::Of({}, angle, {1, 1}).Vector({speed, 0});
    particle.age = age;
    particle.life = mover.Between(s.life);
    particle.size = mover.Between(s.size);
    particle.turn = mover.Between(s.turn);
    particle.spin = mover.Between(s.spin);
    flying_.push_back(particle);
}

// Returns where the node's former position lies in its present coordinates. If it moved 3 units to
// the right, that is 3 to the left, and shifting the particles by it keeps them in place in the
// world. Only movement counts, not turning.
Vec2 Particles::LeftBehind() {
    // Updated even if the particles don't stay, so that switching this on later causes no leap.
    const Vec3 before = std::exchange(place_, Owner().Position());
    if (!settings_.stays || before == place_) return {};
    return Owner().PointFromWorld(before).XY() / Unit();
}

// --- Looks ----------------------------------------------------------------------------------------------------------

float Particles::Unit() const { return Canvas::Of(Owner()) ? 1 : 1 / kUnitsPerWorld; }

void Particles::Build() {
    mesh_.Clear();
    const auto& picture = settings_.picture ? *settings_.picture : *SoftSpot();
    // The longer side becomes 1, so the size of a particle is that of its longer side. A picture
    // of 200 by 100 gives halves of 0.5 and 0.25.
    const Vec2 half = picture.Size() / (2 * std::max(picture.Size().x, picture.Size().y));
    for (const auto& particle : flying_) {
        // A particle may be emitted with an age beyond the life it drew. It is left out here,
        // which also prevents a division by 0, and the next Advance removes it.
        if (particle.age >= particle.life) continue;
        const float share = particle.age / particle.life;
        const Reach reach(particle.age, settings_.drag);
        const float size = particle.size * Along(settings_.sizes, share, 1.f);
        // Worked out from the birth values each time, so no rounding errors add up over the
        // frames.
        const auto place = Affine::Of(particle.at + particle.speed * reach.own + settings_.pull * reach.pulled,
                                      particle.turn + particle.spin * particle.age, {size, size});
        auto corners = Rect{-half, half}.Corners();
        for (Vec2& corner : corners) corner = place.Point(corner);
        mesh_.AddQuad(corners, picture.UV(), Along(settings_.colors, share, kWhite));
    }
}

void Particles::Paint(Painter& painter) {
    if (flying_.empty()) return;
    Build();
    const auto& picture = settings_.picture ? settings_.picture : SoftSpot();
    // Particles are reckoned in units: they are scaled to the measure of the world first, and then
    // placed by the node.
    const Matrix toUnits = Matrix::Of(0, 0, 0, {}, Vec3{1, 1, 1} * Unit());
    painter.Draw(mesh_, Owner().ToWorld() * toUnits, picture->GetTexture(), GetMaterial());
}

// --- Values ---------------------------------------------------------------------------------------------------------

void ReadValue(const Json& json, const ValueContext& context, Particles::Range& range) {
    // A single number makes both ends equal. Anything else is read as a Vec2, with x as the lower
    // end and y as the upper.
    if (!json.is_number()) {
        Vec2 pair;
        ReadValue(json, context, pair);
        range = {pair.x, pair.y};
        return;
    }
    ReadValue(json, context, range.from);
    range.to = range.from;
}

void Particles::Describe(Fields& fields) {
    Renderable::Describe(fields);
    // Makes the reader and the writer of one setting from its member pointer. A running effect
    // picks up most changes at its next step or painting; delay alone matters only in Begin, as
    // does warm.
    const auto add = [&](const char* name, auto Settings::* member) {
        fields.Add<Particles>(
            name, [member](const Particles& self) { return self.settings_.*member; },
            [member](Particles& self, auto value) { self.settings_.*member = std::move(value); });
    };
    add("picture", &Settings::picture);
    add("delay", &Settings::delay);
    add("length", &Settings::length);
    add("loop", &Settings::loop);
    add("warm", &Settings::warm);
    add("rate", &Settings::rate);
    add("burst", &Settings::burst);
    add("most", &Settings::most);
    add("life", &Settings::life);
    add("area", &Settings::area);
    add("speed", &Settings::speed);
    add("direction", &Settings::direction);
    add("spread", &Settings::spread);
    add("pull", &Settings::pull);
    add("drag", &Settings::drag);
    add("stays", &Settings::stays);
    add("size", &Settings::size);
    add("sizes", &Settings::sizes);
    add("turn", &Settings::turn);
    add("spin", &Settings::spin);
    add("colors", &Settings::colors);
}

} // namespace engine

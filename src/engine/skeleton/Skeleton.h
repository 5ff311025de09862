#pragma once
#include <deque>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/draw/Renderable.h"
#include "engine/motion/PoseTarget.h"
#include "engine/skeleton/SkeletonEntry.h"
#include "engine/skeleton/SkeletonPose.h"

namespace engine {

/// A figure that moves. This is what SkeletonGraphic, on canvases, and SkeletonAnimation, in scenes, have in common;
/// `node->Get<Skeleton>()` finds either.
///
/// It moves in the Skeletons phase: first all figures take their pose, then events and completions are told. What is
/// asked of it is always up to date, also right after Play. Without data every call is harmless.
class Skeleton : public PoseTarget {
public:
    virtual ~Skeleton() = default;

    // --- Looks ------------------------------------------------------------------------------------------------------
    const std::shared_ptr<const SkeletonData>& Data() const { return data_; }
    /// Shows other data, or none, and begins afresh.
    void SetData(std::shared_ptr<const SkeletonData> data);
    /// Ends all that plays, and plays the animation that the template names, if there is one. The skin stays.
    void Restart();

    const std::string& Skin() const { return skinName_; }
    /// "" or "default" are the figure's own looks. One that the data lack changes nothing, but is put on with the next
    /// data that have it.
    void SetSkin(std::string_view name);
    /// Looks the other way.
    bool Flipped() const { return flipped_; }
    void SetFlipped(bool flipped);

    // --- Playing ----------------------------------------------------------------------------------------------------
    /// Puts an animation in the place of all that its track plays and holds ready. At its end the last pose stays. A
    /// higher track lies over the lower ones.
    SkeletonEntry Play(std::string_view animation, bool loop = false, int track = 0);
    /// Plays it when the one before has come to its end, or to the end of its round.
    SkeletonEntry Queue(std::string_view animation, bool loop = false, int track = 0);
    /// Returns an absent reference when the track is empty.
    SkeletonEntry Current(int track = 0) const;
    /// Brings what the track plays to its end in this call, completion included.
    void Complete(int track = 0);
    /// Empties the tracks; the figure stands at rest.
    void Clear();

    float TimeScale() const { return timeScale_; }
    void SetTimeScale(float scale) { timeScale_ = std::max(0.f, Finite(scale)); }
    /// Moves on by hand, also while disabled.
    void Update(float seconds);
    void PoseAt(std::string_view animation, float time) override;

    /// The events of all entries, told after their own.
    Signal<const std::string&> passedEvent;

    // --- Asking -----------------------------------------------------------------------------------------------------
    bool HasAnimation(std::string_view name) const override { return data_ && data_->FindAnimation(name); }
    bool HasBone(std::string_view name) const { return data_ && data_->FindBone(name) >= 0; }
    bool HasSlot(std::string_view name) const { return data_ && data_->FindSlot(name) >= 0; }
    /// Returns the length of an animation in seconds, or 0 when it is missing.
    float Length(std::string_view animation) const;

    /// Leads from the units of a bone to those of the node. Returns none when the bone is missing.
    std::optional<Affine> Bone(std::string_view name) const;
    /// Returns where a finger hits a slot: a polygon in units of the node. It is empty when there is nothing to hit.
    std::vector<Vec2> Box(std::string_view slot) const;

    /// The component that it is.
    virtual Component& Self() = 0;

    // --- For the engine ---------------------------------------------------------------------------------------------
    /// The textures of a mesh, each for so many quads. One, unless the pictures are not packed.
    using Textures = std::vector<std::pair<std::shared_ptr<const Texture>, int>>;
    /// Fills the mesh with the pieces in the order of drawing.
    void Build(Mesh& mesh, Textures& textures, Color tint = kWhite) const;
    static void Draw(Painter& painter, const Mesh& mesh, const Textures& textures, const Matrix& toWorld,
                     const std::shared_ptr<const Material>& material, Color tint = kWhite);

    void Advance(float seconds);
    /// Calls the handlers of what the last Advance passed.
    void Tell();
    bool HasNews() const { return !news_.empty(); }

protected:
    Skeleton() = default;
    /// It looks different from now on.
    virtual void Changed() {}
    /// Units of the node per pixel.
    virtual float Unit() const { return 1; }

    /// What templates may set besides: skin, animation (played from the start), loop, flipped, timeScale, data.
    template <class C>
    static void DescribeSkeleton(Fields& fields) {
        fields.Add<C>("skin", &C::Skin, &C::SetSkin)
            .template Add<C>(
                "animation", [](const C& self) { return self.firstAnimation_; },
                [](C& self, std::string name) { self.firstAnimation_ = std::move(name); })
            .template Add<C>(
                "loop", [](const C& self) { return self.firstLoops_; },
                [](C& self, bool loop) { self.firstLoops_ = loop; })
            .template Add<C>("flipped", &C::Flipped, &C::SetFlipped)
            .template Add<C>("timeScale", &C::TimeScale, &C::SetTimeScale)
            .template Add<C>("data", &C::Data, &C::SetData);
    }

private:
    using Entry = std::shared_ptr<SkeletonEntry::State>;
    struct Track {
        Entry now;
        std::deque<Entry> next;
    };
    struct News {
        Entry entry;
        /// The name of the event. Null stands for the completion.
        const std::string* event;
        size_t track;
    };

    Entry Make(std::string_view animation, bool loop) const;
    size_t TrackIndex(int track);
    void Begin(Track& track, Entry entry);
    /// Puts an entry in the place of the current one. What waits behind that is taken away, and so is what its
    /// listeners have still to be told.
    void Replace(size_t track, Entry entry);
    void Advance(size_t track, float seconds);
    void Moved();
    const SkeletonPose& Pose() const;
    Affine Root() const;
    const SkeletonData::Piece& PieceOf(size_t slot) const;

    std::shared_ptr<const SkeletonData> data_;
    std::string skinName_, firstAnimation_;
    bool firstLoops_ = true, flipped_ = false;
    const SkeletonData::Skin* skin_ = nullptr;
    float timeScale_ = 1;
    std::vector<Track> tracks_;
    std::deque<News> news_;
    /// The pose in which the newest animation found the figure.
    SkeletonPose left_;
    float leaving_ = 0, leavingLength_ = 0;
    mutable SkeletonPose pose_;
    mutable bool posed_ = false;
};

} // namespace engine

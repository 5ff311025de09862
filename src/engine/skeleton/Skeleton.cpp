/*
 * Plays animations on up to 16 tracks and turns their times into a pose, from which bones, boxes
 * and the mesh are read. Advance moves the time and notes events and endings in news_; Tell calls
 * the handlers afterwards, and Update does both in that order. Changes of time or entry call
 * Moved, which marks the pose as outdated, and Pose works it out on the next reading. A track has
 * one current entry and a queue, and entries change through Begin, which also starts a blend.
 */
#include "engine/skeleton/Skeleton.h"

#include "engine/base/Log.h"

namespace engine {
namespace {

/// The most rounds of a loop that one frame plays. The rest of a longer frame is dropped.
constexpr int kMostRounds = 1000;

/// Around the pivot, in the order of Rect::Corners.
std::array<Vec2, 4> Corners(const Sprite& picture) {
    // A pivot of (0.5, 0) and a size of 100 by 40 give min (-50, 0) and max (50, 40).
    const Vec2 size = picture.Size(), min = -(picture.Pivot() * size);
    return Rect{min, min + size}.Corners();
}

} // namespace

void Skeleton::SetData(std::shared_ptr<const SkeletonData> data) {
    data_ = std::move(data);
    skin_ = data_ ? data_->FindSkin(skinName_) : nullptr;
    Restart();
}

void Skeleton::Restart() {
    // Clearing first means that the animation starts without a blend. After SetData it also keeps
    // Begin from taking a pose that mixes old animations with new data.
    Clear();
    if (data_ && !firstAnimation_.empty()) Play(firstAnimation_, firstLoops_);
}

void Skeleton::SetSkin(std::string_view name) {
    // The name is kept even if the skin is not found: the old skin stays in use, and SetData tries
    // the name again with the next data.
    skinName_ = name;
    const auto* skin = data_ ? data_->FindSkin(name) : nullptr;
    if (data_ && !skin && !name.empty() && name != "default")
        return log::Warning("skeleton {} has no skin {}", data_->Name(), name);
    skin_ = skin;
    Changed();
}

void Skeleton::SetFlipped(bool flipped) {
    if (flipped_ == flipped) return;
    flipped_ = flipped;
    Changed();
}

// --- Playing --------------------------------------------------------------------------------------------------------

Skeleton::Entry Skeleton::Make(std::string_view animation, bool loop) const {
    if (!data_) return nullptr;
    const auto* found = data_->FindAnimation(animation);
    if (!found) {
        log::Warning("skeleton {} has no animation {}", data_->Name(), animation);
        return nullptr;
    }
    auto entry = std::make_shared<SkeletonEntry::State>();
    entry->data = data_;
    entry->animation = found;
    entry->loop = loop;
    entry->onTrack = true;
    return entry;
}

SkeletonEntry Skeleton::Play(std::string_view animation, bool loop, int track) {
    auto entry = Make(animation, loop);
    if (!entry) return {};
    Replace(TrackIndex(track), entry);
    return SkeletonEntry(std::move(entry));
}

// Starts at once when the track is empty, held by PoseAt, or over with nobody waiting. Otherwise
// the entry waits, and a looping one before it ends with its current round.
SkeletonEntry Skeleton::Queue(std::string_view animation, bool loop, int track) {
    auto entry = Make(animation, loop);
    if (!entry) return {};
    auto& place = tracks_[TrackIndex(track)];
    if (!place.now || place.now->held || (place.now->over && place.next.empty()))
        Begin(place, entry);
    else
        place.next.push_back(entry);
    return SkeletonEntry(std::move(entry));
}

SkeletonEntry Skeleton::Current(int track) const {
    // A negative track turns into a huge index and so gives an empty entry, while TrackIndex cuts
    // it to 0.
    const auto index = static_cast<size_t>(track);
    return index < tracks_.size() && tracks_[index].now ? SkeletonEntry(tracks_[index].now) : SkeletonEntry();
}

size_t Skeleton::TrackIndex(int track) {
    const auto index = static_cast<size_t>(std::clamp(track, 0, 15));
    if (index >= tracks_.size()) tracks_.resize(index + 1);
    return index;
}

void Skeleton::Begin(Track& track, Entry entry) {
    if (track.now && entry && entry->animation->blend > 0) {
        // Must run before the entry is exchanged, since Pose reads the current one. The copy
        // includes a blend still under way, so a second change goes on from the mixed look without
        // a jump.
        left_ = Pose();
        leaving_ = 0;
        leavingLength_ = entry->animation->blend;
    }
    if (track.now) track.now->onTrack = false;
    track.now = std::move(entry);
    Moved();
}

void Skeleton::Replace(size_t index, Entry entry) {
    auto& track = tracks_[index];
    // News of the replaced entry that was not told yet is dropped, so its handlers stay silent
    // after a Play. Other tracks keep theirs.
    std::erase_if(news_, [index](const News& news) { return news.track == index; });
    for (const auto& waiting : track.next) waiting->onTrack = false;
    track.next.clear();
    Begin(track, std::move(entry));
}

// Jumps to the end, also out of a loop. Events not told yet are skipped, and completed is called
// here, not by Tell. Waiting entries stay in the queue and start with the next Advance.
void Skeleton::Complete(int track) {
    const auto entry = Current(track).state_;
    if (!entry->onTrack || entry->over) return;
    std::erase_if(news_, [&](const News& news) { return news.entry == entry; });
    entry->time = entry->animation->length;
    entry->over = true;
    Moved();
    entry->completed();
}

void Skeleton::Clear() {
    for (size_t i = 0; i < tracks_.size(); ++i) Replace(i, nullptr);
    leavingLength_ = 0;
    Moved();
}

void Skeleton::PoseAt(std::string_view animation, float time) {
    auto now = Current().state_;
    // Repeated calls for the same animation only move the time of the held entry; a new entry each
    // time would restart the blend.
    if (!now->held || now->animation->name != animation) {
        now = Make(animation, false);
        if (!now) return;
        now->held = true;
        Replace(TrackIndex(0), now);
    }
    now->time = std::clamp(Finite(time), 0.f, now->animation->length);
    Moved();
}

// --- Time -----------------------------------------------------------------------------------------------------------

void Skeleton::Update(float seconds) {
    Advance(seconds);
    Tell();
}

void Skeleton::Advance(float seconds) {
    seconds = std::max(0.f, Finite(seconds * timeScale_));
    if (leavingLength_ > 0) {
        leaving_ += seconds;
        if (leaving_ >= leavingLength_) leavingLength_ = 0;
        Moved();
    }
    for (size_t i = 0; i < tracks_.size(); ++i) Advance(i, seconds);
}

// Time left over at the end of a round flows into the next one or into the waiting entry. With
// length 1, time 0.9 and a step of 0.3, the round ends after 0.1 and a loop goes on to 0.2.
void Skeleton::Advance(size_t index, float seconds) {
    auto& track = tracks_[index];
    for (int rounds = 0; track.now && !track.now->held;) {
        const Entry now = track.now;
        if (!now->over) {
            const float length = now->animation->length, left = length - now->time;
            now->time = std::min(now->time + seconds, length);
            if (seconds > 0) Moved();
            for (const auto& events = now->animation->events;
                 now->eventsPassed < events.size() && events[now->eventsPassed].time <= now->time; ++now->eventsPassed)
                news_.push_back({now, &events[now->eventsPassed].name, index});
            if (now->time < length) return;

            news_.push_back({now, nullptr, index});
            seconds = std::max(0.f, seconds - left);
            if (now->loop && track.next.empty()) {
                now->time = 0;
                now->eventsPassed = 0;
                // A loop without length would never use up the step, so it ends after one round
                // per call.
                if (length <= 0 || ++rounds == kMostRounds) return;
                continue;
            }
            now->over = true;
        }
        if (track.next.empty()) return;
        const Entry next = track.next.front();
        track.next.pop_front();
        Begin(track, next);
    }
}

void Skeleton::Tell() {
    // One by one, since a handler may change the rest, by Play for one.
    while (!news_.empty()) {
        // Copied and removed before the call, because a handler may erase from news_ through
        // Replace.
        const News news = news_.front();
        news_.pop_front();
        if (!news.event) {
            news.entry->completed();
            continue;
        }
        news.entry->events(*news.event);
        passedEvent(*news.event);
    }
}

// --- Pose -----------------------------------------------------------------------------------------------------------

void Skeleton::Moved() {
    posed_ = false;
    Changed();
}

// Needs data_, which callers check first. Later tracks are laid over earlier ones. The blend share
// is smoothed: a quarter of the way gives 0.0625 * 2.5, about 0.16.
const SkeletonPose& Skeleton::Pose() const {
    if (posed_) return pose_;
    posed_ = true;
    pose_.Rest(*data_);
    for (const auto& track : tracks_)
        if (track.now) pose_.Lay(*track.now->animation, track.now->time);
    if (leavingLength_ > 0) {
        const float share = leaving_ / leavingLength_;
        pose_.Leave(left_, share * share * (3 - 2 * share));
    }
    pose_.Settle(*data_);
    return pose_;
}

Affine Skeleton::Root() const {
    const float unit = Unit();
    return {{flipped_ ? -unit : unit, 0}, {0, unit}, {}};
}

const SkeletonData::Piece& Skeleton::PieceOf(size_t slot) const {
    return skin_ ? skin_->pieces[slot] : data_->slots[slot].piece;
}

float Skeleton::Length(std::string_view animation) const {
    const auto* found = data_ ? data_->FindAnimation(animation) : nullptr;
    return found ? found->length : 0;
}

std::optional<Affine> Skeleton::Bone(std::string_view name) const {
    const int index = data_ ? data_->FindBone(name) : -1;
    if (index < 0) return {};
    auto bone = Root() * Pose().Bones()[static_cast<size_t>(index)];
    bone.x = bone.x / Unit(), bone.y = bone.y / Unit(); // a scale has no unit
    return bone;
}

// Without a box of its own the slot takes the corners of its piece's picture; one set by the pose
// does not count. Empty when there is neither.
std::vector<Vec2> Skeleton::Box(std::string_view name) const {
    const int found = data_ ? data_->FindSlot(name) : -1;
    if (found < 0) return {};
    const auto index = static_cast<size_t>(found);
    const auto& slot = data_->slots[index];
    const Affine bone = Root() * Pose().Bones()[static_cast<size_t>(slot.bone)];
    std::vector<Vec2> box = slot.box;
    if (box.empty())
        if (const auto& piece = PieceOf(index); piece.picture)
            for (const Vec2 corner : Corners(*piece.picture)) box.push_back(piece.place.Point(corner));
    for (Vec2& point : box) point = bone.Point(point);
    return box;
}

void Skeleton::Build(Mesh& mesh, Textures& textures, Color tint) const {
    mesh.Clear();
    textures.clear();
    if (!data_) return;
    const auto& pose = Pose();
    const Affine root = Root();
    for (size_t i = 0; i < data_->slots.size(); ++i) {
        const auto& piece = PieceOf(i);
        const auto& slot = pose.Slots()[i];
        // A picture in the pose goes before that of the piece, and an empty one there hides the
        // slot.
        const auto& picture = slot.picture ? *slot.picture : piece.picture;
        const Color color = tint * piece.color * slot.color;
        if (!picture || color.a <= 0) continue;

        const Affine place = root * pose.Bones()[static_cast<size_t>(data_->slots[i].bone)] * piece.place;
        auto corners = Corners(*picture);
        for (Vec2& corner : corners) corner = place.Point(corner);
        mesh.AddQuad(corners, picture->UV(), color);
        // Only neighbours share a run, which keeps the drawing order: textures A, A, B, A give
        // counts 2, 1, 1, and Draw cuts the mesh at quads 0, 2 and 3.
        if (textures.empty() || textures.back().first != picture->GetTexture())
            textures.emplace_back(picture->GetTexture(), 0);
        ++textures.back().second;
    }
}

void Skeleton::Draw(Painter& painter, const Mesh& mesh, const Textures& textures, const Matrix& toWorld,
                    const std::shared_ptr<const Material>& material, Color tint) {
    if (textures.size() == 1) return painter.Draw(mesh, toWorld, textures[0].first, material, tint);
    int first = 0;
    for (const auto& [texture, count] : textures) {
        Mesh part;
        part.AddQuads(mesh, first, count);
        painter.Draw(part, toWorld, texture, material, tint);
        first += count;
    }
}

} // namespace engine

#pragma once
#include <string_view>

#include "activities/model/TrialManager.h"

namespace game {

/// Holds all that differs between the screens of the two trials.
class TrialKind {
public:
    /// Returns null for an activity type that is no trial.
    static const TrialKind* Of(pb::ActivityType type);

    struct Names {
        /// The class of its page, which is also the key of its title.
        std::string_view page;
        /// The toast for a tap on its marker while that is locked.
        std::string_view lockedKey;
        pb::DungeonType dungeon;
        pb::ModelType feature;
    };
    const Names names;

    virtual TrialManager& Manager() const = 0;

    /// Returns the trial that the marker on this area of the map stands for, or null when the area has no marker.
    virtual const TrialColumns* MarkerOn(int areaId, int activityId) const = 0;
    /// Returns the area that has the marker, or 0 when all areas have it.
    virtual int AreaOf(const TrialColumns& marker) const = 0;
    /// Returns the mission of the map from which a road leads to the marker, or 0.
    virtual int RoadFrom(const TrialColumns& marker) const = 0;
    /// Tells whether the marker leads to the page now.
    virtual bool IsOpen(const TrialColumns& marker) const = 0;

    virtual bool MayPlay(const TrialColumns& trial) const = 0;
    /// Tells whether its row in the list has its normal colours.
    virtual bool IsLit(const TrialColumns& trial) const = 0;
    /// Returns the element to which the team page limits the cards.
    virtual pb::AtkElement TeamElement(const TrialColumns& trial) const = 0;
    virtual void SendEnterFight(int groupId, int missionId, int index, int position) const = 0;

protected:
    explicit TrialKind(Names kindNames) : names(kindNames) {}
    ~TrialKind() = default;
};

} // namespace game

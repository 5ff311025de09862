/*
 * Keeps the models that are in use and clears them together. Clear empties the registry in rounds,
 * puts back the models that kept their object, and then calls Init on those.
 */
#include "framework/base/DataModel.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "framework/base/Singleton.h"

namespace game::DataModelManager {
namespace {

using Models = std::vector<std::shared_ptr<IDataModel>>;

/// Models whose Clear brings each other back would go on for ever.
constexpr int kMostRounds = 8;

struct Registry {
    Models models;
};

Models& Registered() { return Singleton<Registry>::Instance().models; }

std::string ClassOf(const IDataModel& model) { return PlainName(typeid(model)); }

/// Tells whether the model kept its object.
bool ClearOne(IDataModel& model) {
    // A model that has already let go is skipped. One that throws is forgotten here, since its own
    // Clear may not have got that far.
    if (model.IsInstance() && !Fenced("Clear of " + ClassOf(model), [&] { model.Clear(); })) model.Forget();
    return model.IsInstance();
}

} // namespace

void AddModel(std::shared_ptr<IDataModel> dataModel) { Registered().push_back(std::move(dataModel)); }

void Clear() {
    Models kept;
    // Each round takes the whole list, so models made during a Clear land in a fresh one and wait
    // for the next round.
    for (int round = 0; round < kMostRounds; ++round)
        for (const auto& model : std::exchange(Registered(), {}))
            if (ClearOne(*model)) kept.push_back(model);

    // Installs a copy of kept, so that an Init that makes further models doesn't change the list
    // walked below.
    for (const auto& model : std::exchange(Registered(), kept))
        log::Error("{} comes back whenever the models are cleared", ClassOf(*model));
    for (const auto& model : kept) Fenced("Init of " + ClassOf(*model), [&] { model->Init(); });
}

} // namespace game::DataModelManager

#pragma once
#include <memory>

#include "framework/Namespace.h"

namespace game {

/// What is known of the player in one feature. Thrown away when the player leaves.
class IDataModel : public std::enable_shared_from_this<IDataModel> {
public:
    virtual ~IDataModel() = default;

    /// Called when the model was made, and again after each Clear that kept it.
    virtual void Init() {}
    /// Lets go of the model, so that the next access makes a new one. An override that doesn't call this keeps the
    /// object and empties it by itself.
    virtual void Clear() { Forget(); }

    /// Whether this is the object that its class hands out.
    virtual bool IsInstance() const = 0;
    virtual void Forget() = 0;
};

/// All models that are there, in the order of their first use.
namespace DataModelManager {

void AddModel(std::shared_ptr<IDataModel> dataModel);
/// Clears all models, also those that are made meanwhile. One that throws is logged and thrown away all the same.
void Clear();

} // namespace DataModelManager

/// The base of the managers of the features: `class MailManager final : public DataModel<MailManager>`. For the main
/// thread only.
template <class T>
class DataModel : public IDataModel {
public:
    static T& Instance() {
        if (const auto known = instance_.lock()) return static_cast<T&>(*known);
        // Held as the interface: a shared_ptr<T> would be compiled anew in each source that uses the model.
        const std::shared_ptr<IDataModel> made(static_cast<IDataModel*>(new T()));
        instance_ = made;
        DataModelManager::AddModel(made);
        made->Init();
        return static_cast<T&>(*made);
    }

private:
    bool IsInstance() const final { return instance_.lock().get() == this; }
    void Forget() final {
        if (IsInstance()) instance_.reset();
    }

    /// The registry owns it, so a model outlives its own Clear.
    static inline std::weak_ptr<IDataModel> instance_;
};

} // namespace game

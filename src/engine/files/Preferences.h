#pragma once
#include <map>
#include <string>
#include <variant>

#include "engine/Engine.h"

namespace engine {

/// Small values that outlive the run, by name: settings, the last choice of the player. A value reads back at once;
/// Save brings all of them to disk at the end of the frame. Nothing in here is secret: the file is plain text.
class Preferences : public System {
public:
    static Preferences& Get() { return Engine::Get().Part<Preferences>(); }
    Preferences();
    ~Preferences() override;

    /// The default also answers when the value is of another kind.
    int GetInt(const std::string& key, int otherwise = 0) const;
    float GetFloat(const std::string& key, float otherwise = 0) const;
    std::string GetText(const std::string& key, std::string otherwise = {}) const;
    void SetInt(const std::string& key, int value);
    void SetFloat(const std::string& key, float value);
    void SetText(const std::string& key, std::string value);

    bool Has(const std::string& key) const { return values_.contains(key); }
    void Delete(const std::string& key);
    void DeleteAll();

    void Save();

private:
    using Value = std::variant<int, float, std::string>;
    void Set(const std::string& key, Value value);
    void Write();

    std::map<std::string, Value> values_;
    bool changed_ = false, saving_ = false;
};

} // namespace engine

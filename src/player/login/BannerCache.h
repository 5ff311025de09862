#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"
#include "ui/kit/Scope.h"

/// The pictures of the notice board. Each is downloaded once and kept in the persistent folder "Notice", under the last
/// part of its address; when that is no plain file name, the picture is shown without being kept.
namespace game::BannerCache {

using Loaded = std::function<void(std::shared_ptr<Texture> picture)>;

/// Calls back inside the call for a kept picture, else later, unless the scope has ended by then. One that can't be had
/// is logged and never calls back.
void Load(const std::string& address, Scope& scope, Loaded loaded);
/// Deletes the pictures of all other addresses.
void KeepOnly(const std::vector<std::string>& addresses);

} // namespace game::BannerCache

#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "engine/files/Files.h"
#include "framework/Namespace.h"

/// Assertions, callbacks that may be empty, and files by their full paths.
namespace game::GeneralUtil {

/// Compares without regard to case. An empty text equals nothing, not even another one.
bool IsStringEqual(std::string_view a, std::string_view b);

/// Throws std::logic_error with the message unless the expression holds.
void Assert(bool expression, const std::string& message = {});
/// Does the same for anything that can be null, and returns it.
template <class T>
T Assert(T object, const std::string& message = "the object is null") {
    if constexpr (requires { static_cast<bool>(object), object == nullptr; })
        Assert(static_cast<bool>(object), message);
    else
        Assert(false, "the target type of assertion should not be a value type.");
    return object;
}

/// Calls it unless it is empty.
template <class Signature, class... Args>
void Invoke(const std::function<Signature>& func, bool /*once*/ = false, Args&&... args) {
    if (func) func(std::forward<Args>(args)...);
}
/// Calls what the variable holds. With `once` the variable is emptied before the call, which may lead here again.
template <class Signature, class... Args>
void Invoke(std::function<Signature>& func, bool once = false, Args&&... args) {
    if (once)
        Invoke(std::exchange(func, {}), once, std::forward<Args>(args)...);
    else
        Invoke(std::as_const(func), once, std::forward<Args>(args)...);
}

// --- Files. What fails throws ----------------------------------------------------------------------------------------

/// Both return the folder of the updated resources, with "/" at its end.
std::string AssetBundleRootName();
inline std::string StreamingAssetsPath() { return AssetBundleRootName(); }

inline bool IsFileExisted(const files::Path& file) { return files::Exists(file); }
inline void SaveBinary(const files::Path& file, std::string_view bytes) { files::Write(file, bytes); }
/// Writes one line, in the place of what was there or behind it. Makes the folder when it is missing.
void Write(const files::Path& file, std::string_view content, files::Writer::Start mode);
/// Returns the text of the file without its byte order mark.
std::string ReadText(const files::Path& file);

/// The files that lie directly in the folder, which may be missing.
void DeleteFiles(const files::Path& folder);
/// Deletes only the file whose full path is `file`, in any case.
void DeleteFiles(const files::Path& folder, std::string_view file);
/// Makes the folder and all above it. Does nothing for an empty path.
void CreateDirectory(const files::Path& folder);

// Blanks around the path are dropped.
std::string GetDirectoryFromFileName(std::string_view path);
std::string GetFileName(std::string_view path);
/// Returns what stands before the first ".".
std::string RemoveFileNameExtension(std::string_view name);

/// Does nothing; see ZipHelper.
inline void UnZip(const files::Path& /*zipFile*/, const files::Path& /*zipTarget*/) {}

} // namespace game::GeneralUtil

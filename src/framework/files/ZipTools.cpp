/*
 * Packs files and folders into zip archives, unpacks them, and offers both as background work.
 * Packing adds its entries to a ZipWriter and ends with Finish; unpacking whole trees goes through
 * ExtractAll, which checks where each name leads. ZipUtil wraps the Zip functions in a lambda for
 * RunOnWorker, a routine that waits frame by frame. Callbacks are not called by the worker but
 * posted to SchedulerManager, progress first and the final result last.
 */
#include "framework/files/ZipTools.h"

#include "engine/base/Log.h"
#include "engine/base/Worker.h"
#include "engine/files/Zip.h"
#include "framework/base/AppRoutine.h"
#include "framework/base/SchedulerManager.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// `all` must not be 0. The callers keep to that by asking only from inside a loop over the same
// list.
float Fraction(size_t done, size_t all) { return static_cast<float>(done) / static_cast<float>(all); }

void RequireFile(const files::Path& file, const std::string& complaint) {
    if (!files::Exists(file)) throw std::runtime_error(complaint);
}

/// What is left of the path behind the root, as the name of an entry.
std::string_view NameBelow(std::string_view root, std::string_view path) {
    // Root "/a/b" and path "/a/b/c.txt" give "/c.txt", and then "c.txt" without the slash. A path
    // outside the root loses just its leading slashes.
    if (path.starts_with(root)) path.remove_prefix(root.size());
    while (path.starts_with('/')) path.remove_prefix(1);
    return path;
}

void ExtractAll(const ZipReader& reader, const files::Path& folder, bool overWrite, const ZipProgress& progress = {}) {
    for (const auto& entry : reader.Entries()) {
        // Brought to its final form before the check: "/a/../b.txt" becomes "b.txt", while
        // "../b.txt" keeps its dots and is left for StaysInside to judge.
        const std::string name = files::Path(entry.name).relative_path().lexically_normal();
        if (files::StaysInside(name)) {
            if (entry.folder)
                fs::create_directories(folder / name);
            else if (overWrite || !files::Exists(folder / name))
                reader.Extract(entry, folder / name);
        }
        // Stands outside the check, so skipped entries count too and the share still reaches 1
        // with the last one.
        if (progress) progress(Fraction(entry.index + 1, reader.Entries().size()), entry.name);
    }
}

Routine RunOnWorker(Action work, Action done, ZipUtil::Failed failed) {
    SchedulerManager::Instance(); // made before the work posts, so that all comes in its order
    // The thread refers to `work` by reference. That holds because the parameter lives in the
    // routine's frame, which outlasts the worker.
    Worker worker([&work](Worker&) { work(); });
    while (!worker.Done()) co_await NextFrame();
    try {
        // Brings up what the work threw, so `done` is posted only after a success. By now the work
        // has posted its progress, which therefore comes before the last call.
        worker.Finish();
        if (done) SchedulerManager::PostTask(done);
    } catch (...) {
        log::Exception("zip", std::current_exception());
        if (failed) SchedulerManager::PostTask(std::bind(failed, log::MessageOf(std::current_exception())));
    }
}

} // namespace

void ZipHelper::ZipFile(const files::Path& file, std::string_view nameInZip, const files::Path& archive, int level) {
    RequireFile(file, "file not exist: " + file.string());
    ZipWriter writer(archive, level);
    writer.AddFile(nameInZip, file);
    writer.Finish();
}

void ZipHelper::ZipFile(const files::Path& file, const files::Path& archive) {
    ZipFile(file, file.filename().native(), archive, 5);
}

void ZipHelper::ZipFileDirectory(const files::Path& folder, const files::Path& archive) {
    auto paths = Zip::GetFileList(folder);
    std::erase_if(paths, [](const std::string& path) {
        // Paths with "/" at the end are empty folders. They must go, since ZipFiles adds each path
        // as a file.
        return path.ends_with('/') || path.find(".meta") != path.npos || path.find(".zip") != path.npos;
    });
    Zip::ZipFiles(paths, folder.native(), archive, 6);
}

void ZipHelper::UnZip(const files::Path& archive, const files::Path& folder, const std::string& password,
                      bool overWrite) {
    ExtractAll(ZipReader(archive, password), folder, overWrite);
}

void ZipHelper::UnZipBytes(std::string archive, const files::Path& folder, const std::string& password,
                           bool overWrite) {
    ExtractAll(ZipReader::FromBytes(std::move(archive), password), folder, overWrite);
}

std::vector<std::string> Zip::GetFileList(const files::Path& folder) {
    std::vector<std::string> paths, folders;
    for (const auto& entry : fs::directory_iterator(folder))
        (entry.is_directory() ? folders : paths).push_back(entry.path());
    // Only a folder with neither files nor folders in it is listed itself. The slash is the mark
    // by which ZipDerctory tells it from a file.
    if (paths.empty() && folders.empty()) paths.push_back(folder / "");
    for (const auto& below : folders) std::ranges::move(GetFileList(below), std::back_inserter(paths));
    return paths;
}

void Zip::ZipFile(const files::Path& file, const files::Path& archive, int level) {
    RequireFile(file, fmt::format("The specified file {} could not be found.", file.string()));
    ZipHelper::ZipFile(file, file.filename().native(), archive, level);
}

void Zip::ZipDerctory(const files::Path& folder, const files::Path& archive, const ZipProgress& progress,
                      std::string_view filter, int level) {
    // Listed before the writer starts, so that what it creates inside the folder isn't packed
    // along.
    const auto paths = GetFileList(folder);
    // The first parent_path only takes off the slash, the second goes up: "/a/b" gives "/a", and
    // so "/a/b/c.txt" is packed as "b/c.txt".
    const std::string above = (folder / "").parent_path().parent_path();
    ZipWriter writer(archive, level);
    for (size_t i = 0; i < paths.size(); ++i) {
        const auto& path = paths[i];
        const std::string extension = files::Path(path).extension();
        // An empty extension would be found in whatever filter there is, so without the first test
        // files without extension and empty folders would be dropped. The search is for a piece of
        // text: ".tx" also matches the filter ".txt".
        if (!extension.empty() && filter.find(extension) != filter.npos) continue;
        if (path.ends_with('/'))
            writer.AddFolder(NameBelow(above, path));
        else
            writer.AddFile(NameBelow(above, path), path);
        // Counts the paths before this one: of 4 paths the last tells 0.75. Filtered paths tell
        // nothing.
        if (progress) progress(Fraction(i, paths.size()), path);
    }
    writer.Finish();
}

void Zip::ZipFiles(const std::vector<std::string>& paths, std::string_view sourceRoot, const files::Path& archive,
                   int level) {
    ZipWriter writer(archive, level);
    for (const auto& path : paths) writer.AddFile(NameBelow(sourceRoot, path), path);
    writer.Finish();
}

// The prefix is plain text, so a folder needs its slash: "out/" gives "out/c.txt", but "out" gives
// "outc.txt". Entries of the same name in different folders lead to the same path.
void Zip::UnZipFile(const files::Path& archive, const std::string& prefix) {
    const ZipReader reader(archive);
    for (const auto& entry : reader.Entries())
        if (const std::string name = files::Path(entry.name).filename(); files::IsPlainName(name))
            reader.Extract(entry, prefix + name);
}

void Zip::UnZipDirectory(const files::Path& archive, const files::Path& folder, const ZipProgress& progress) {
    ExtractAll(ZipReader(archive), folder, true, progress);
}

void Zip::UnZipDirectory(std::istream& archive, const files::Path& folder, const ZipProgress& progress) {
    // Reads the stream to its end first, because a zip archive keeps its directory behind the
    // entries.
    ExtractAll(ZipReader::FromBytes({std::istreambuf_iterator(archive), {}}), folder, true, progress);
}

void ZipUtil::StartZip(files::Path source, files::Path target, Action callBack, Failed failed) {
    // Owns its paths, since it runs after StartZip has returned. What the source is gets decided
    // on the worker, at that time.
    const auto work = [source = std::move(source), target = std::move(target)] {
        if (files::Exists(source)) Zip::ZipFile(source, target, 9);
        if (fs::is_directory(source)) Zip::ZipDerctory(source, target, {}, {}, 9);
    };
    StartAppRoutine(RunOnWorker(work, std::move(callBack), std::move(failed)));
}

void ZipUtil::StartUnZip(files::Path archive, std::string target, bool file, ZipProgress callBack, Failed failed) {
    // Shared, so that a callback which counts sees all its calls.
    const auto tell = [shared = std::make_shared<ZipProgress>(std::move(callBack))](float done, std::string name) {
        if (*shared) (*shared)(done, name);
    };
    const auto work = [archive = std::move(archive), target = std::move(target), file, tell] {
        if (file) return Zip::UnZipFile(archive, target);
        // Runs on the worker, so it only posts. The bind keeps a copy of the name for the later
        // frame.
        Zip::UnZipDirectory(archive, target, [&](float done, const std::string& name) {
            SchedulerManager::PostTask(std::bind(tell, done, name));
        });
    };
    StartAppRoutine(RunOnWorker(work, std::bind(tell, 1.f, ""), std::move(failed)));
}

} // namespace game

#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "framework/Namespace.h"

/// The list of all resource files of a version. The package has one, the device, and the resource host. It is a text
/// with tabs between its fields, and is stored with all bits inverted (see CustomFileStream):
///
///     2           1.0.7   true                                        rows, version, whether the package is unpacked
///     9E107D9D…   20480   config.bundle           9e107d9d….DA        hash, size, name, stored name
///     E4D909C2…   312     BehaviorTree/Monst.xml  BehaviorTree/Monst.xml
namespace game {

/// A row of a list.
struct AssetFileInfo {
    AssetFileInfo() = default;
    /// Throws when there are too few fields, the size is none, or the stored name would lead out of its folder.
    explicit AssetFileInfo(std::span<const std::string_view> fields);

    std::string MD5;
    std::int64_t Size = 0;
    /// The name by which the game asks for it.
    std::string OriginFile;
    /// The name under which it lies in the package, on the device and on the host.
    std::string md5File;

    const std::string& File() const { return md5File; }
    /// Whether both mean the same stored file. Name and size don't count.
    bool operator==(const AssetFileInfo& other) const { return md5File == other.md5File && MD5 == other.MD5; }
    bool Equals(const AssetFileInfo* other) const { return other && *this == *other; }
};

/// Reads and holds one list. A malformed list is refused as a whole, with an exception.
class FileListParser {
public:
    /// Takes the plain bytes. Without `load` only the first line is read.
    explicit FileListParser(std::string bytes, bool load = true);
    /// Reads the bytes as they are stored.
    static std::shared_ptr<FileListParser> FromStored(std::string bytes, bool load = true);
    FileListParser(const FileListParser&) = delete;
    FileListParser& operator=(const FileListParser&) = delete;

    /// Reads the rows, unless they were read or given up.
    void Load();
    /// Gives up the rows that were not read.
    void Release() { released_ = true; }

    /// How many rows the first line claims.
    int Total() const { return total_; }
    const std::string& Version() const { return version_; }
    bool UseExtract() const { return useExtract_; }
    /// The plain bytes that it was made of.
    const std::string& Buffer() const { return buffer_; }

    /// The rows in the order of the list.
    const std::vector<AssetFileInfo>& FileInfos() const { return rows_; }
    const AssetFileInfo* Find(std::string_view originFile) const;
    /// The size of all files of the list together.
    std::int64_t Size() const;
    /// Forgets rows. The first line and the buffer stay as they are.
    void Drop(const std::function<bool(const AssetFileInfo&)>& which);

    /// Whether this list has an equal row. For a name that it lacks, the backup is asked.
    bool Check(const AssetFileInfo& row, const FileListParser* backup) const;
    /// The rows of this list that the others don't have in that sense. Both may be missing.
    std::vector<AssetFileInfo> Check(const FileListParser* local, const FileListParser* backup,
                                     std::int64_t& totalSize) const;

    // The lines of a list, without their ends.
    static std::string MakeHeadInfo(int total, std::string_view version, bool useExtract);
    static std::string MakeMD5FileInfo(std::string_view md5, std::int64_t size, std::string_view md5File,
                                       std::string_view originFile);

    // A version is X.Y.Z, where X.Y is that of the package and Z counts the resources.
    static constexpr int VERSION_NUM = 3;
    static constexpr char VERSION_SPLIT = '.';
    /// A part that is missing, as a text and as a number.
    static constexpr std::string_view VERSION_N = "N";
    static constexpr int VERSION_N_NUM = -1;

    static std::string MakeVersion(int x, int y, int z);
    static std::string MakeVersionByStrs(std::span<const std::string> parts);
    static std::array<int, VERSION_NUM> ParseVersion(std::string_view version);
    static std::array<std::string, VERSION_NUM> ParseVersionStrs(std::string_view version);
    static std::string GetPackageVersion(std::string_view version);
    /// -1, 0 or 1, by the parts that both have: 1.2 equals 1.2.5.
    static int CompareVersion(std::string_view a, std::string_view b);
    /// Whether the remote version needs a newer package.
    static bool DiffPackageVersion(std::string_view local, std::string_view remote);
    /// Three numbers, none of them negative.
    static bool CheckVersionValid(std::string_view version);
    /// Returns false unless both versions are valid.
    static bool CheckVersionSmaller(std::string_view a, std::string_view b);

private:
    /// Returns false when a name is there twice.
    bool Index();

    std::string buffer_;
    size_t firstRow_ = 0;
    bool released_ = false;
    int total_ = 0;
    std::string version_;
    bool useExtract_ = false;
    std::vector<AssetFileInfo> rows_;
    /// Looks into the rows.
    std::unordered_map<std::string_view, const AssetFileInfo*> byOrigin_;
};

/// The names of the lists, and the list by which the game finds its bundles.
///
/// A package may carry the resources of the first minutes only. Then it has a second list of those, the newcomer list,
/// which says what is on the device until the first update is through.
namespace FileListUtil {

inline constexpr std::string_view FILE_LIST_PRE = "/Assets/";
inline constexpr std::string_view FILE_LIST = "filelist.DA";
inline constexpr std::string_view FILE_LIST_PATH = "/Assets/filelist.DA";
inline constexpr std::string_view FILE_LIST_BACKUP = "filelist.DABU";
inline constexpr std::string_view FILE_LIST_BACKUP_PATH = "/Assets/filelist.DABU";
inline constexpr std::string_view NC_FILE_LIST = "ncfilelist.DA";
inline constexpr std::string_view NC_FILE_LIST_PATH = "/Assets/ncfilelist.DA";
inline constexpr std::string_view NC_FILE_LIST_BACKUP = "ncfilelist.DABU";
inline constexpr std::string_view NC_FILE_LIST_BACKUP_PATH = "/Assets/ncfilelist.DABU";
/// The preference that holds the version of the package whose first update is through.
inline constexpr char NewComerTag_Version[] = "FileListUtil_NewComerTag_Version";

std::string_view GetFileList(bool newComer, bool backup);
std::string_view GetFileListPath(bool newComer, bool backup);

/// The list of the files that are in use. It is null until the update has published one.
std::shared_ptr<const FileListParser> LocalParser();
void SetLocalParser(std::shared_ptr<const FileListParser> list);
/// The stored name of a resource; its own name when it isn't listed.
std::string GetActualFilePath(std::string_view file);

bool UseNewComer();
/// The version of the packaged list that is in use.
const std::string& StreamVersion();
void InitNewComer(bool useNewComer, std::string streamVersion);

/// Whether the newcomer list of this version is still what is on the device.
bool CheckNeedCheckNewComerUpdate(const std::string& version);
/// Does the same, and NeedCheckNewComerUpdate returns that from then on.
bool SetNeedCheckNewComerUpdate(const std::string& version);
bool NeedCheckNewComerUpdate();
/// Notes that it no longer is, also for later runs.
void MarkNewComerVersion(const std::string& version);
constexpr bool IsNewComerUpdate() { return false; }

} // namespace FileListUtil
} // namespace game

template <>
struct std::hash<game::AssetFileInfo> {
    size_t operator()(const game::AssetFileInfo& row) const { return std::hash<std::string>()(row.MD5); }
};

/*
 * Parses, compares and formats the tab-separated resource lists, orders their versions, and keeps
 * the state by which resource names are turned into stored names. FromStored decodes the bytes for
 * the constructor, which reads the header, and Load turns the remaining lines into rows and
 * indexes them by name. The index points into the rows, so whatever changes the rows must call
 * Index afterwards. The functions of FileListUtil share one State, and InitNewComer has to fill it
 * before the newcomer checks.
 */
#include "startup/update/FileList.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

#include "engine/base/Numbers.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "framework/base/Singleton.h"
#include "framework/files/CustomFileStream.h"
#include "framework/util/StringUtil.h"

namespace game {
namespace {

/// Far more than any file has, and little enough for every sum to fit.
constexpr std::int64_t kLargestFile = std::int64_t{1} << 36;

[[noreturn]] void Refuse(std::string_view why) { throw std::invalid_argument(fmt::format("file list: {}", why)); }

/// Takes a line off the text, with its LF, CR or both, and gives its fields.
std::vector<std::string_view> TakeLine(std::string_view& rest) {
    // The fields are views into the caller's text and last only as long as that does. CR LF is
    // taken as one line end; an empty line between rows yields too few fields, and the whole list
    // is refused.
    const auto end = std::ranges::find_if(rest, [](char c) { return c == '\n' || c == '\r'; });
    const std::string_view line(rest.begin(), end);
    rest.remove_prefix(line.size());
    if (rest.starts_with('\r')) rest.remove_prefix(1);
    if (rest.starts_with('\n')) rest.remove_prefix(1);
    return Split(line, "\t");
}

// Text that is no number, such as "N", becomes -1.
int VersionPart(std::string_view text) { return ParseNumber<int>(text).value_or(FileListParser::VERSION_N_NUM); }

} // namespace

AssetFileInfo::AssetFileInfo(std::span<const std::string_view> fields) {
    if (fields.size() < 4) Refuse("a row has fewer than four fields");
    MD5 = fields[0];
    // An unreadable size becomes -1, so the range check below refuses it together with negative
    // and oversized ones.
    Size = ParseNumber<std::int64_t>(fields[1]).value_or(-1);
    OriginFile = fields[2];
    md5File = fields[3];
    if (Size < 0 || Size > kLargestFile) Refuse(fmt::format("{} has no size", OriginFile));
    if (!files::StaysInside(md5File)) Refuse(fmt::format("refused stored name \"{}\"", md5File));
}

FileListParser::FileListParser(std::string bytes, bool load) : buffer_(std::move(bytes)) {
    std::string_view rest = WithoutByteOrderMark(buffer_);
    const auto fields = TakeLine(rest);
    const auto total = ParseNumber<int>(fields[0]);
    if (!total || fields.size() < 3) Refuse("the first line is no header");
    total_ = *total;
    version_ = fields[1];
    useExtract_ = fields[2] == "true";
    // The rest is the tail of the buffer, so the difference is where the rows begin. For
    // "2\t1.0.7\ttrue\n" that is 13.
    firstRow_ = buffer_.size() - rest.size();
    if (load) Load();
}

std::shared_ptr<FileListParser> FileListParser::FromStored(std::string bytes, bool load) {
    return std::make_shared<FileListParser>(std::move(CustomFileStream::Decrypt(bytes)), load);
}

void FileListParser::Load() {
    if (released_) return;
    // The rows are collected apart, so a malformed one throws before rows_ has changed.
    std::vector<AssetFileInfo> rows;
    for (auto rest = std::string_view(buffer_).substr(firstRow_); !rest.empty();) rows.emplace_back(TakeLine(rest));
    rows_ = std::move(rows);
    // Runs only after the rows are in their final place, because the index keeps pointers to them.
    if (!Index()) {
        byOrigin_.clear();
        rows_.clear();
        Refuse("a name is there twice");
    }
    // Makes a second Load do nothing.
    Release();
}

// Keys and values both refer to rows_, so nothing may move the rows without a new index. A
// repeated name isn't added again, which leaves the map smaller than the rows.
bool FileListParser::Index() {
    byOrigin_.clear();
    byOrigin_.reserve(rows_.size());
    for (const auto& row : rows_) byOrigin_.emplace(row.OriginFile, &row);
    return byOrigin_.size() == rows_.size();
}

const AssetFileInfo* FileListParser::Find(std::string_view originFile) const {
    const auto found = byOrigin_.find(originFile);
    return found == byOrigin_.end() ? nullptr : found->second;
}

std::int64_t FileListParser::Size() const {
    std::int64_t sum = 0;
    for (const auto& row : rows_) sum += row.Size;
    return sum;
}

void FileListParser::Drop(const std::function<bool(const AssetFileInfo&)>& which) {
    // Erasing shifts the rows that stay, and until Index has run, Find would follow stale
    // pointers. The result can be ignored, since the names were unique before.
    if (std::erase_if(rows_, which) > 0) Index();
}

bool FileListParser::Check(const AssetFileInfo& row, const FileListParser* backup) const {
    // A name that this list has is decided here. If the row has hash B, this list A and the backup
    // B, the answer is false and the backup isn't asked.
    if (const auto* own = Find(row.OriginFile)) return *own == row;
    return backup && backup->Check(row, nullptr);
}

std::vector<AssetFileInfo> FileListParser::Check(const FileListParser* local, const FileListParser* backup,
                                                 std::int64_t& totalSize) const {
    // A lone backup takes the place of the local list. With neither, every row counts as changed.
    if (!local) std::swap(local, backup);
    std::vector<AssetFileInfo> changed;
    totalSize = 0;
    for (const auto& row : rows_) {
        if (local && local->Check(row, backup)) continue;
        changed.push_back(row);
        totalSize += row.Size;
    }
    return changed;
}

std::string FileListParser::MakeHeadInfo(int total, std::string_view version, bool useExtract) {
    return fmt::format("{}\t{}\t{}", total, version, useExtract);
}

std::string FileListParser::MakeMD5FileInfo(std::string_view md5, std::int64_t size, std::string_view md5File,
                                            std::string_view originFile) {
    // The name comes before the stored name, as the constructor of AssetFileInfo reads them,
    // although the parameters have them the other way round.
    return fmt::format("{}\t{}\t{}\t{}", md5, size, originFile, md5File);
}

std::string FileListParser::MakeVersion(int x, int y, int z) {
    // A negative part is written as "N": 1, 0 and -1 make "1.0.N".
    const auto text = [](int part) { return part < 0 ? std::string(VERSION_N) : std::to_string(part); };
    return fmt::format("{1}{0}{2}{0}{3}", VERSION_SPLIT, text(x), text(y), text(z));
}

std::string FileListParser::MakeVersionByStrs(std::span<const std::string> parts) {
    // Missing parts and parts that are no number end up as "N"; those after the third are ignored.
    const auto number = [&](size_t i) { return i < parts.size() ? VersionPart(parts[i]) : VERSION_N_NUM; };
    return MakeVersion(number(0), number(1), number(2));
}

std::array<int, FileListParser::VERSION_NUM> FileListParser::ParseVersion(std::string_view version) {
    const auto [x, y, z] = ParseVersionStrs(version);
    return {VersionPart(x), VersionPart(y), VersionPart(z)};
}

std::array<std::string, FileListParser::VERSION_NUM> FileListParser::ParseVersionStrs(std::string_view version) {
    // VERSION_SPLIT is a single char without a terminator, so the view needs its length.
    const auto parts = Split(version, {&VERSION_SPLIT, 1});
    const auto text = [&](size_t i) {
        return std::string(!version.empty() && i < parts.size() ? parts[i] : VERSION_N);
    };
    return {text(0), text(1), text(2)};
}

std::string FileListParser::GetPackageVersion(std::string_view version) {
    const auto last = version.rfind(VERSION_SPLIT);
    // "1.0.7" gives "1.0", but "1.0" gives "1", so pass the full version. Without a dot, or with
    // the only dot in front, the text is returned whole.
    return std::string(last == 0 ? version : version.substr(0, last));
}

int FileListParser::CompareVersion(std::string_view a, std::string_view b) {
    // The parts are compared as numbers, so 1.0.10 is above 1.0.9. This isn't an order to sort by:
    // 1.2 equals both 1.2.3 and 1.2.5, which differ from each other.
    const auto left = StringUtil::ToIntArray(a, VERSION_SPLIT), right = StringUtil::ToIntArray(b, VERSION_SPLIT);
    const auto [l, r] = std::ranges::mismatch(left, right);
    if (l == left.end() || r == right.end()) return 0;
    return *l < *r ? -1 : 1;
}

bool FileListParser::DiffPackageVersion(std::string_view local, std::string_view remote) {
    // With 1.0.7 on the device, 1.1.0 needs a new package and 1.0.9 doesn't. An older remote
    // package gives false.
    return CompareVersion(GetPackageVersion(remote), GetPackageVersion(local)) > 0;
}

bool FileListParser::CheckVersionValid(std::string_view version) {
    const auto parts = Split(version, {&VERSION_SPLIT, 1});
    return parts.size() == VERSION_NUM && std::ranges::all_of(parts, [](auto part) { return VersionPart(part) >= 0; });
}

bool FileListParser::CheckVersionSmaller(std::string_view a, std::string_view b) {
    return CheckVersionValid(a) && CheckVersionValid(b) && CompareVersion(a, b) < 0;
}

namespace FileListUtil {
namespace {

struct State {
    std::shared_ptr<const FileListParser> local;
    bool useNewComer = false, needCheckNewComerUpdate = false;
    std::string streamVersion;
};

State& Lists() { return Singleton<State>::Instance(); }

} // namespace

std::string_view GetFileList(bool newComer, bool backup) {
    // Works only while each path begins with FILE_LIST_PRE: "/Assets/filelist.DA" becomes
    // "filelist.DA".
    return GetFileListPath(newComer, backup).substr(FILE_LIST_PRE.size());
}

std::string_view GetFileListPath(bool newComer, bool backup) {
    if (newComer) return backup ? NC_FILE_LIST_BACKUP_PATH : NC_FILE_LIST_PATH;
    return backup ? FILE_LIST_BACKUP_PATH : FILE_LIST_PATH;
}

std::shared_ptr<const FileListParser> LocalParser() { return Lists().local; }

// Whoever still holds the earlier list keeps it alive, and with it the rows that its Find
// returned.
void SetLocalParser(std::shared_ptr<const FileListParser> list) { Lists().local = std::move(list); }

std::string GetActualFilePath(std::string_view file) {
    const auto* row = Lists().local ? Lists().local->Find(file) : nullptr;
    return row ? row->md5File : std::string(file);
}

bool UseNewComer() { return Lists().useNewComer; }

const std::string& StreamVersion() { return Lists().streamVersion; }

void InitNewComer(bool useNewComer, std::string streamVersion) {
    Lists().useNewComer = useNewComer;
    Lists().streamVersion = std::move(streamVersion);
}

bool CheckNeedCheckNewComerUpdate(const std::string& version) {
    const auto& preferences = Preferences::Get();
    // A package without a newcomer list never needs the check. If the preference says 1.0.7 and
    // the package is 1.0.8, it is needed again.
    return UseNewComer() &&
           (!preferences.Has(NewComerTag_Version) || preferences.GetText(NewComerTag_Version) != version);
}

bool SetNeedCheckNewComerUpdate(const std::string& version) {
    // Assigns and returns the answer. MarkNewComerVersion doesn't change this stored value, so
    // NeedCheckNewComerUpdate keeps it until the next call here.
    return Lists().needCheckNewComerUpdate = CheckNeedCheckNewComerUpdate(version);
}

bool NeedCheckNewComerUpdate() { return Lists().needCheckNewComerUpdate; }

void MarkNewComerVersion(const std::string& version) {
    // Writes nothing when the version is already noted or there is no newcomer list.
    if (!CheckNeedCheckNewComerUpdate(version)) return;
    Preferences::Get().SetText(NewComerTag_Version, version);
    Preferences::Get().Save();
}

} // namespace FileListUtil
} // namespace game

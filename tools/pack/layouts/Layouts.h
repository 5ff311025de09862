#pragma once
#include <map>
#include <set>
#include <string>

#include "engine/files/Files.h"
#include "pack/Cache.h"
#include "pack/layouts/Piece.h"

namespace pack {

/// The layouts of the content and the pieces that they are made of; content/layouts/README.md tells their form.
/// Folders are paths from the content folder.
class Layouts {
public:
    /// The folder of all layouts. The pieces that lie right in it, the theme, are known everywhere.
    static constexpr std::string_view kFolder = "layouts";
    static constexpr std::string_view kPiecesEnding = ".pieces.json";

    /// The pieces of a file become known in its folder and below. Throws what is wrong with them.
    void AddPieces(const engine::files::Path& folder, std::string_view text);
    /// Throws when there is a layout of that name already.
    void AddLayout(const engine::files::Path& folder, const std::string& name, std::string text);

    /// Changes with everything that the expansion of a layout depends on.
    Fingerprint InputsOf(const std::string& name) const;
    /// The object JSON for the engine. Throws what is wrong, with the path of the node.
    engine::Json Expanded(const std::string& name);

private:
    /// A piece or a layout, as it is written.
    struct Written {
        engine::files::Path folder;
        std::string text;
    };
    void AddInputs(const std::string& key, Fingerprint& inputs, std::set<std::string>& seen) const;
    /// A layout comes with what its name implies: the class, and the canvas of a page.
    engine::Json Read(const std::string& key) const;
    /// Rewrites each "is" that names a piece to the key of that piece, so that it means the same wherever it is used.
    void Qualify(engine::Json& json, const engine::files::Path& folder) const;
    /// The key of the nearest piece of that name, or else the name as it is.
    std::string KeyOf(const std::string& name, const engine::files::Path& folder) const;
    const Piece* Find(const std::string& key);

    /// Layouts by their names, pieces by "folder/name".
    std::map<std::string, Written> written_;
    /// Pieces and embedded layouts, read at their first use.
    std::map<std::string, Piece> pieces_;
};

} // namespace pack

/*
 * Picks a recipe by the last extension of a source file's name and copies the file unchanged if
 * there is none. A recipe gets the name, the content and the kit, and returns the new names with
 * their contents. Faults from the parsers and drawers pass through to the caller.
 */
#include "tools/assets/Recipes.h"

#include "kit/XOREncrypt.h"
#include "tools/assets/Drawing.h"
#include "tools/assets/Formulas.h"
#include "tools/assets/Sheet.h"
#include "tools/assets/Sound.h"
#include "tools/assets/Xml.h"

#include <filesystem>
#include <map>
#include <set>

namespace assets {

namespace {

using std::filesystem::path;
using Kit = std::vector<std::string>;

// "deck.svg" becomes deck.png, and "sea.jpg.svg" becomes sea.jpg. If the drawing is a sprite sheet, its frame list has
// the same name up to the first dot.
std::vector<File> makePictures(const path& name, const std::string& content, const Kit& kit)
{
    path texture = path(name).replace_extension();
    if (!texture.has_extension())
        texture += ".png";
    std::vector<Picture> pictures = picturesOf(content, kit);
    // A single picture without a name is a plain drawing; otherwise a sheet is made. For
    // ui/cards.svg the list is ui/cards.plist, while the texture is passed as cards.png, without
    // its folder.
    if (pictures.size() == 1 && pictures[0].name.empty())
        return { { texture.string(), drawPicture(pictures[0], texture.extension()) } };
    std::string file = name.filename().string();
    path list = name.parent_path() / (file.substr(0, file.find('.')) + ".plist");
    return drawSheet(pictures, texture.filename().string(), list.string());
}

std::vector<File> makeSound(const path& name, const std::string& content, const Kit&)
{
    path sound = path(name).replace_extension();
    if (!sound.has_extension())
        sound += ".wav";
    return { { sound.string(), playScore(content) } };
}

std::vector<File> keep(const path& name, const std::string& content, const Kit&) { return { { name.string(), content } }; }

std::vector<File> keepXml(const path& name, const std::string& content, const Kit& kit)
{
    // The parsed tree is dropped: only an exception from the parser matters, and the content goes
    // on byte for byte.
    parseXml(content);
    return keep(name, content, kit);
}

std::vector<File> makeData(const path& name, const std::string& content, const Kit& kit)
{
    const engine::Xml document = parseXml(content);
    // The game reads descriptions of frame animations as plain XML. All other XML files become encrypted data files.
    if (document.root().child("animation"))
        return keep(name, content, kit);
    std::set<std::string> ids;
    // Runs before the formulas, so that it sees an element with "each" once and not its copies.
    collectIds(document, ids);
    // The node is a handle to the tree, so this changes the document in place and has to come
    // before printing.
    workOutFormulas(document.root());
    std::string data = printXml(document.root());
    XOREncrypt::forDataFiles().encrypt(data);
    return { { path(name).replace_extension(".dat").string(), data } };
}

} // namespace

std::vector<File> makeFiles(const std::string& name, const std::string& content, const Kit& kit)
{
    // The keys include the dot and must match exactly, so ".SVG" finds no recipe. All recipes
    // share one signature to fit into this table, even those that ignore the kit.
    static const std::map<std::string, std::vector<File> (*)(const path&, const std::string&, const Kit&)> recipes {
        { ".svg", makePictures },
        { ".score", makeSound },
        { ".xml", makeData },
        { ".ccbi", keepXml },
        { ".plist", keepXml },
    };
    auto recipe = recipes.find(path(name).extension().string());
    return recipe == recipes.end() ? keep(name, content, kit) : recipe->second(name, content, kit);
}

} // namespace assets

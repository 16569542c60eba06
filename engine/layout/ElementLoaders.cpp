/*
 * Connects the element names of layout documents with loaders, which create the nodes and set
 * their properties. A loader handles the property names it knows and passes the others to
 * NodeLoader; if that returns false too, LayoutReader logs the property as unknown. The
 * static_casts rely on LayoutReader handing a node only to the loader that created it. Properties
 * arrive one at a time in the document's order, and those of an include follow those of the
 * included root, so a setter may run twice on one node.
 */
#include "engine/base/Translation.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/MenuItemLoader.h"
#include "engine/scene/Layer.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"

namespace engine {

namespace {

class SpriteLoader : public LoaderOf<Sprite> {
    bool setProperty(Node& node, const LayoutProperty& property) const override
    {
        auto& sprite = static_cast<Sprite&>(node);
        if (property.name == "picture")
            sprite.setSpriteFrame(property.picture());
        else if (property.name == "flip") {
            // Both directions are set each time: "xy" flips both, "x" only the first, and a text
            // with neither letter undoes an earlier flip.
            sprite.setFlippedX(property.text.find('x') != std::string_view::npos);
            sprite.setFlippedY(property.text.find('y') != std::string_view::npos);
        } else
            return NodeLoader::setProperty(node, property);
        return true;
    }
};

// Creates the slice without a frame, since the picture only arrives later as a property.
class NineSliceLoader : public NodeLoader {
    Ref<Node> createNode() const override { return NineSlice::createWithSpriteFrame(nullptr); }
    bool accepts(const Node& node) const override { return as<const NineSlice>(&node); }
    bool setProperty(Node& node, const LayoutProperty& property) const override
    {
        auto& slice = static_cast<NineSlice&>(node);
        if (property.name == "picture")
            setPicture(slice, property.picture());
        else if (property.name == "insets") {
            auto [left, top, right, bottom] = property.sides();
            slice.setInsets({ left, top, right, bottom });
        } else
            return NodeLoader::setProperty(node, property);
        return true;
    }

    static void setPicture(NineSlice& slice, const Ref<SpriteFrame>& frame)
    {
        slice.setSpriteFrame(frame);
        // The picture gives its size only to a slice that has none, so a size set earlier isn't
        // overwritten. The frame is null if the picture wasn't found.
        if (frame && slice.getContentSize() == Size {})
            slice.setContentSize(frame->getSize());
    }
};

class LabelLoader : public LoaderOf<Label> {
    bool setProperty(Node& node, const LayoutProperty& property) const override
    {
        auto& label = static_cast<Label&>(node);
        if (property.name == "text")
            label.setString(translated(property.text));
        else if (property.name == "font")
            setFont(label, property);
        else if (property.name == "align")
            setAlignment(label, property);
        else if (property.name == "size")
            label.setDimensions(property.size());
        else
            return NodeLoader::setProperty(node, property);
        return true;
    }

    // Reads "Helvetica-Bold 24" or "24".
    static void setFont(Label& label, LayoutProperty property)
    {
        // The last space divides name and size, so a font name may contain spaces: "My Font 24"
        // gives "My Font" and 24.
        std::size_t space = property.text.rfind(' ');
        if (space != std::string_view::npos)
            label.setFontName(std::string(property.text.substr(0, space)));
        // Without a space, npos + 1 wraps around to 0 and nothing is removed. `property` is a
        // copy, so cutting its text doesn't affect the caller.
        property.text.remove_prefix(space + 1);
        label.setFontSize(property.number());
    }

    // Reads alignments such as "right" or "left bottom".
    static void setAlignment(Label& label, const LayoutProperty& property)
    {
        for (std::string_view rest = property.text; !rest.empty();) {
            std::string_view word = rest.substr(0, rest.find(' '));
            // Removes the word and the space after it. In "left bottom" that is 5 characters, then
            // 6: the last word has no space behind it, and std::min keeps remove_prefix within the
            // text. Two spaces in a row yield an empty word, which is complained about.
            rest.remove_prefix(std::min(word.size() + 1, rest.size()));
            if (word == "left" || word == "right")
                label.setHorizontalAlignment(word == "left" ? HorizontalAlignment::Left : HorizontalAlignment::Right);
            else if (word == "middle" || word == "bottom")
                label.setVerticalAlignment(word == "middle" ? VerticalAlignment::Center : VerticalAlignment::Bottom);
            else if (word != "center" && word != "top") // "center" and "top" are a label's defaults
                property.complain("is no alignment");
        }
    }
};

// Constructed during static initialization. Elements without properties of their own use
// NodeLoader or LoaderOf directly. "include" and "timeline" aren't listed because LayoutReader
// handles them before it looks for a loader.
const NodeLoader::Registration registrations[] = {
    { "node", make<NodeLoader>() },
    { "layer", make<LoaderOf<Layer>>() },
    { "sprite", make<SpriteLoader>() },
    { "label", make<LabelLoader>() },
    { "nine-slice", make<NineSliceLoader>() },
    { "menu", make<LoaderOf<Menu>>() },
    { "item", make<MenuItemLoader>() },
};

} // namespace

} // namespace engine

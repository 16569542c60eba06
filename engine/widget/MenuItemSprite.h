#pragma once

#include "engine/widget/MenuItem.h"

namespace engine {

// A menu item with up to three images, which may be any nodes; one node may serve as several of them. If there is no
// selected or disabled image, the normal one shows. The item is as large as its normal image.
class MenuItemSprite : public MenuItem {
public:
    static Ref<MenuItemSprite> create(
        const Ref<Node>& normal = nullptr, const Ref<Node>& selected = nullptr, const Ref<Node>& disabled = nullptr, Handler handler = {});
    using MenuItem::init;
    bool init(const Ref<Node>& normal, const Ref<Node>& selected, const Ref<Node>& disabled, Handler handler);

    Node* getNormalImage() const { return m_normal.get(); }
    Node* getSelectedImage() const { return m_selected.get(); }
    void setNormalImage(const Ref<Node>& image);
    void setSelectedImage(const Ref<Node>& image) { replaceImage(m_selected, image); }
    void setDisabledImage(const Ref<Node>& image) { replaceImage(m_disabled, image); }

    // Colour and opacity are handed on to the images that the item has at that moment.
    bool hasColor() const override { return true; }
    void setColor(Color3 color) override;
    void setOpacity(std::uint8_t opacity) override;

    void setEnabled(bool enabled) override;
    void selected() override;
    void unselected() override;

private:
    void replaceImage(Ref<Node>& slot, const Ref<Node>& image);
    void showImage();

    Ref<Node> m_normal;
    Ref<Node> m_selected;
    Ref<Node> m_disabled;
};

} // namespace engine

#pragma once

#include "engine/widget/MenuItemSprite.h"

// A button that grows, or shrinks, while it is pressed. After setIsSelect(true) it stays so, to mark the chosen one of several
// buttons.
class ScaleMenuItemSprite : public engine::MenuItemSprite {
public:
    static engine::Ref<ScaleMenuItemSprite> create(const engine::Ref<engine::Node>& normal = nullptr,
        const engine::Ref<engine::Node>& selected = nullptr, const engine::Ref<engine::Node>& disabled = nullptr, Handler handler = {});

    void setScaleValue(float pressedScale) { m_pressedScale = pressedScale; }
    void setNormalScaleValue(float scale);
    void setIsSelect(bool sticky) { m_sticky = sticky; }
    // Activates the button as a tap does, and keeps it large.
    void press();

    void selected() override;
    void unselected() override;

private:
    void scaleSoon(float scale);

    float m_pressedScale = 1.3f;
    float m_normalScale = 1;
    bool m_sticky = false;
};

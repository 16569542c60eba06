#pragma once

// The z orders of what lies on the running scene, from back to front. Screens that open over others take zOnTop().
struct ZOrder {
    static constexpr int pages = 100; // also on the main screen itself
    static constexpr int panels = 200; // which a page opens over itself
    static constexpr int busyRingAtHome = 998; // on the main screen's scene
    static constexpr int notices = 999;
    static constexpr int battle = 1000;
    static constexpr int curtain = 1002; // closes before and after a battle
    static constexpr int panes = 9999; // from here on, zOnTop() counts nothing
    static constexpr int dialogs = 99999; // also tips, toasts and the tutorial
    static constexpr int news = 999999;
    static constexpr int busyRing = 9999999;
};

#pragma once

#include "engine/draw/Texture.h"

#include <map>
#include <memory>
#include <vector>

namespace engine {

// A large texture that the pictures of many texts share, so that one draw call can draw them all.
class TextPage : public Object {
public:
    // A picture's place on a page. The place becomes free when the Spot is destroyed.
    class Spot {
    public:
        Spot(Ref<TextPage> page, int x, int y, int width, int height);
        ~Spot();
        Spot(const Spot&) = delete;
        Spot& operator=(const Spot&) = delete;

        Texture& getTexture() const { return *m_page->m_texture; }
        // The picture's rectangle on the page, without the gap around it: from 0 to 1, counted from the page's upper
        // left corner.
        const Rect& getArea() const { return m_area; }

    private:
        Ref<TextPage> m_page;
        int m_x;
        int m_y;
        int m_width;
        Rect m_area;
    };

    // Puts the picture on a page with room for it; null if it is too large to share a page.
    static std::unique_ptr<Spot> add(const Image& picture);

private:
    static constexpr int side = 1024;

    // A row of pictures of about the same height. An empty shelf can be split into several lower ones.
    struct Shelf {
        bool isEmpty() const { return free.size() == 1 && free.begin()->second == side; }

        int y;
        int height;
        std::map<int, int> free { { 0, side } }; // the free gaps: each one's x, and its width
    };

    static std::vector<Ref<TextPage>>& pages();
    std::unique_ptr<Spot> place(const Image& picture);
    std::unique_ptr<Spot> placeOn(Shelf& shelf, const Image& picture);
    void release(int x, int y, int width);
    void mergeRoomAround(std::vector<Shelf>::iterator shelf);

    Ref<Texture> m_texture = make<Texture>(side, side);
    std::vector<Shelf> m_shelves { { 0, side } }; // the shelves from top to bottom
};

} // namespace engine

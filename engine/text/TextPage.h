#pragma once

#include "engine/draw/Texture.h"

#include <map>
#include <vector>

namespace engine {

// A large texture that the pictures of many texts share, so that they are drawn in one call.
class TextPage : public Object {
public:
    // A place on a page. It is free again when the spot is gone.
    class Spot {
    public:
        Spot(Ref<TextPage> page, int x, int y, int width, int height);
        ~Spot();
        Spot(const Spot&) = delete;
        Spot& operator=(const Spot&) = delete;

        Texture& getTexture() const { return *m_page->m_texture; }
        // Of the picture, without the gap around it. In shares of the page, from its upper left corner.
        const Rect& getArea() const { return m_area; }

    private:
        Ref<TextPage> m_page;
        int m_x;
        int m_y;
        int m_width;
        Rect m_area;
    };

    // Null for a picture that is too large to share a page.
    static std::unique_ptr<Spot> add(const Image& picture);

private:
    static constexpr int side = 1024;

    // A row of pictures that are about equally high. An empty one is room for several of any height.
    struct Shelf {
        bool isEmpty() const { return free.size() == 1 && free.begin()->second == side; }

        int y;
        int height;
        std::map<int, int> free { { 0, side } }; // where a gap begins, and how wide it is
    };

    static std::vector<Ref<TextPage>>& pages();
    std::unique_ptr<Spot> place(const Image& picture);
    std::unique_ptr<Spot> placeOn(Shelf& shelf, const Image& picture);
    void release(int x, int y, int width);
    void mergeRoomAround(std::vector<Shelf>::iterator shelf);

    Ref<Texture> m_texture = make<Texture>(side, side);
    std::vector<Shelf> m_shelves { { 0, side } }; // from top to bottom
};

} // namespace engine

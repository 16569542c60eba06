/*
 * Packs small text pictures into shared square textures. add() tries the pages in turn and makes a
 * new one if none has room; place() picks a shelf or splits one off, and placeOn() takes a gap on
 * it and copies the picture there. The returned Spot owns that place, and its destructor gives it
 * back through release(), which joins free gaps and then empty shelves. The shelves cover the page
 * from top to bottom without holes.
 */
#include "engine/text/TextPage.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

constexpr int largestWidth = 512;
constexpr int largestHeight = 128;
constexpr int gap = 1; // empty pixels around each picture, so that its neighbours don't show at its edges
// Shelf heights are multiples of this, so that a text can take the place of another one of a similar size.
constexpr int shelfStep = 8;

Image withGap(const Image& picture)
{
    Image result = Image::filled(picture.width + 2 * gap, picture.height + 2 * gap, 0, 0, 0, 0);
    for (int row = 0; row < picture.height; ++row)
        std::memcpy(&result.pixels[static_cast<std::size_t>((row + gap) * result.width + gap) * 4],
            &picture.pixels[static_cast<std::size_t>(row * picture.width) * 4], static_cast<std::size_t>(picture.width) * 4);
    return result;
}

} // namespace

TextPage::Spot::Spot(Ref<TextPage> page, int x, int y, int width, int height)
    : m_page(std::move(page))
    , m_x(x)
    , m_y(y)
    , m_width(width)
{
    auto share = [](int pixels) { return static_cast<float>(pixels) / side; };
    // A picture 98 wide whose spot begins at x 100 lies from 101/1024 on and is 98/1024 wide.
    m_area = { { share(x + gap), share(y + gap) }, { share(width - 2 * gap), share(height - 2 * gap) } };
}

// m_page still holds the page while this runs, even if release() takes it out of pages().
TextPage::Spot::~Spot() { m_page->release(m_x, m_y, m_width); }

std::vector<Ref<TextPage>>& TextPage::pages()
{
    static auto* pages = new std::vector<Ref<TextPage>>; // never deleted, since texts can live until the process ends
    return *pages;
}

std::unique_ptr<TextPage::Spot> TextPage::add(const Image& picture)
{
    if (picture.pixels.empty() || picture.width > largestWidth || picture.height > largestHeight)
        return nullptr;
    for (const Ref<TextPage>& page : pages())
        if (auto spot = page->place(picture))
            return spot;
    // The largest picture needs 514 by 136 pixels on its shelf, so a new page has room for it.
    return pages().emplace_back(make<TextPage>())->place(picture);
}

std::unique_ptr<TextPage::Spot> TextPage::place(const Image& picture)
{
    // Rounds up to a whole step: a picture 20 high needs 22 with its gaps and gets a shelf of 24.
    const int height = (picture.height + 2 * gap + shelfStep - 1) / shelfStep * shelfStep;
    for (Shelf& shelf : m_shelves)
        if (shelf.height == height)
            if (auto spot = placeOn(shelf, picture))
                return spot;
    auto room = std::ranges::find_if(m_shelves, [height](const Shelf& shelf) { return shelf.isEmpty() && shelf.height > height; });
    if (room == m_shelves.end())
        return nullptr;
    // insert() may move the shelves in memory, so room is set anew, to the lower shelf just made;
    // what is left of the empty one follows it.
    room = m_shelves.insert(room, { room->y, height });
    Shelf& rest = *std::next(room);
    rest.y += height;
    rest.height -= height;
    return placeOn(*room, picture);
}

std::unique_ptr<TextPage::Spot> TextPage::placeOn(Shelf& shelf, const Image& picture)
{
    const int width = picture.width + 2 * gap;
    auto found = std::find_if(shelf.free.begin(), shelf.free.end(), [width](const auto& room) { return room.second >= width; });
    if (found == shelf.free.end())
        return nullptr;
    // Copied, since erase() ends the entry. A width of 100 taken from a gap of 1024 at 0 leaves
    // one of 924 at 100.
    const auto [x, room] = *found;
    shelf.free.erase(found);
    if (room > width)
        shelf.free[x + width] = room - width;
    m_texture->replace(x, shelf.y, withGap(picture));
    return std::make_unique<Spot>(Ref<TextPage>(this), x, shelf.y, width, picture.height + 2 * gap);
}

void TextPage::release(int x, int y, int width)
{
    // Only empty shelves are split or merged, so a shelf with a picture keeps the y by which it is
    // found here.
    auto shelf = std::find_if(m_shelves.begin(), m_shelves.end(), [y](const Shelf& other) { return other.y == y; });
    auto room = shelf->free.emplace(x, width).first;
    auto next = std::next(room);
    if (next != shelf->free.end() && next->first == x + width) {
        room->second += next->second;
        shelf->free.erase(next);
    }
    if (room != shelf->free.begin())
        if (auto before = std::prev(room); before->first + before->second == x) {
            before->second += room->second;
            shelf->free.erase(room);
        }
    if (shelf->isEmpty())
        mergeRoomAround(shelf);
}

void TextPage::mergeRoomAround(std::vector<Shelf>::iterator shelf)
{
    auto takeNext = [this](auto room) {
        room->height += std::next(room)->height;
        m_shelves.erase(std::next(room));
    };
    // The next shelf is taken first: erasing it leaves the iterator to this one valid, while the
    // step below may erase this one.
    if (std::next(shelf) != m_shelves.end() && std::next(shelf)->isEmpty())
        takeNext(shelf);
    if (shelf != m_shelves.begin() && std::prev(shelf)->isEmpty())
        takeNext(std::prev(shelf));
    // An empty page is deleted, unless it is the only one.
    if (m_shelves.size() == 1 && pages().size() > 1)
        std::erase_if(pages(), [this](const Ref<TextPage>& page) { return page.get() == this; });
}

} // namespace engine

/*
 * Fades a node by drawing it into a picture and showing that picture as a grid of shrinking tiles.
 * When TileFade starts, it puts a Tiles effect on its target, and each update tells the effect how
 * far the fade has come; the drawing itself happens in Tiles::visit. The end of the action doesn't
 * take the effect off, so StopGrid has to follow if the node is to be drawn directly again.
 */
#include "engine/draw/TileFade.h"

#include "engine/draw/Paint.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/Director.h"

#include <algorithm>

namespace engine {

namespace {

enum class Sweep { FromCorner, Down };

// Paints the node into a picture and shows this picture in tiles.
class Tiles : public NodeEffect {
public:
    // At least one column and one row, since visit divides by both.
    Tiles(Sweep sweep, int columns, int rows)
        : m_sweep(sweep)
        , m_columns(std::max(columns, 1))
        , m_rows(std::max(rows, 1))
    {
    }
    // 0 shows all tiles whole, 1 shows none.
    void setFaded(float faded) { m_faded = faded; }

    void visit(Node& node, Renderer& renderer, const Transform& parentToWorld) override
    {
        Size design = Director::instance().getVisibleSize();
        // Made on the first visit and then kept, so it has the visible size of that moment.
        if (!m_picture)
            m_picture = RenderTexture::create(static_cast<int>(design.width), static_cast<int>(design.height));
        m_picture->clear();
        m_picture->begin();
        node.visitWithoutEffect(renderer, parentToWorld);
        m_picture->end();

        Size tile { design.width / static_cast<float>(m_columns), design.height / static_cast<float>(m_rows) };
        for (int row = 0; row < m_rows; ++row)
            for (int column = 0; column < m_columns; ++column) {
                // A tile is judged by its centre, as a share of the whole: with 4 columns, column
                // 0 lies at 0.125 and column 3 at 0.875.
                float left = shareLeft((static_cast<float>(column) + 0.5f) / static_cast<float>(m_columns),
                    (static_cast<float>(row) + 0.5f) / static_cast<float>(m_rows));
                if (left <= 0)
                    continue;
                // Sweeping down, tiles keep their width and close like blinds; from the corner
                // they shrink both ways.
                Size shown { m_sweep == Sweep::Down ? tile.width : tile.width * left, tile.height * left };
                // Keeps the shrunken tile in the middle of its cell: if 50 of 100 points are left,
                // it starts 25 points in.
                Point corner { static_cast<float>(column) * tile.width + (tile.width - shown.width) / 2,
                    static_cast<float>(row) * tile.height + (tile.height - shown.height) / 2 };
                // Row 0 is the lowest, but the part is counted from the top. With a height of 600,
                // a whole tile 100 high at corner.y 0 takes its part from 500.
                Rect part { { corner.x, design.height - corner.y - shown.height }, shown };
                addQuad(renderer, *m_picture->getTexture(), {}, {}, { corner, shown }, part, { 255, 255, 255, 255 });
            }
    }

private:
    // How much of the tile at (x, y) is left. A front moves over all tiles, and each one shrinks while the front passes
    // it.
    float shareLeft(float x, float y) const
    {
        constexpr float front = 0.4f;
        float turn = m_sweep == Sweep::Down ? 1 - y : (x + y) / 2;
        // The factor 1 + front lets the front leave the last tile too: at m_faded 1 and turn 1
        // this is 1 - 0.4 / 0.4 = 0. Halfway, at 0.5, the front has come to 0.7: tiles with a turn
        // of 0.7 or more are whole, one at 0.5 is half its size, and those up to 0.3 are gone.
        return std::clamp(1 - (m_faded * (1 + front) - turn) / front, 0.f, 1.f);
    }

    Sweep m_sweep;
    int m_columns;
    int m_rows;
    float m_faded = 0;
    Ref<RenderTexture> m_picture;
};

class TileFade : public Copying<TileFade, IntervalAction> {
public:
    TileFade(float duration, Sweep sweep, int columns, int rows, bool in = false)
        : Copying(duration)
        , m_sweep(sweep)
        , m_columns(columns)
        , m_rows(rows)
        , m_in(in)
    {
    }
    void startWithTarget(Node* target) override
    {
        IntervalAction::startWithTarget(target);
        m_tiles = make<Tiles>(m_sweep, m_columns, m_rows);
        // Set before the node gets the effect. A new effect shows all tiles whole, which would be
        // wrong at the start of a fade in.
        m_tiles->setFaded(m_in ? 1 : 0);
        target->setEffect(m_tiles);
    }
    void update(float t) override { m_tiles->setFaded(m_in ? 1 - t : t); }
    // Runs the same sweep backwards, so the tiles that vanish last come back first.
    Ref<Action> reverse() const override { return make<TileFade>(getDuration(), m_sweep, m_columns, m_rows, !m_in); }

private:
    Sweep m_sweep;
    int m_columns;
    int m_rows;
    bool m_in;
    Ref<Tiles> m_tiles;
};

class StopGrid : public Copying<StopGrid, InstantAction> {
public:
    void update(float) override { getTarget()->setEffect(nullptr); }
};

} // namespace

Ref<Action> fadeOutTiles(float duration, int columns, int rows) { return make<TileFade>(duration, Sweep::FromCorner, columns, rows); }
Ref<Action> fadeOutDownTiles(float duration, int columns, int rows) { return make<TileFade>(duration, Sweep::Down, columns, rows); }
Ref<Action> stopGrid() { return make<StopGrid>(); }

} // namespace engine

/*
 * Sums the two-bit star counts packed into a mark over the chapter's points; points past the
 * sixteenth add 0.
 */
#include "sample/campaign/RuinsChapter.h"

#include "sample/campaign/StarMarks.h"

int RuinsChapter::getRuinsCurrentStar(unsigned mark) const
{
    int stars = 0;
    for (int i = 0; i < getCount(); ++i)
        stars += starOf(mark, i);
    return stars;
}

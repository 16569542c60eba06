#pragma once

namespace practice {

class RealmState;

// Tells all who are playing who is king, and which ships defend the crown.
void tellKing(const RealmState& realm, int time);

} // namespace practice

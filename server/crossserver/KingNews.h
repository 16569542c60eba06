#pragma once

namespace practice {

class RealmState;

// Tells all who play who is king, and how he looks.
void tellKing(const RealmState& realm, int time);

} // namespace practice

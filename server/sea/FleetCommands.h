#pragma once

namespace practice {

struct CommandRequest;

// Lets a fleet under way arrive at once, for gems.
void hurryVoyage(CommandRequest& request);

} // namespace practice

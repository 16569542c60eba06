#pragma once

class DialogBase;

// For a question about a price that counts what was bought today: a new day closes it, and so does the player as the server
// tells him anew, which can come first.
void closeWithDay(DialogBase& question);

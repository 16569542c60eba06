#pragma once

// Lets the network run, while the game's clock stands still, until the server has answered the game's requests. Gives
// up after some looks, since an answer may be lost. Without this, it would depend on the machine's speed after how many
// frames an answer comes.
void hearAnswers(int mostLooks = 300);

// The longest time, in seconds of the game's clock, that the player has waited for an answer in this test. If an answer
// says that something ends in so many seconds, it ends as much later for him.
int slowestAnswer();
void noteAnswer(int seconds);

#pragma once

// The game's clock waits until what the player has asked for is answered, but not for what is lost: it would depend on the
// machine what has come after some frames.
void hearAnswers(int mostLooks = 300);

// How many seconds of the game's clock the player has waited for an answer in this test, at most. What an answer says to end
// in so many seconds ends as much later for him.
int slowestAnswer();
void noteAnswer(int seconds);

#pragma once

#include "Games/Separate/58_SOLITAIRE/KlondikeTable.h"
#include "engine/base/Random.h"

namespace Solitaire {

// Plays a game the way people do: it sees only the open cards, follows a few rules of thumb, sometimes prefers a worse
// move, and gives up when the stock brings nothing new. Returns whether it won.
bool PlayLikeAPerson(Table table, Random& random);

}  // namespace Solitaire

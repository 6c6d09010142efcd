#pragma once

#include <functional>

#include "Games/Separate/58_SOLITAIRE/SolitaireTable.h"
#include "engine/base/Random.h"

namespace Solitaire {

// Called with every move, and without one for a tap on the stock.
using Watcher = std::function<void(std::optional<CardMove>)>;

// Plays a game the way people do: it sees only the open cards, follows a few rules of thumb, sometimes prefers a worse
// move, and gives up when it makes no more progress. Returns whether it won.
bool PlayLikeAPerson(Table table, Random& random, const Watcher& watcher = {});

}  // namespace Solitaire

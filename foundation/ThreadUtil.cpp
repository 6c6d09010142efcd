#include "foundation/ThreadUtil.h"

void ThreadUtil::RunOnMainThread(Action action) { action(); }

#include "services/ads/AdNetwork.h"

AdNetwork* AdNetwork::current = nullptr;

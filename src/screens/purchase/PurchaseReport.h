#pragma once

#include <initializer_list>

#include "inn/catalog/Capabilities.h"

namespace screens {

// Tells analytics, and adds one to persistent statistics.
void ReportPurchase(const char* event, inn::ICatalogable* product,
                    std::initializer_list<const char*> statistics = {});

}  // namespace screens

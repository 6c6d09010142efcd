#pragma once

#include "toolkit/scene/AbstractHyperlinkHandler.h"

// Stands on a Label that mentions the terms of use, as <link=t>, or the privacy policy, as <link=p>, and shows them.
class TermsHyperlinkHandler : public AbstractHyperlinkHandler {
 public:
  // Throws when there is no such text.
  void OnLinkIDClick(const std::string& linkId) override;
};

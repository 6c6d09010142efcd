#pragma once

#include "toolkit/scene/AbstractHyperlinkHandler.h"

// For a Label with links to the terms of use, <link=t>, or the privacy policy, <link=p>, which it opens.
class TermsHyperlinkHandler : public AbstractHyperlinkHandler {
 public:
  // Throws for any other link.
  void OnLinkIDClick(const std::string& linkId) override;
};

/*
 * Gives expected lines a shared flag and names those whose flag stayed false. LearnResults takes
 * the cases of a whole file, Start clears what one case left, the Expect methods register its
 * lines, LookFor marks results during the print, and Faults compares at the end. Results have one
 * flag per name, whichever blocks give them.
 */
#include "host/given.h"

#include <algorithm>

TStrings TGivenLines::ResultsOf(const std::string& provider, const TCaseLine& line) {
  std::string rest = line.text;
  const std::string word = TakeWord(rest);
  if (InStrArray(word, {"out", "fails", "table", "reference", "fills"})) return {};
  if (word == "module") return {rest + ".cdsPrincipal"};
  if (word == "list") return {provider + "." + NameAndValue(rest, line.number).first};
  if (word != "empty") return {provider + "." + word};
  // "empty a b" stands for two results without rows.
  TStrings results;
  while (!rest.empty()) results.push_back(provider + "." + TakeWord(rest));
  return results;
}

void TGivenLines::LearnResults(const std::vector<TCaseLine>& cases) {
  known_results_.clear();
  for (const TCaseLine& block : cases) {
    std::string provider = block.text;
    if (TakeWord(provider) != "provider") continue;
    // Called only to cut the condition off the name.
    TakeCondition(provider);
    for (const TCaseLine& line : block.lines)
      for (const std::string& result : ResultsOf(provider, line)) known_results_.insert(result);
  }
}

void TGivenLines::Start() {
  expected_.clear();
  providers_.clear();
  results_.clear();
}

TGivenLines::TAsked TGivenLines::Expect(const TCaseLine& line, const TAsked& asked, const TAsked& provider) {
  expected_.push_back({{line.text, line.number, {}}, asked, provider});
  return asked;
}

TGivenLines::TAsked TGivenLines::ExpectProvider(const TCaseLine& block, const std::string& provider) {
  const TAsked asked = Expect(block);
  // Keeps the first block's number when a provider has several.
  providers_.try_emplace(provider, block.number);
  for (const TCaseLine& line : block.lines)
    for (const std::string& result : ResultsOf(provider, line)) Expect({result, line.number, {}}, ResultAsked(result), asked);
  return asked;
}

void TGivenLines::LookFor(std::string_view provider, std::string_view result) {
  *ResultAsked(std::string(provider) + "." + std::string(result)) = true;
}

std::vector<ECaseError> TGivenLines::Faults() const {
  std::vector<ECaseError> faults;
  // A line below a provider that never ran is left out, since the provider's own line is already
  // reported.
  for (const auto& [line, asked, provider] : expected_)
    if (!*asked && (!provider || *provider)) faults.emplace_back(line.number, "nobody asks for  " + line.text);
  for (const auto& [provider, line] : providers_) {
    const std::string prefix = provider + ".";
    TStrings unknown;
    for (const auto& [result, asked] : results_)
      if (*asked && StartsText(prefix, result) && !known_results_.contains(result)) unknown.push_back(result.substr(prefix.size()));
    // The map has no fixed order; sorting keeps the message the same from run to run.
    std::sort(unknown.begin(), unknown.end());
    if (!unknown.empty()) faults.emplace_back(line, "no case of this file gives its results  " + Join(unknown, " "));
  }
  return faults;
}

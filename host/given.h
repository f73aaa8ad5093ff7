// Holds what a case gives against what its prints ask for: a misspelt name would let a wrong print pass.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "host/casefile.h"

class TGivenLines {
 public:
  // Becomes true when somebody asks for what a line gives.
  using TAsked = std::shared_ptr<bool>;

  // Learns the results of providers from all cases of a file: a report may look for them in each.
  void LearnResults(const std::vector<TCaseLine>& cases);
  // Forgets the case before.
  void Start();

  TAsked Expect(const TCaseLine& line) { return Expect(line, std::make_shared<bool>(false), nullptr); }
  // A provider with the results below it. Its other lines count for themselves, once it has run.
  TAsked ExpectProvider(const TCaseLine& block, const std::string& provider);
  TAsked ExpectOf(const TAsked& provider, const TCaseLine& line) { return Expect(line, std::make_shared<bool>(false), provider); }
  // A report looks for a result.
  void LookFor(std::string_view provider, std::string_view result);

  // The lines that nobody has asked for, and the results that a report looked for and no case knows.
  std::vector<ECaseError> Faults() const;

 private:
  struct TExpected {
    TCaseLine line;
    TAsked asked, provider;
  };
  template <class TValue>
  using TByName = std::unordered_map<std::string, TValue, TNameHash, TNameEqual>;

  // The results that a line below "provider" gives, each as "CLASS.result".
  static TStrings ResultsOf(const std::string& provider, const TCaseLine& line);
  TAsked Expect(const TCaseLine& line, const TAsked& asked, const TAsked& provider);
  TAsked ResultAsked(const std::string& result) { return results_.try_emplace(result, std::make_shared<bool>(false)).first->second; }

  std::unordered_set<std::string, TNameHash, TNameEqual> known_results_;
  std::vector<TExpected> expected_;
  std::map<std::string, int> providers_;  // the first line of each
  TByName<TAsked> results_;
};

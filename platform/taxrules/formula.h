// The formulas that users write into tax rules: numbers, columns, + - * / and brackets.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/datalayer/dataset.h"

// Evaluates a formula over the dataset's current row. Names are columns ("[names with blanks]" too), null
// counts as 0, a division by 0 gives 0. Anything else raises: a formula can only compute.
double ExecutarFormula(std::string_view formula, const TnClientDataSet& row);

// The same with values by name.
double ExecutarFormula(std::string_view formula, const std::function<double(const std::string& name)>& value_of);

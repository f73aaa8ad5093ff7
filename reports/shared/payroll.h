// Figures of the payroll that a return or declaration states: the number of employees, what they earn.
#pragma once

#include "platform/platform.h"

// The sum of what a provider finds in the payroll by a rule that its application knows.
Currency ApurarFolha(std::string_view provedor, const std::string& regra, int empresa, int estab, TDateTime inicio, TDateTime fim);

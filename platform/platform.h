// Everything that a report uses. It is precompiled, so that a report's own file compiles fast.
#pragma once

#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "frame/nrwBaseDllReg.h"
#include "platform/apphelpers/companies.h"
#include "platform/apphelpers/periods.h"
#include "platform/appcore/dialogs.h"
#include "platform/appcore/modules.h"
#include "platform/appcore/sql.h"
#include "platform/datalayer/dataset.h"
#include "platform/datalayer/fieldmap.h"
#include "platform/datalayer/literals.h"
#include "platform/datalayer/sqlitefile.h"
#include "platform/printengine/basedll.h"
#include "platform/printengine/form.h"
#include "platform/printengine/header.h"
#include "platform/printengine/report.h"
#include "platform/printengine/signatures.h"
#include "platform/rtl/datetime.h"
#include "platform/rtl/numbers.h"
#include "platform/rtl/object.h"
#include "platform/rtl/text.h"
#include "platform/rtl/variant.h"
#include "platform/taxrules/formula.h"
#include "platform/taxrules/functions.h"
#include "platform/taxrules/options.h"
#include "platform/taxrules/quebra.h"

#include "platform/rtl/object.h"

// Destructors out of line give each class one type information, in this library.
TObject::~TObject() = default;
Exception::~Exception() = default;
EConvertError::~EConvertError() = default;
EAbort::~EAbort() = default;

// The common root of what the host hands to a plug-in, and the exceptions that cross libraries.
#pragma once

#include <stdexcept>
#include <string>

// Root of the objects passed as plain pointers, so that a receiver can ask what it was given.
class TObject {
 public:
  TObject() = default;
  TObject(const TObject&) = delete;
  TObject& operator=(const TObject&) = delete;
  virtual ~TObject();
};

// A failure with a message for the user.
class Exception : public std::runtime_error {
 public:
  explicit Exception(const std::string& message) : std::runtime_error(message) {}
  ~Exception() override;
};

// A text that is no number or no date.
class EConvertError : public Exception {
 public:
  using Exception::Exception;
  ~EConvertError() override;
};

// Ends a print silently: the host shows nothing.
class EAbort : public Exception {
 public:
  EAbort() : Exception("") {}
  ~EAbort() override;
};

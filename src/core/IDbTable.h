#pragma once
#include <string>
#include <string_view>

namespace Veltharn {

// What the resource loader needs of a table.
class IDbTable {
 public:
  virtual ~IDbTable() = default;
  virtual std::string GetClientFilePath() const = 0;
  virtual std::string GetIconFilePath() const { return GetClientFilePath(); }
  virtual void Clear() = 0;
  virtual void Read(std::string_view input, bool reset = false) = 0;
  // Replaces single cells of the rows that are there.
  virtual void ReadIconData(std::string_view input) = 0;
};

}  // namespace Veltharn

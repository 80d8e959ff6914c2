/*
 * Turns run data into bytes and back, with Base64 as the text form, and numbers objects by
 * address. A list is stored as its count followed by its items, and reading follows the same
 * order. Reads that run out of data set `_failed`, which Rewind clears.
 */
#include "race/record/FromToByte.h"

#include "engine/Base64.h"

namespace Veltharn::Run::Tool {

int ClassToId::GetId(const void* object) {
  if (!object) return 0;
  if (const auto known = _ids.find(object); known != _ids.end()) return known->second;
  if (!learning) return 0;
  // Ids start at 1, because 0 stands for null or, while not learning, for an unknown object.
  const int id = static_cast<int>(_ids.size()) + 1;
  _ids.emplace(object, id);
  return id;
}

bool FromToByte::Set(std::string_view text) {
  auto bytes = engine::FromBase64(text);
  // Bad text leaves the present data untouched.
  if (!bytes) return false;
  *this = FromToByte(std::move(*bytes));
  return true;
}

std::string FromToByte::ToStr() const { return engine::ToBase64(_buffer); }

void FromToByte::Rewind() {
  _byteOffset = 0;
  _bitOffset = 0;
  _failed = false;
}

// Stored runs depend on these roundings: adding 2^24 leaves positive values a resolution of 0.0002.
int FromToByte::ToFixed(float value) {
  constexpr float Shift = 1 << 24;
  const float scaled = value * FloatPrec;
  // From 2^24 up floats lie 2 apart, so 7.3 becomes 8; just below they lie 1 apart, so -7.3
  // becomes -7. Storing the sum in a float does this rounding, so the steps must not be merged.
  const float shifted = Shift + scaled;
  return engine::ToInt(shifted - Shift);
}

void FromToByte::WriteVector(engine::Vec3 value) {
  WriteFloat(value.x);
  WriteFloat(value.y);
  WriteFloat(value.z);
}

engine::Vec3 FromToByte::ReadVector() {
  // Declarators are evaluated from left to right, which keeps the order of WriteVector.
  const float x = ReadFloat(), y = ReadFloat(), z = ReadFloat();
  return {x, y, z};
}

void FromToByte::WriteBits(const std::array<bool, 8>& bits) {
  int byte = 0;
  // Flag k becomes bit k: flags 0 and 3 give 1 + 8 = 9. ReadBit takes the lowest bit first as
  // well.
  for (size_t k = 0; k < bits.size(); ++k) byte |= bits[k] << k;
  WriteByte(static_cast<uint8_t>(byte));
}

bool FromToByte::ReadBit() {
  // A ninth bit fails instead of running on into the next byte.
  if (!HasNextData() || _bitOffset == 8) {
    _failed = true;
    return false;
  }
  return _buffer[_byteOffset] >> _bitOffset++ & 1;
}

void FromToByte::WriteIntList(std::span<const int> list) {
  WriteInt(static_cast<int>(list.size()));
  for (const int value : list) WriteInt(value);
}

void FromToByte::WriteFloatList(std::span<const float> list) {
  WriteInt(static_cast<int>(list.size()));
  for (const float value : list) WriteFloat(value);
}

void FromToByte::WriteShortList(std::span<const int> list) {
  WriteInt(static_cast<int>(list.size()));
  for (const int value : list) WriteShort(value);
}

void FromToByte::WriteShortList(std::span<const float> list) {
  WriteInt(static_cast<int>(list.size()));
  for (const float value : list) {
    // Stored in tenths, 2.5 as 25, so finer steps are lost.
    const float tenths = value * 10;
    WriteShort(engine::ToInt(tenths + 0.5f));
  }
}

// The count comes from outside: it is compared with the bytes that are left before anything is allocated.
template <class T, class ReadItem>
void FromToByte::ReadList(std::vector<T>& list, int sizePerElement, ReadItem readItem) {
  list.clear();
  const int count = ReadInt();
  // A count of zero or less gives an empty list and is not a failure here.
  if (count < 1) return;
  // Dividing the rest avoids an overflow of count times size: 10 bytes left at 4 each allow 10 / 4
  // = 2 items, so a count of 3 fails.
  if (static_cast<size_t>(count) > (_buffer.size() - _byteOffset) / sizePerElement) {
    _failed = true;
    return;
  }
  list.resize(count);
  for (T& value : list) value = readItem();
}

void FromToByte::ReadIntList(std::vector<int>& list) {
  ReadList(list, 4, [this] { return ReadInt(); });
}

void FromToByte::ReadFloatList(std::vector<float>& list) {
  ReadList(list, 4, [this] { return ReadFloat(); });
}

void FromToByte::ReadShortList(std::vector<int>& list) {
  ReadList(list, 2, [this] { return ReadShort(); });
}

void FromToByte::ReadShortList(std::vector<float>& list) {
  ReadList(list, 2, [this] { return static_cast<float>(ReadShort()) / 10; });
}

}  // namespace Veltharn::Run::Tool

// The byte stream of recorded runs: little-endian values in a buffer of fixed length, and its Base64 text.
#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/Math.h"

namespace Veltharn::Run::Tool {

// Numbers objects from 1 in the order of their first sight.
class ClassToId {
 public:
  bool learning = true;
  int GetId(const void* object);

 private:
  std::unordered_map<const void*, int> _ids;
};

// A write or read past the end does nothing, gives 0 and marks the stream as failed, so that a reader may
// read everything and ask once at the end.
class FromToByte {
 public:
  static constexpr float FloatPrec = 10000;
  static constexpr float RevFloatPrec = 0.0001f;

  FromToByte() = default;
  explicit FromToByte(int byteCount) : _buffer(byteCount) {}
  explicit FromToByte(std::vector<uint8_t> buffer) : _buffer(std::move(buffer)) {}
  explicit FromToByte(std::string_view text) { _failed = !Set(text); }

  // False, and no change, when the text is not Base64.
  bool Set(std::string_view text);
  std::string ToStr() const;
  void Rewind();

  bool HasData() const { return !_buffer.empty(); }
  bool HasNextData() const { return _byteOffset < _buffer.size(); }
  int GetDataSize() const { return static_cast<int>(_buffer.size()); }
  bool Failed() const { return _failed; }

  void WriteInt(int value) { Write<uint32_t>(value); }
  void WriteShort(int value) { Write<uint16_t>(value); }
  void WriteLong(int64_t value) { Write<uint64_t>(value); }
  void WriteByte(uint8_t value) { Write<uint8_t>(value); }
  void WriteFloat(float value) { WriteInt(ToFixed(value)); }
  void WriteVector(engine::Vec3 value);

  int ReadInt() { return static_cast<int32_t>(Read<uint32_t>()); }
  int16_t ReadShort() { return static_cast<int16_t>(Read<uint16_t>()); }
  int64_t ReadLong() { return static_cast<int64_t>(Read<uint64_t>()); }
  uint8_t ReadByte() { return Read<uint8_t>(); }
  float ReadFloat() { return static_cast<float>(ReadInt()) * RevFloatPrec; }
  engine::Vec3 ReadVector();

  // Eight flags in one byte, flag k in bit k. They are read one by one; ReadByteBitEnd leaves the byte.
  void WriteBits(const std::array<bool, 8>& bits);
  bool ReadBit();
  void ReadByteBitEnd() { ReadByte(); }

  void WriteClassId(const void* object, ClassToId& ids) { WriteInt(ids.GetId(object)); }
  template <class T>
  T* ReadClass(std::span<T* const> objects) {
    const auto id = static_cast<uint32_t>(ReadInt());
    return id < objects.size() ? objects[id] : nullptr;
  }

  // Lists: the count as an int, then the items.
  void WriteIntList(std::span<const int> list);
  void WriteFloatList(std::span<const float> list);
  void WriteShortList(std::span<const int> list);
  void WriteShortList(std::span<const float> list);  // in tenths

  void ReadIntList(std::vector<int>& list);
  void ReadFloatList(std::vector<float>& list);
  void ReadShortList(std::vector<int>& list);
  void ReadShortList(std::vector<float>& list);

  static constexpr int GetEncodedListSize(size_t count, int sizePerElement) {
    return 4 + static_cast<int>(count) * sizePerElement;
  }

 private:
  uint8_t* Take(size_t size) {
    _bitOffset = 0;
    if (_buffer.size() - _byteOffset < size) {
      _failed = true;
      return nullptr;
    }
    _byteOffset += size;
    return _buffer.data() + _byteOffset - size;
  }
  template <class T>
  void Write(T value) {
    if (uint8_t* bytes = Take(sizeof(T))) {
      for (size_t i = 0; i < sizeof(T); ++i) bytes[i] = static_cast<uint8_t>(value >> 8 * i);
    }
  }
  template <class T>
  T Read() {
    T value = 0;
    if (const uint8_t* bytes = Take(sizeof(T))) {
      for (size_t i = 0; i < sizeof(T); ++i) value |= static_cast<T>(T{bytes[i]} << 8 * i);
    }
    return value;
  }
  template <class T, class ReadItem>
  void ReadList(std::vector<T>& list, int sizePerElement, ReadItem readItem);
  static int ToFixed(float value);

  std::vector<uint8_t> _buffer;
  size_t _byteOffset = 0;
  int _bitOffset = 0;
  bool _failed = false;
};

}  // namespace Veltharn::Run::Tool

/*
 * Checks a byte stream that writes and reads through one cursor. A test gives it a size, writes,
 * calls Rewind and reads the values back in the same order. A value that doesn't fit is refused
 * and sets Failed, as does bad text in the constructor.
 */
#include <gtest/gtest.h>

#include "race/record/FromToByte.h"

namespace Veltharn::Run::Tool {
namespace {

TEST(FromToByte, StoresValuesLittleEndian) {
  FromToByte stream(15);
  stream.WriteInt(-2);
  // The low 16 bits are kept, so this reads back as 0x2345.
  stream.WriteShort(0x12345);
  stream.WriteLong(0x0102030405060708);
  stream.WriteByte(9);
  EXPECT_FALSE(stream.HasNextData());
  EXPECT_EQ(stream.ToStr(),
            FromToByte(std::vector<uint8_t>{0xFE, 0xFF, 0xFF, 0xFF, 0x45, 0x23, 8, 7, 6, 5, 4, 3, 2, 1, 9})
                .ToStr());
  stream.Rewind();
  EXPECT_EQ(stream.ReadInt(), -2);
  EXPECT_EQ(stream.ReadShort(), 0x2345);
  EXPECT_EQ(stream.ReadLong(), 0x0102030405060708);
  EXPECT_EQ(stream.ReadByte(), 9);
  EXPECT_FALSE(stream.Failed());
}

TEST(FromToByte, RoundsFixedPointAsStoredRunsDo) {
  // Values are stored in steps of 1/10000, but small ones aren't simply rounded: 0.0003 and 0.0005
  // both give 4. Too large ones stop at the highest int.
  const std::pair<float, int> cases[] = {{0.0001f, 0},     {0.0003f, 4},      {0.0005f, 4}, {-0.0005f, -5},
                                         {0.0999f, 1000},  {0.1234f, 1234},   {1, 10000},   {-1, -10000},
                                         {5400, 54000000}, {1e9f, 2147483647}};
  for (const auto& [value, stored] : cases) {
    FromToByte stream(4);
    stream.WriteFloat(value);
    stream.Rewind();
    EXPECT_EQ(stream.ReadInt(), stored) << value;
  }
}

TEST(FromToByte, StoresTenthsInSixteenBits) {
  // Half a step is added before the cut towards zero: 1.05 gives 11.0 and so 11, -1 gives -9.5 and
  // so -9. 3276.8 needs 32768, which wraps to -32768.
  const std::vector<float> values{1.04f, 1.05f, -1, -1.04f, -1.06f, 3276.7f, 3276.8f};
  FromToByte stream(FromToByte::GetEncodedListSize(values.size(), 2));
  stream.WriteShortList(values);
  stream.Rewind();
  std::vector<int> stored;
  stream.ReadShortList(stored);
  EXPECT_EQ(stored, (std::vector{10, 11, -9, -9, -10, 32767, -32768}));
  stream.Rewind();
  std::vector<float> read;
  stream.ReadShortList(read);
  EXPECT_EQ(read, (std::vector<float>{1, 1.1f, -0.9f, -0.9f, -1, 3276.7f, -3276.8f}));
}

TEST(FromToByte, ReadsNothingPastTheEnd) {
  FromToByte stream(7);
  stream.WriteInt(1);
  stream.WriteShort(2);
  stream.WriteShort(3);
  EXPECT_TRUE(stream.Failed());
  EXPECT_TRUE(stream.HasNextData());  // the cursor stays

  // The count is followed by 4 bytes, room for one int. 2 and above must fail before memory is
  // taken, so the capacity stays at 1; -5 and 0 just give an empty list.
  for (const int count : {-5, 0, 2, 2'000'000'000}) {
    FromToByte lying(8);
    lying.WriteInt(count);
    lying.Rewind();
    std::vector<int> list{7};
    lying.ReadIntList(list);
    EXPECT_TRUE(list.empty());
    EXPECT_EQ(list.capacity(), 1u);
    EXPECT_EQ(lying.Failed(), count > 1);
  }
}

TEST(FromToByte, KeepsItsBytesWhenTheTextIsBad) {
  FromToByte stream("AQ==");
  EXPECT_FALSE(stream.Set("AQ="));
  EXPECT_EQ(stream.ReadByte(), 1);
  EXPECT_TRUE(stream.Set(""));
  EXPECT_FALSE(stream.HasData());
  EXPECT_EQ(stream.ToStr(), "");
  EXPECT_TRUE(FromToByte("?").Failed());
}

TEST(FromToByte, CarriesFlagsVectorsAndObjects) {
  int known = 0, late = 0;
  ClassToId ids;
  // One byte for the four flags and one for the 5, 12 for the vector and 4 for each of the three
  // ids.
  FromToByte stream(2 + 12 + 12);
  stream.WriteBits({true, false, false, true});
  stream.WriteByte(5);
  stream.WriteVector({1, -2, 3});
  stream.WriteClassId(&known, ids);
  // From here on a new object is not learned: late reads back as nullptr, while known keeps its
  // id.
  ids.learning = false;
  stream.WriteClassId(&late, ids);
  stream.WriteClassId(&known, ids);

  stream.Rewind();
  EXPECT_TRUE(stream.ReadBit());
  EXPECT_FALSE(stream.ReadBit());
  EXPECT_FALSE(stream.ReadBit());
  EXPECT_TRUE(stream.ReadBit());
  stream.ReadByteBitEnd();
  EXPECT_EQ(stream.ReadByte(), 5);
  EXPECT_EQ(stream.ReadVector(), engine::Vec3(1, -2, 3));
  int* const objects[] = {nullptr, &known};
  EXPECT_EQ(stream.ReadClass<int>(objects), &known);
  EXPECT_EQ(stream.ReadClass<int>(objects), nullptr);
  EXPECT_EQ(stream.ReadClass<int>({}), nullptr);
  EXPECT_FALSE(stream.Failed());
}

}  // namespace
}  // namespace Veltharn::Run::Tool

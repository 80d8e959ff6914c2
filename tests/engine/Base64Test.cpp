#include <gtest/gtest.h>

#include "engine/Base64.h"

using namespace Veltharn::engine;

TEST(Base64, WritesAndReadsEveryLength) {
  const std::pair<std::vector<uint8_t>, const char*> cases[] = {
      {{}, ""},
      {{0}, "AA=="},
      {{'f', 'o'}, "Zm8="},
      {{'f', 'o', 'o'}, "Zm9v"},
      {{0xFB, 0xEF, 0xFF, 0x3F}, "++//Pw=="},
  };
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(ToBase64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
}

TEST(Base64, RefusesOtherText) {
  for (const char* text : {"A", "AAA", "=", "====", "A===", "AA=A", "AA==AAAA", "AAA\n", "AA-_", "AB==",
                           "\xFF"
                           "AAA"}) {
    EXPECT_FALSE(FromBase64(text)) << text;
  }
}

// Byte layout and text of a run. Older devices wrote shorter layouts that end after the items, the hp bonus,
// the emoticons or the scores; they are still read.
#include <unordered_map>

#include "race/record/PlayData.h"

namespace Veltharn::Run::Tool {

// Splits flat pairs of time index and score into three lists, so that a score that repeats is
// stored once. {3, 50, 7, 20, 9, 50} gives the times {3, 7, 9}, the set {50, 20} and the places
// {0, 1, 0}.
PlayData::EncodedScore PlayData::EncodeScore(std::span<const int> src) {
  EncodedScore score;
  std::unordered_map<int, int> places;
  for (size_t i = 0; i + 1 < src.size(); i += 2) {
    // The size is taken before the score is added, so a new score gets just the place that
    // push_back fills next.
    const auto [place, added] = places.try_emplace(src[i + 1], static_cast<int>(score.scoreSet.size()));
    if (added) score.scoreSet.push_back(src[i + 1]);
    score.timeIndex.push_back(src[i]);
    score.scoreIndex.push_back(place->second);
  }
  return score;
}

// Reverses EncodeScore. More places than times can't be paired and fail the whole run; surplus
// times are ignored.
bool PlayData::DecodeScore(std::vector<int>& decoded, const EncodedScore& score) {
  decoded.clear();
  // Without a set or times there are no scores, which is a valid result and not an error.
  if (score.scoreSet.empty() || score.timeIndex.empty()) return true;
  if (score.scoreIndex.size() > score.timeIndex.size()) return false;
  decoded.reserve(2 * score.scoreIndex.size());
  for (size_t i = 0; i < score.scoreIndex.size(); ++i) {
    // A negative place turns into a huge number here, so the one comparison below catches both
    // ends. Such an entry keeps its time with a score of 0.
    const auto place = static_cast<size_t>(score.scoreIndex[i]);
    decoded.push_back(score.timeIndex[i]);
    decoded.push_back(place < score.scoreSet.size() ? score.scoreSet[place] : 0);
  }
  return true;
}

// Estimates the size from 4 bytes for each int and 2 for each short: 100 heights add 200 bytes.
// Since it reads timePos_y, Encode has to make the key points first.
FromToByte PlayData::MakeEncodedBytes(bool useTimePos_y, const EncodedScore& treasure,
                                      const EncodedScore& obstacle) const {
  constexpr size_t EmptyRun = 128;
  size_t ints = itemIdLevels.size() + emojis.size();
  EachTrack(*this, [&](const std::vector<int>& track) { ints += track.size(); });
  size_t shorts = useTimePos_y ? 0 : pos_y.size();
  for (const EncodedScore* score : {&treasure, &obstacle}) {
    ints += score->scoreSet.size() + score->timeIndex.size();
    shorts += score->scoreIndex.size();
  }
  const size_t keyPoints = useTimePos_y ? 8 + 4 * timePos_y.size() : 0;
  return FromToByte(static_cast<int>(EmptyRun + 4 * ints + 2 * shorts + keyPoints));
}

// The order of the writes is the format: DecodeFields reads the same fields in the same order, so
// a change here needs its match there.
FromToByte PlayData::Encode(bool useTimePos_y, float phyUpdateInterval, float jumpAcc_y) {
  const EncodedScore treasure = EncodeScore(treasureScore), obstacle = EncodeScore(obstacleScore);
  if (useTimePos_y) MakeTimePos_y(phyUpdateInterval, jumpAcc_y);
  FromToByte bytes = MakeEncodedBytes(useTimePos_y, treasure, obstacle);

  // The empty lists keep their place, because DecodeFields still reads a list at each of these
  // spots.
  bytes.WriteFloatList({});  // heights, as older runs kept them
  EachTrack(*this, [&](const std::vector<int>& track) { bytes.WriteIntList(track); });
  bytes.WriteIntList({});  // treasure and obstacle scores of older runs
  bytes.WriteIntList({});
  bytes.WriteInt(heroLevel);
  bytes.WriteInt(heroSkillLevel);
  bytes.WriteIntList(itemIdLevels);
  bytes.WriteFloat(outgameBuff_speed);
  bytes.WriteFloat(outgameBuff_damage);
  bytes.WriteFloat(outgameBuff_score);
  bytes.WriteInt(outgameBuff_hp);
  bytes.WriteIntList(emojis);
  bytes.WriteShortList(useTimePos_y ? std::span<const float>{} : pos_y);
  for (const EncodedScore* score : {&treasure, &obstacle}) {
    bytes.WriteIntList(score->scoreSet);
    bytes.WriteIntList(score->timeIndex);
    bytes.WriteShortList(score->scoreIndex);
  }
  // Without key points the bytes end before this, and by that DecodeFields knows that the heights
  // came as a list.
  if (useTimePos_y) {
    bytes.WriteFloat(accDelta_y);
    bytes.WriteFloatList(timePos_y);
  }
  return bytes;
}

// All or nothing: a failed read, a false from DecodeFields or too many heights leaves an empty
// run, not half of one.
bool PlayData::Decode(FromToByte& bytes) {
  Clear();
  if (DecodeFields(bytes) && !bytes.Failed() && pos_y.size() <= MaxHeights) return true;
  Clear();
  return false;
}

// Each early true marks a place where an older layout may end; the fields after it stay as Clear
// left them.
bool PlayData::DecodeFields(FromToByte& bytes) {
  constexpr int SmallestRun = 64;
  if (bytes.GetDataSize() < SmallestRun) return true;
  bytes.ReadFloatList(pos_y);
  EachTrack(*this, [&](std::vector<int>& track) { bytes.ReadIntList(track); });
  bytes.ReadIntList(treasureScore);
  if (!bytes.HasNextData()) return true;

  bytes.ReadIntList(obstacleScore);
  heroLevel = bytes.ReadInt();
  heroSkillLevel = bytes.ReadInt();
  bytes.ReadIntList(itemIdLevels);
  outgameBuff_speed = bytes.ReadFloat();
  outgameBuff_damage = bytes.ReadFloat();
  outgameBuff_score = bytes.ReadFloat();
  outgameBuff_hp = bytes.ReadInt();
  if (!bytes.HasNextData()) return true;

  bytes.ReadIntList(emojis);
  if (!bytes.HasNextData()) return true;

  // Read a second time on purpose: Encode leaves the first height list empty and puts the heights
  // here.
  bytes.ReadShortList(pos_y);
  for (std::vector<int>* track : {&treasureScore, &obstacleScore}) {
    EncodedScore score;
    bytes.ReadIntList(score.scoreSet);
    bytes.ReadIntList(score.timeIndex);
    bytes.ReadShortList(score.scoreIndex);
    if (!DecodeScore(*track, score)) return false;
  }
  if (!bytes.HasNextData()) return true;

  accDelta_y = bytes.ReadFloat();
  bytes.ReadFloatList(timePos_y);
  return ConvertTimePos_y(pos_y);
}

// The heights get their range only when they are written themselves, not when key points stand for
// them.
std::string PlayData::GetStr(bool useTimePos_y, float phyUpdateInterval, float jumpAcc_y) {
  if (pos_y.empty()) return {};
  if (!useTimePos_y) MakePosRange_y();
  return Encode(useTimePos_y, phyUpdateInterval, jumpAcc_y).ToStr();
}

bool PlayData::SetStr(std::string_view text) {
  FromToByte bytes(text);
  if (Decode(bytes) && ApplyPosRange_y()) return true;
  Clear();
  return false;
}

}  // namespace Veltharn::Run::Tool

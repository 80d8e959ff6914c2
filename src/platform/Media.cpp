#include "platform/Media.h"

#include <algorithm>

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/channel_layout.h>
#include <libavutil/imgutils.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace Veltharn::platform {

struct Media::State {
  AVFormatContext* file = nullptr;
  AVCodecContext* decoder = nullptr;
  int stream = -1;
  AVPacket* packet = av_packet_alloc();
  AVFrame* frame = av_frame_alloc();
  SwsContext* scaler = nullptr;

  ~State() {
    avcodec_free_context(&decoder);
    avformat_close_input(&file);
    av_packet_free(&packet);
    av_frame_free(&frame);
    sws_freeContext(scaler);
  }

  bool Start(AVMediaType kind) {
    if (decoder && decoder->codec_type == kind) return true;
    avcodec_free_context(&decoder);
    const AVCodec* codec = nullptr;
    stream = av_find_best_stream(file, kind, -1, -1, &codec, 0);
    if (stream < 0 || !codec) return false;
    decoder = avcodec_alloc_context3(codec);
    return decoder && avcodec_parameters_to_context(decoder, file->streams[stream]->codecpar) >= 0 &&
           avcodec_open2(decoder, codec, nullptr) >= 0;
  }

  // The next decoded frame of the chosen stream. Broken packets are skipped.
  bool Next() {
    for (;;) {
      const int got = avcodec_receive_frame(decoder, frame);
      if (got == 0) return true;
      if (got != AVERROR(EAGAIN)) return false;
      int read;
      while ((read = av_read_frame(file, packet)) >= 0 && packet->stream_index != stream)
        av_packet_unref(packet);
      avcodec_send_packet(decoder, read >= 0 ? packet : nullptr);
      av_packet_unref(packet);
    }
  }
};

Media::Media(std::unique_ptr<State> state) : state_(std::move(state)) {}
Media::~Media() = default;

std::unique_ptr<Media> Media::Open(const std::filesystem::path& file) {
  av_log_set_level(AV_LOG_QUIET);
  auto state = std::make_unique<State>();
  if (avformat_open_input(&state->file, file.c_str(), nullptr, nullptr) < 0 ||
      avformat_find_stream_info(state->file, nullptr) < 0)
    return nullptr;
  return std::unique_ptr<Media>(new Media(std::move(state)));
}

double Media::seconds() const {
  return std::max<int64_t>(state_->file->duration, 0) / static_cast<double>(AV_TIME_BASE);
}

void Media::Rewind() {
  av_seek_frame(state_->file, -1, 0, AVSEEK_FLAG_BACKWARD);
  if (state_->decoder) avcodec_flush_buffers(state_->decoder);
}

std::vector<int16_t> Media::ReadSound() {
  std::vector<int16_t> sound;
  if (!state_->Start(AVMEDIA_TYPE_AUDIO)) return sound;
  SwrContext* converter = nullptr;
  AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
  const AVCodecContext& decoder = *state_->decoder;
  AVChannelLayout from = decoder.ch_layout;
  if (from.order == AV_CHANNEL_ORDER_UNSPEC) av_channel_layout_default(&from, decoder.ch_layout.nb_channels);
  swr_alloc_set_opts2(&converter, &stereo, AV_SAMPLE_FMT_S16, SoundRate, &from, decoder.sample_fmt,
                      decoder.sample_rate, 0, nullptr);
  if (!converter || swr_init(converter) < 0) {
    swr_free(&converter);
    return sound;
  }
  const auto convert = [&](const uint8_t** data, int samples) {
    const size_t before = sound.size();
    const int room = std::max(swr_get_out_samples(converter, samples), 0);
    sound.resize(before + room * 2);
    uint8_t* out = reinterpret_cast<uint8_t*>(sound.data() + before);
    const int made = swr_convert(converter, &out, room, data, samples);
    sound.resize(before + std::max(made, 0) * 2);
  };
  while (state_->Next())
    convert(const_cast<const uint8_t**>(state_->frame->extended_data), state_->frame->nb_samples);
  convert(nullptr, 0);
  swr_free(&converter);
  return sound;
}

bool Media::ReadPicture(Pixels& picture, double& at) {
  if (!state_->Start(AVMEDIA_TYPE_VIDEO) || !state_->Next()) return false;
  const AVFrame& frame = *state_->frame;
  state_->scaler = sws_getCachedContext(state_->scaler, frame.width, frame.height,
                                        static_cast<AVPixelFormat>(frame.format), frame.width, frame.height,
                                        AV_PIX_FMT_BGRA, SWS_BILINEAR, nullptr, nullptr, nullptr);
  if (!state_->scaler) return false;
  if (picture.width != frame.width || picture.height != frame.height)
    picture = Pixels(frame.width, frame.height);
  uint8_t* const rows[] = {reinterpret_cast<uint8_t*>(picture.data.data())};
  const int pitch[] = {frame.width * 4};
  sws_scale(state_->scaler, frame.data, frame.linesize, 0, frame.height, rows, pitch);
  const AVRational unit = state_->file->streams[state_->stream]->time_base;
  at = frame.best_effort_timestamp == AV_NOPTS_VALUE ? 0 : frame.best_effort_timestamp * av_q2d(unit);
  return true;
}

}  // namespace Veltharn::platform

#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "display/geometry.h"
#include "platform/bitmap.h"
#include "resources/loaders.h"

namespace resources {

// Drawings that follow one another.
class FrameSequence {
 public:
  virtual ~FrameSequence() = default;
  virtual int totalFrames() const = 0;
  virtual display::Rect bounds(int frame) const = 0;  // of what it shows, around its origin
  // The frame's origin comes to `origin` in the bitmap.
  virtual void draw(int frame, const display::Point& origin, platform::Bitmap& onto) const = 0;
};

// What a resource library file holds, by class names: data alone, nothing in it is run.
class Library {
 public:
  virtual ~Library() = default;
  virtual const FrameSequence* mainSequence() const = 0;  // none where it is something else
  virtual const FrameSequence* getMC(std::string_view className) const = 0;
  virtual const platform::Bitmap* getBD(std::string_view className) const = 0;
};

// Gives nothing for a damaged file.
using LibraryReader = std::function<std::shared_ptr<const Library>(std::string_view bytes)>;

class SWFLoader final : public ALoader {
 public:
  SWFLoader(LibData file, LibraryReader reader)
      : ALoader(std::move(file)), reader_(std::move(reader)) {}
  const Library& library() const { return *library_; }  // once it is loaded

 private:
  std::string open() override {
    library_ = reader_ ? reader_(*bytes_) : nullptr;
    return library_ ? "" : "it is no library that can be read here";
  }

  const LibraryReader reader_;
  std::shared_ptr<const Library> library_;
};

}  // namespace resources

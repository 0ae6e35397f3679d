#include <atomic>
#include <cstring>
#include <fstream>
#include <iostream>
#include <mutex>
#include <thread>
#include <unistd.h>

#include "art_builder/drawing.h"
#include "art_builder/expression.h"
#include "art_builder/packing.h"

namespace fs = std::filesystem;
using namespace art;

namespace {

const fs::path OUT = MORVANE_FILES;
const fs::path NOTES = OUT / ".art";  // what was built from what

// Runs the work for each number below `count` on all cores.
template <class Work>
void onAllCores(std::size_t count, std::vector<std::string>& faults, Work work) {
  std::atomic<std::size_t> next = 0;
  std::mutex faultsGuard;
  std::vector<std::jthread> threads;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) {
    threads.emplace_back([&] {
      for (std::size_t at = next++; at < count; at = next++) {
        try {
          work(at);
        } catch (const std::exception& fault) {
          std::lock_guard guard(faultsGuard);
          faults.emplace_back(fault.what());
        }
      }
    });
  }
}

class Hash {
 public:
  void add(std::string_view bytes) {
    std::size_t at = 0;
    for (; at + 8 <= bytes.size(); at += 8) {
      std::uint64_t word;
      std::memcpy(&word, bytes.data() + at, 8);
      mix(word);
    }
    for (; at < bytes.size(); ++at) mix(static_cast<unsigned char>(bytes[at]));
    mix(bytes.size());
  }
  std::string text() const { return std::to_string(value_); }

 private:
  void mix(std::uint64_t word) {
    value_ = (value_ ^ word) * 0x9E3779B97F4A7C15u;
    value_ ^= value_ >> 32;
  }
  std::uint64_t value_ = 0xCBF29CE484222325u;
};

// The fonts and the tool itself count for every recipe.
Hash common() {
  Hash hash;
  for (const fs::path& folder : {OUT / "fonts", fs::path(ART_BUILDER_SOURCES)}) {
    std::vector<fs::path> files(fs::directory_iterator(folder), {});
    std::ranges::sort(files);
    for (const fs::path& file : files) hash.add(readFile(file));
  }
  return hash;
}

void write(const fs::path& file, std::string_view bytes) {
  fs::path draft = file;
  draft += "." + std::to_string(getpid());
  std::ofstream out(draft, std::ios::binary);
  out << bytes;
  out.close();
  if (!out) throw Fault("can't write " + draft.string());
  fs::rename(draft, file);
}

void writeAtlas(const std::string& name, const std::vector<Drawn>& drawn) {
  Packed packed = pack(drawn);
  fs::path first = OUT / (name + "_etc.atf");
  write(first, display::packPages(packed.pages));
  for (const char* suffix : {"_dxt.atf", "_pvr.atf", ".png"}) {
    fs::path file = OUT / (name + suffix);
    fs::path draft = file;
    draft += "." + std::to_string(getpid());
    fs::create_hard_link(first, draft);
    fs::rename(draft, file);
    fs::remove(draft);  // stays when both were the same file already
  }
  write(OUT / (name + ".xml"), display::describePictures(packed.pictures));
}

struct Job {
  Recipe recipe;
  std::string hash;
  std::vector<Drawn> drawn;

  bool upToDate() const {
    std::ifstream note(NOTES / recipe.name);
    std::string built;
    if (!(note >> built) || built != hash) return false;
    if (recipe.atlas) return fs::exists(OUT / (recipe.name + ".xml"));
    return std::ranges::all_of(recipe.pictures,
                               [](const Picture& one) { return fs::exists(OUT / one.name); });
  }
};

std::vector<std::string> build(const Studio& studio) {
  std::vector<std::string> faults;
  std::vector<Job> jobs;
  const Hash all = common();
  for (const auto& entry : fs::directory_iterator(ART_FOLDER)) {
    if (entry.path().extension() != ".xml") continue;
    std::size_t before = faults.size();
    Job job;
    job.recipe = studio.read(entry.path(), faults);
    Hash hash = all;
    for (const Picture& picture : job.recipe.pictures) {
      hash.add(picture.name);
      hash.add(picture.svg);
      hash.add(picture.whole ? "whole" : "cut");
    }
    job.hash = hash.text();
    if (faults.size() == before && !job.upToDate()) jobs.push_back(std::move(job));
  }

  std::vector<std::pair<Job*, std::size_t>> pictures;
  for (Job& job : jobs) {
    job.drawn.resize(job.recipe.pictures.size());
    for (std::size_t at = 0; at < job.drawn.size(); ++at) pictures.emplace_back(&job, at);
  }
  onAllCores(pictures.size(), faults, [&](std::size_t at) {
    auto [job, index] = pictures[at];
    const Picture& picture = job->recipe.pictures[index];
    if (job->recipe.atlas) {
      job->drawn[index] = {picture.name, draw(picture), picture.whole};
    } else {
      writePicture(draw(picture), OUT / picture.name);
    }
  });
  if (!faults.empty()) return faults;
  onAllCores(jobs.size(), faults, [&](std::size_t at) {
    const Job& job = jobs[at];
    if (job.recipe.atlas) writeAtlas(job.recipe.name, job.drawn);
    write(NOTES / job.recipe.name, job.hash);
    std::cout << "Drew " + std::to_string(job.drawn.size()) + " pictures of " + job.recipe.name +
                     "\n";
  });
  return faults;
}

}  // namespace

int main(int count, char** words) try {
  const std::vector<std::string> arguments(words + 1, words + count);
  useFonts(OUT / "fonts", NOTES);
  const Studio studio(ART_FOLDER, ICONS_FILE);
  std::vector<std::string> faults;
  if (arguments.empty()) {
    faults = build(studio);
  } else if ((arguments.size() == 3 || arguments.size() == 4) && arguments[0] == "--sheet") {
    Recipe recipe = studio.read(arguments[2], faults);
    if (arguments.size() == 4) {
      std::erase_if(recipe.pictures, [&](const Picture& one) { return one.name != arguments[3]; });
    }
    drawSheet(recipe.pictures, arguments[1]);
  } else if (arguments.size() == 3 && arguments[0] == "--icons") {
    drawSheet(studio.iconsLike(arguments[2]).pictures, arguments[1]);
  } else {
    std::cerr
        << "art_builder                                     builds what has changed\n"
           "art_builder --sheet FILE.png RECIPE.xml [NAME]  draws a recipe's pictures, or one\n"
           "art_builder --icons FILE.png WORD               draws the icons with that word\n";
    return 2;
  }
  for (const std::string& fault : faults) std::cerr << fault << '\n';
  return faults.empty() ? 0 : 1;
} catch (const std::exception& fault) {
  std::cerr << fault.what() << '\n';
  return 1;
}

/*
 * Builds the recipes whose hash differs from the one noted at the last build, or whose files are
 * missing. The hash covers the makers' folders and each picture's contents, so a change in either
 * causes a new build. The work goes in two passes over all cores: first every picture of the
 * outdated recipes is drawn, then atlases are packed and the new hashes noted. The second pass
 * starts only if the first had no faults. Pictures for atlases are also kept one by one, so that a
 * changed atlas redraws only what differs.
 */
#include "art_builder/builder.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <fstream>
#include <iostream>
#include <mutex>
#include <thread>

#include "art_builder/drawing.h"
#include "art_builder/files.h"
#include "art_builder/packing.h"
#include "platform/compress.h"

namespace art {
namespace {

namespace fs = std::filesystem;

// Does the work for each number below `count`, on all cores.
template <class Work>
void onAllCores(std::size_t count, std::vector<std::string>& faults, Work work) {
  // The threads share this counter, and each takes the next number when it has finished one, so
  // slow items don't hold up the others. `threads` is declared last and so destroyed first: its
  // jthreads join there, while the counter and the lock still exist, and the function returns only
  // when all work is done.
  std::atomic<std::size_t> next = 0;
  std::mutex guard;
  std::vector<std::jthread> threads;
  // hardware_concurrency() may return 0 when the number is unknown, and one thread is still needed
  // then.
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) {
    threads.emplace_back([&] {
      for (std::size_t at = next++; at < count; at = next++) {
        // An exception that left the thread's function would end the whole program, so it becomes
        // a line in `faults` and the thread goes on with the next number.
        try {
          work(at);
        } catch (const std::exception& fault) {
          const std::lock_guard lock(guard);
          faults.emplace_back(fault.what());
        }
      }
    });
  }
}

// A running 64-bit hash in which order matters. Copying it branches off: the makers' hash is
// computed once and then continued separately for each recipe and picture.
class Hash {
 public:
  void add(std::string_view bytes) {
    // The length goes in first, so that "ab" and "c" don't give the same result as "a" and "bc".
    std::uint64_t word = bytes.size();
    mix(word);
    for (; bytes.size() >= sizeof word; bytes.remove_prefix(sizeof word)) {
      // Copied, since the text need not be aligned for a 64-bit read.
      std::memcpy(&word, bytes.data(), sizeof word);
      mix(word);
    }
    for (const char byte : bytes) mix(std::uint8_t(byte));
  }
  std::string text() const { return std::to_string(value_); }

 private:
  void mix(std::uint64_t word) {
    value_ = (value_ ^ word) * 0x9E3779B97F4A7C15u;
    // Multiplying carries changes only towards the higher bits; this brings them back down to the
    // lower ones.
    value_ ^= value_ >> 32;
  }
  std::uint64_t value_ = 0;
};

Hash hashOf(const std::vector<fs::path>& folders) {
  Hash hash;
  for (const fs::path& folder : folders) {
    std::vector<fs::path> files(fs::directory_iterator(folder), {});
    // A directory is listed in no fixed order, and another order would give another hash for the
    // same files.
    std::ranges::sort(files);
    for (const fs::path& file : files) hash.add(readFile(file));
  }
  return hash;
}

// An atlas is written whole, but most of its pictures are as they were the last time. So each is
// kept in `file`, behind the hash of what it was drawn from.
platform::Bitmap drawOrRecall(const Picture& picture, Hash makers, const fs::path& file) {
  makers.add(picture.svg);
  // The line break ends the number, so that a hash of 12 is not found at the start of 123.
  const std::string head = makers.text() + '\n';
  const std::size_t size = std::size_t(picture.width) * picture.height * 4;
  const std::string kept = fs::exists(file) ? readFile(file) : "";
  if (kept.starts_with(head)) {
    const auto pixels = platform::unpack(std::string_view(kept).substr(head.size()), size);
    // Kept pixels that don't unpack, or not to the expected size, are ignored, and the picture is
    // drawn again and replaced.
    if (pixels && pixels->size() == size)
      return {picture.width, picture.height, {pixels->begin(), pixels->end()}};
  }
  platform::Bitmap drawn = draw(picture);
  writeFile(file, head + platform::pack(std::string(drawn.rgba.begin(), drawn.rgba.end())));
  return drawn;
}

// One recipe that has to be built.
struct Job {
  Recipe recipe;
  std::string hash;
  std::vector<Drawn> drawn;

  // The hash of what was built last lies beside the files.
  fs::path note(const fs::path& out) const { return out / ".art" / recipe.name; }

  bool isBuilt(const fs::path& out) const {
    // Stays empty if there is no note yet, which never equals a hash, as that has at least one
    // digit.
    std::string built;
    std::ifstream(note(out)) >> built;
    if (built != hash) return false;
    // Only the .xml is looked for, the last file that writeAtlas writes.
    if (recipe.atlas) return fs::exists(out / (recipe.name + ".xml"));
    return std::ranges::all_of(recipe.pictures,
                               [&](const Picture& one) { return fs::exists(out / one.name); });
  }

  // Each kind of device asks for its own name; the file is the same.
  void writeAtlas(const fs::path& out) const {
    const Packed packed = pack(drawn);
    const fs::path texture = out / (recipe.name + "_etc.atf");
    writeFile(texture, display::packPages(packed.pages));
    for (const char* suffix : {"_dxt.atf", "_pvr.atf", ".png"})
      replaceFile(out / (recipe.name + suffix),
                  [&](const fs::path& draft) { fs::create_hard_link(texture, draft); });
    writeFile(out / (recipe.name + ".xml"), display::describePictures(packed.pictures));
  }
};

std::vector<Job> jobsIn(const Studio& studio, const fs::path& recipes, const Hash& makers,
                        const fs::path& out, std::vector<std::string>& faults) {
  std::vector<Job> jobs;
  for (const auto& entry : fs::directory_iterator(recipes)) {
    const bool isAtlas = entry.is_directory() && entry.path().filename() != "shapes";
    if (!isAtlas && entry.path().extension() != ".xml") continue;
    // A recipe that adds faults while it is read gets no job, but the other recipes are still
    // built.
    const std::size_t before = faults.size();
    Job job{studio.read(entry.path(), faults), {}, {}};
    Hash hash = makers;
    for (const Picture& picture : job.recipe.pictures) {
      hash.add(picture.name);
      hash.add(picture.frame ? "frame" : "picture");
      hash.add(picture.packed ? "packed" : "plain");
      hash.add(picture.svg);
    }
    job.hash = hash.text();
    job.drawn.resize(job.recipe.pictures.size());
    if (faults.size() == before && !job.isBuilt(out)) jobs.push_back(std::move(job));
  }
  return jobs;
}

}  // namespace

std::vector<std::string> build(const Studio& studio, const fs::path& recipes,
                               const std::vector<fs::path>& makers, const fs::path& out) {
  std::vector<std::string> faults;
  const Hash madeBy = hashOf(makers);
  std::vector<Job> jobs = jobsIn(studio, recipes, madeBy, out, faults);
  // Holds pointers into `jobs`, which must not grow or move from here on.
  std::vector<std::pair<Job*, std::size_t>> pictures;
  for (Job& job : jobs)
    for (std::size_t at = 0; at < job.drawn.size(); ++at) pictures.emplace_back(&job, at);

  // Kept apart from the faults of reading, which must not stop the second pass for the sound
  // recipes.
  std::vector<std::string> drawingFaults;
  onAllCores(pictures.size(), drawingFaults, [&](std::size_t at) {
    const auto [job, index] = pictures[at];
    const Picture& picture = job->recipe.pictures[index];
    if (job->recipe.atlas) {
      const fs::path kept = out / ".art/drawn" / job->recipe.name / picture.name;
      // Each thread writes only its own element, and jobsIn has already given the vector its full
      // size, so no lock is needed.
      job->drawn[index] = {picture.name, picture.source, drawOrRecall(picture, madeBy, kept),
                           picture.frame};
    } else {
      writePicture(picture, out / picture.name);
    }
  });
  if (drawingFaults.empty()) {
    onAllCores(jobs.size(), drawingFaults, [&](std::size_t at) {
      const Job& job = jobs[at];
      if (job.recipe.atlas) job.writeAtlas(out);
      // Noted last: if anything above throws, the old hash stays and the next run builds the
      // recipe again.
      writeFile(job.note(out), job.hash);
      std::cout << job.recipe.name + ": " + std::to_string(job.drawn.size()) + " pictures\n";
    });
  }
  faults.insert(faults.end(), drawingFaults.begin(), drawingFaults.end());
  return faults;
}

}  // namespace art

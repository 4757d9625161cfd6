/*
 * Packs pictures into shared textures, and gives large ones a texture of their own. add() looks
 * for room with place(), opens a new page if there is none, and uploads the picture with a border
 * of one pixel; release() frees the room and joins it with free neighbours. A page is divided into
 * shelves from top to bottom and a shelf into spans from left to right, both without gaps. A
 * returned Slot leaves out the border, so release() steps back by one to find the span. All but
 * changes() and hasWhite() may need the GL context.
 */
#include "engine/draw/Atlas.h"

#include <GLES3/gl3.h>

#include <memory>

#include "engine/draw/Gl.h"

namespace engine::atlas {
namespace {

constexpr int side = 2048;   // of a shared texture
constexpr int limit = 1024;  // what is wider or higher gets a texture of its own
unsigned added = 0;

struct Span {
  int x, width;
  bool used;
};
/// One row of pictures of similar height.
struct Shelf {
  int y, height;
  std::vector<Span> spans;
  // Relies on release() joining free neighbours: a shelf without pictures is always a single span.
  bool empty() const { return spans.size() == 1 && !spans[0].used; }
};
struct Page : Texture {
  std::vector<Shelf> shelves;  // from the top, without gaps
  bool shared = true;
};

// Never deleted, so it is still there when other static objects release their slots at exit. Slots
// point to pages, and the unique_ptrs keep a page's address when the list grows.
std::vector<std::unique_ptr<Page>>& pages() {
  static auto& list = *new std::vector<std::unique_ptr<Page>>;
  return list;
}

// Rounds up, so that pictures of nearly the same height share shelves: 30 becomes 32, 50 becomes
// 56 and 100 becomes 128.
int classOf(int height) {
  const int step = height <= 32 ? 4 : height <= 96 ? 8 : height <= 256 ? 32 : 64;
  return (height + step - 1) / step * step;
}

/// The span takes `width` from its left; false when no span has room.
bool take(Shelf& shelf, int width, int& x) {
  for (size_t i = 0; i < shelf.spans.size(); i++) {
    Span& span = shelf.spans[i];
    if (span.used || span.width < width) continue;
    x = span.x;
    // Taking 30 from a span of 100 leaves a free one of 70 to its right. The insert comes last,
    // since it may move the spans and `span` with them.
    const Span rest{span.x + width, span.width - width, false};
    span.width = width;
    span.used = true;
    if (rest.width > 0) shelf.spans.insert(shelf.spans.begin() + long(i) + 1, rest);
    return true;
  }
  return false;
}

bool place(Page& page, int width, int height, Slot& slot) {
  const int fit = classOf(height);
  const auto found = [&](Shelf& shelf) {
    if (!take(shelf, width, slot.x)) return false;
    slot.y = shelf.y;
    return true;
  };
  // Shelves of the right height come first; only then is an empty one cut to size.
  for (Shelf& shelf : page.shelves)
    if (shelf.height == fit && found(shelf)) return true;
  for (size_t i = 0; i < page.shelves.size(); i++) {
    if (!page.shelves[i].empty() || page.shelves[i].height < fit) continue;
    // Cutting 56 from an empty shelf of 2044 leaves one of 1988 below it, so the shelves still
    // fill the page.
    const int left = std::exchange(page.shelves[i].height, fit) - fit;
    if (left > 0)
      page.shelves.insert(page.shelves.begin() + long(i) + 1,
                          Shelf{page.shelves[i].y + fit, left, {{0, page.width, false}}});
    return found(page.shelves[i]);
  }
  return false;
}

Page& addPage(int width, int height, bool shared) {
  auto page = std::make_unique<Page>();
  page->id = gl::makeTexture(width, height, nullptr);
  page->width = width;
  page->height = height;
  page->shared = shared;
  page->shelves = {{0, height, {{0, width, false}}}};
  if (shared) {
    // Each shared page begins with a white block in its top left corner, which hasWhite()
    // promises. Its slot is given to nobody, so it is never released.
    const std::vector<Pixel> whites(16, {255, 255, 255, 255});
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 4, 4, GL_RGBA, GL_UNSIGNED_BYTE, whites.data());
    Slot first;
    place(*page, 4, 4, first);
  }
  pages().push_back(std::move(page));
  return *pages().back();
}

void upload(const Slot& slot, const Pixel* pixels, int width, int height, int stride, Edge edge) {
  std::vector<Pixel> out(size_t(slot.width) * size_t(slot.height));
  for (int y = 0; y < slot.height; y++)
    for (int x = 0; x < slot.width; x++) {
      // Shifted by one for the border. For a picture 10 wide, x runs from 0 to 11 and reads
      // columns 0, 0 to 9, and 9 again; with Edge::Clear the border is not filled from the
      // picture.
      const int fromX = std::clamp(x - 1, 0, width - 1), fromY = std::clamp(y - 1, 0, height - 1);
      if (edge == Edge::Clear && (fromX != x - 1 || fromY != y - 1)) continue;
      const Pixel p = pixels[fromY * stride + fromX];
      // Multiplies the colour by its alpha and rounds: 200 at alpha 128 becomes 100.
      const auto part = [&](int v) { return uint8_t((v * p.a + 127) / 255); };
      out[size_t(y) * size_t(slot.width) + size_t(x)] = {part(p.r), part(p.g), part(p.b), p.a};
    }
  glBindTexture(GL_TEXTURE_2D, slot.texture->id);
  glTexSubImage2D(GL_TEXTURE_2D, 0, slot.x, slot.y, slot.width, slot.height, GL_RGBA, GL_UNSIGNED_BYTE, out.data());
}

}  // namespace

Slot add(const Pixel* pixels, int width, int height, int stride, Edge edge) {
  // The border counts towards the limit: a picture 1022 wide can still share a texture, one of
  // 1023 can't.
  Slot slot{nullptr, 0, 0, width + 2, height + 2};
  const bool shared = slot.width <= limit && slot.height <= limit;
  if (shared)
    for (const auto& page : pages())
      if (!slot.texture && page->shared && place(*page, slot.width, slot.height, slot)) slot.texture = page.get();
  if (!slot.texture) {
    Page& page = shared ? addPage(side, side, true) : addPage(slot.width, slot.height, false);
    // Can't fail: the slot is at most 1024 each way, and a new page has 2044 free rows below the
    // white block.
    if (shared) place(page, slot.width, slot.height, slot);
    slot.texture = &page;
  }
  upload(slot, pixels, width, height, stride, edge);
  added++;
  return {slot.texture, slot.x + 1, slot.y + 1, width, height};
}

void release(const Slot& slot) {
  const auto page =
      std::find_if(pages().begin(), pages().end(), [&](const auto& p) { return p.get() == slot.texture; });
  if (page == pages().end()) return;
  if (!(*page)->shared) {
    if (gl::isReady()) glDeleteTextures(1, &(*page)->id);
    pages().erase(page);
    return;
  }
  auto& shelves = (*page)->shelves;
  for (size_t i = 0; i < shelves.size(); i++) {
    if (shelves[i].y != slot.y - 1) continue;
    auto& spans = shelves[i].spans;
    for (Span& span : spans)
      if (span.x == slot.x - 1) span.used = false;
    // After a join `k` stays, because the next span has moved into its place.
    for (size_t k = 1; k < spans.size();)
      if (!spans[k].used && !spans[k - 1].used) {
        spans[k - 1].width += spans[k].width;
        spans.erase(spans.begin() + long(k));
      } else {
        k++;
      }
    break;
  }
  // Joins empty shelves as well, so that their rows can be cut to other heights again.
  for (size_t i = 1; i < shelves.size();)
    if (shelves[i].empty() && shelves[i - 1].empty()) {
      shelves[i - 1].height += shelves[i].height;
      shelves.erase(shelves.begin() + long(i));
    } else {
      i++;
    }
}

unsigned changes() { return added; }

const Texture* any() {
  for (const auto& page : pages())
    if (page->shared) return page.get();
  return &addPage(side, side, true);
}

// Only for textures that come from here, since the cast takes each one for a Page.
bool hasWhite(const Texture* texture) { return texture && static_cast<const Page*>(texture)->shared; }

}  // namespace engine::atlas

#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/Drawable.h"

class SceneObject;

// Everything visible in the world, in drawing order. It is collected for each frame, reusing the same memory.
class DrawList {
 public:
  // Draws the objects whose layer has its bit in `layers`.
  void Draw(Painter& painter, std::uint32_t layers);

 private:
  // The effects of the groups above an object.
  struct Surroundings {
    float opacity;
    Painter::Box clip;
  };
  // Either a drawable or a group, which has a list of its own.
  struct Part {
    int layer, order;
    float depth;
    int place;  // in the hierarchy
    const Drawable* drawable;
    int group;
    Surroundings surroundings;

    bool operator<(const Part& o) const;
  };
  struct Group {
    bool sortsByDepth = true;
    std::vector<Part> parts;
  };

  void Gather(const SceneObject& object, int group, Surroundings surroundings);
  void AddPart(int group, const SceneObject& object, SortingLayer layer, int order, const Drawable* drawable, int inner,
               const Surroundings& surroundings);
  int NewGroup(bool sortsByDepth);
  void DrawGroupOf(int group);

  Painter* painter = nullptr;
  std::uint32_t layers = 0;
  int nextPlace = 0;
  std::vector<Group> groups;
  int groupCount = 0;
};

// Makes scenes, templates and panels from content files: short XML trees of objects, components and values.
// docs/panels.md shows how they are written.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

class SceneSource;

/// A mistake in a content file.
struct ContentError {
    std::string file;
    int line = 0;
    std::string text;
    std::string Line() const { return file + ":" + std::to_string(line) + ": " + text; }
};

class Loader {
public:
    /// Makes the tree of a panel or template file below `store`, off. What is wrong in it is left out and
    /// reported. None when the file can't be read at all.
    static Ref<Object> Load(const std::string& file, Object& store, std::vector<ContentError>& errors);
    /// A template of a set, made when it is asked for; or just a further name for the template `of`.
    struct SetEntry {
        std::string name, of;
        std::function<Ref<Object>(Object& store, std::vector<ContentError>& errors)> make;
    };
    /// What a file of several templates (<templates>) holds. <names template="A" also="B,C"/> there gives
    /// further names.
    static std::vector<SetEntry> ReadSet(const std::string& file, std::vector<ContentError>& errors);
    /// Makes a scene in pieces, one top object a step. Its errors are logged, or go to `errors`.
    static std::unique_ptr<SceneSource> OpenScene(const std::string& file,
                                                  std::vector<ContentError>* errors = nullptr);

    /// Reads the shared parts and the named values of these files. Each definition replaces an older one.
    static void ReadParts(const std::vector<std::string>& files, std::vector<ContentError>& errors);
    /// How many elements, controls and operations were left out so far, because a layout asks for them in
    /// vain.
    static int LeftOut();
    /// Makes each part once as it is without any attributes.
    static void TryParts(Object& store, std::vector<ContentError>& errors);
    static void ForgetParts();
    /// The text with the named values ("{gold}") put in.
    static std::string FillIn(std::string text);
    static std::vector<std::string> PartNames();
    /// How a part is used: its element with all parameters and their defaults.
    static std::string PartHelp(const std::string& name);
};

/// The candidate that looks most like `name`, as " (did you mean X?)"; "" when none comes near.
std::string DidYouMean(std::string_view name, const std::vector<std::string>& candidates);

}  // namespace engine

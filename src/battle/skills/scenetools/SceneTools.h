// Components with which a scene prepares its shapes for drawing.
#pragma once
#include "shell/base/Prelude.h"

class ReducMemory;

/// Keeps the places of a subtree's renderers in the baked light, and gives them back each time it is shown.
class RecordSceneInfo : public Component {
public:
    std::string Tips = "Run RecordInfo to store the scene's baked light";
    List<int> lightmapIndex;  ///< one for each renderer, in the order of the tree
    List<Vec4> lightmapScaleOffset;
    Ref<Object> Parent;

    /// Appends to the lists.
    void RecordInfo();
    /// Renderers past the end of the lists stay as they are.
    void ReadInfo();

private:
    void OnShown() override { ReadInfo(); }
};

/// Each time it is shown, the shapes that are on below it become one shape for each material, on its own
/// object.
class SceneCombine : public Component {
public:
    Ref<Object> go;
    bool isSame = false, haveCombine = false;

private:
    void OnShown() override;
};

/// Once, for a figure: the shapes on each joint become one for each material, and go on moving with that
/// joint.
class CombineMesh : public Component {
public:
    Ref<Object> go;       ///< the top joint; left out: its own object
    bool isSame = false;  ///< all take the first material
    bool haveCombine = false;

private:
    void OnShown() override;
};

/// Marks the shapes below it as standing still. The renderer draws equal shapes together in any case.
class StaticCombine : public Component {
    void OnCreated() override;
};

/// Only carries references.
class PrefabCompent : public Component {
public:
    Ref<ReducMemory> reduceMemo;
    List<Ref<Object>> Middle, Low;
};

/*
 * Prepares a scene's shapes for drawing when their objects are created or shown. The combiners
 * work in three steps: collect the shapes that are on, sort them into groups by carrier and
 * material, then give each carrier one merged renderer for each group. The sources are taken away
 * before the merged renderers are added. Apart from that, places in the baked light are written
 * back to renderers by their position in the tree, so the tree must keep its order between
 * recording and reading.
 */
#include "battle/skills/scenetools/SceneTools.h"

#include "engine/render/Mesh.h"
#include "engine/render/Renderers.h"
#include "shell/GameManager.h"

FIELDS(RecordSceneInfo) {
    FIELD(Tips);
    FIELD(lightmapIndex);
    FIELD(lightmapScaleOffset);
    FIELD_OPTIONAL(Parent);
    OPERATION(RecordInfo);
}
FIELDS(SceneCombine) {
    FIELD_OPTIONAL(go);
    FIELD(isSame);
    FIELD(haveCombine);
}
FIELDS(CombineMesh) {
    FIELD_OPTIONAL(go);
    FIELD(isSame);
    FIELD(haveCombine);
}
FIELDS(StaticCombine) {}
FIELDS(PrefabCompent) {
    FIELD_OPTIONAL(reduceMemo);
    FIELD(Middle);
    FIELD(Low);
}

namespace {

/// Shapes that become one: they share their material and the object that will carry them.
struct Group {
    Ref<Object> carrier;
    MaterialPtr material;
    List<std::pair<std::shared_ptr<const Mesh>, Mat4>> parts;
};

// A shape without a mesh of its own is looked up by its shape name; if that finds nothing either,
// it joins no group. Groups are searched in a line, and a new one is opened at the end for a pair
// of carrier and material not met before.
void AddToGroup(List<Group>& groups, const MeshRenderer& shape, Ref<Object> carrier,
                const MaterialPtr& material) {
    std::shared_ptr<const Mesh> mesh = shape.mesh ? shape.mesh : Mesh::Find(shape.shape);
    if (!mesh) return;
    auto group = std::ranges::find_if(
        groups, [&](const Group& g) { return g.carrier == carrier && g.material == material; });
    if (group == groups.end()) group = groups.insert(group, {carrier, material, {}});
    // The matrix takes the shape from its own space through the world into the carrier's. With a
    // carrier at x = 10 and a shape at x = 12, neither turned nor scaled, the part sits at x = 2
    // of the merged mesh.
    group->parts.emplace_back(mesh, carrier->ToWorld().Inverse() * shape.Owner().ToWorld());
}

void MergeGroups(const List<Group>& groups) {
    for (const Group& group : groups) {
        Ref<MeshRenderer> merged = group.carrier->Add<MeshRenderer>();
        merged->mesh = Mesh::Merge(group.carrier->Name(), group.parts);
        merged->sharedMaterial = group.material;
    }
}

}  // namespace

void RecordSceneInfo::RecordInfo() {
    for (const Ref<Renderer>& renderer : (Parent ? *Parent : Owner()).GetAllBelow<Renderer>(true)) {
        lightmapIndex.push_back(renderer->lightmapIndex);
        lightmapScaleOffset.push_back(renderer->lightmapScaleOffset);
    }
}

void RecordSceneInfo::ReadInfo() {
    int k = 0;
    for (const Ref<Renderer>& renderer : (Parent ? *Parent : Owner()).GetAllBelow<Renderer>(true)) {
        // Both lists are checked, as `k` indexes them side by side.
        if (!lightmapIndex.HasIndex(k) || !lightmapScaleOffset.HasIndex(k)) return;
        renderer->lightmapIndex = lightmapIndex[k];
        renderer->lightmapScaleOffset = lightmapScaleOffset[k++];
    }
}

/// The shapes whose objects are switched on from `top` downwards; those below a component that is being shown
/// don't count as on yet.
static void CollectShapes(const Object& top, List<Ref<MeshRenderer>>& shapes) {
    // An object's shapes come before those of its children; CombineMesh relies on this order.
    for (const Ref<MeshRenderer>& shape : top.GetAll<MeshRenderer>()) shapes.push_back(shape);
    for (int i = 0; i < top.ChildCount(); i++)
        if (top.Child(i)->IsOnSelf()) CollectShapes(*top.Child(i), shapes);
}

void SceneCombine::OnShown() {
    List<Ref<MeshRenderer>> shapes;
    CollectShapes(Owner(), shapes);
    List<Group> groups;
    for (const Ref<MeshRenderer>& shape : shapes) {
        AddToGroup(groups, *shape, &Owner(), shape->sharedMaterial);
        // The own object carries the result, so only its renderer goes; switching the object off
        // would hide the merged shape too.
        if (&shape->Owner() == &Owner())
            shape->Remove();
        else
            shape->Owner().SetOn(false);
    }
    MergeGroups(groups);
}

void CombineMesh::OnShown() {
    // The flag is set even when a renderer on the own object ends the work here, so later shows
    // don't try again.
    if (std::exchange(haveCombine, true) || Owner().Get<MeshRenderer>()) return;
    List<Ref<MeshRenderer>> shapes;
    CollectShapes(go ? *go : Owner(), shapes);
    List<Group> groups;
    for (const Ref<MeshRenderer>& shape : shapes) {
        Object& part = shape->Owner();
        // An object with children counts as a joint and carries its own shape; a leaf hands its
        // shape to its parent. This is settled for all shapes before the next loop destroys
        // objects, which could turn a joint into a leaf.
        AddToGroup(groups, *shape, part.ChildCount() > 0 ? &part : part.Parent(),
                   (isSame ? shapes[0] : shape)->sharedMaterial);
    }
    for (const Ref<MeshRenderer>& shape : shapes) {
        Object& part = shape->Owner();
        shape->Remove();
        // Parents come first in the list, so a joint still has its children when its turn comes
        // and survives as a carrier. A leaf goes only once its last component is gone.
        if (part.ChildCount() == 0 && part.Components().empty()) part.Destroy();
    }
    MergeGroups(groups);
}

void StaticCombine::OnCreated() {
    for (const Ref<MeshRenderer>& shape : Owner().GetAllBelow<MeshRenderer>(true)) shape->isStatic = true;
}

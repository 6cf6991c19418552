/*
 * Creates the markers for buildings and obstacles. Each method passes Show a new marker and a
 * callback that attaches it to its owner; attaching sets the anchors and starts loading the
 * template. Until that has finished, the returned marker has no UI.
 */
namespace Client;

public sealed partial class HeadManager
{
    public BuildingHead createBuildingHead(BaseModel owner, BuildingVo data) => Show(new BuildingHead(data), head => head.AddToParent(owner));
    /// <summary>
    /// For a node, the anchors are its children "head" and "bottom", or the node itself where one
    /// is missing.
    /// </summary>
    public BuildingHead createBuildingHead(Node owner, BuildingVo data) => Show(new BuildingHead(data), head => head.AddToParent(owner));
    public BuildingBeAttackHead createBuildingBeAttackHead(BaseModel owner, BuildingVo data) => Show(new BuildingBeAttackHead(data), head => head.AddToParent(owner));
    public BuildingEditorActionHead createBuildingActionHead(BaseModel owner, BuildingVo data) => Show(new BuildingEditorActionHead(data), head => head.AddToParent(owner));
    public BuildingEditorRemoveHead createBuildingRemoveHead(BaseModel owner, BuildingVo data) => Show(new BuildingEditorRemoveHead(data), head => head.AddToParent(owner));
    public BuildingEditorRemoveHead createBuildingRemoveHead(Node owner, BuildingVo data) => Show(new BuildingEditorRemoveHead(data), head => head.AddToParent(owner));
    public BuildingEditorCleanUpHead createBuildingCleanUpHead(BaseModel owner, BuildingVo data) => Show(new BuildingEditorCleanUpHead(data), head => head.AddToParent(owner));
    public BuildingEditorCleanUpHead createBuildingCleanUpHead(Node owner, BuildingVo data) => Show(new BuildingEditorCleanUpHead(data), head => head.AddToParent(owner));
}

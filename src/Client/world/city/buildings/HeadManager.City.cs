/*
 * Creates a building's marker and attaches it to the building's model or, without one, to a scene
 * node.
 */
namespace Client;

// Signs of the city.
public sealed partial class HeadManager
{
    public BuildingHead createBuildingHead(BaseModel owner, BuildingVo data) => Show(new BuildingHead(data), head => head.AddToParent(owner));
    public BuildingHead createBuildingHead(Node owner, BuildingVo data) => Show(new BuildingHead(data), head => head.AddToParent(owner));
}

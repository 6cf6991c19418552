namespace Client;

/// <summary>The base class for markers above heroes in the town.</summary>
public abstract class InterationSign(string template, SignRank rank) : CitySign(template)
{
    public override void updatePos()
    {
        // Hides the marker in the town editor, where the player wants to touch the objects behind it.
        setVisible(!BuildingCityManager.Instance.GetIsInBuildingEditor());
        Place(m_head, m_topform, m_bottomform, rank);
    }
}

public sealed partial class HeadManager
{
    public BuildingInteraCreatureHead createBuildingInteraCreatureHead(BaseModel owner, BaseData hero, int interId) =>
        Show(new BuildingInteraCreatureHead(hero, interId), head => head.AddToParent(owner));

    public BuildingInteraResultHead createBuildingInteraFaverHead(BaseModel owner, BaseData hero, int interId, int addfaver) =>
        Show(new BuildingInteraResultHead(hero, interId, addfaver), head => head.AddToParent(owner));
}

namespace Client;

/// <summary>A marker above a hero in the town.</summary>
public abstract class InterationSign(string template, SignRank rank) : CitySign(template)
{
    public override void updatePos()
    {
        // Hides the marker in the editor, where touches are meant for the objects below.
        setVisible(!BuildingCityManager.Instance.GetIsInBuildingEditor());
        Place(m_head, m_topform, m_bottomform, rank);
    }
}

// Markers above heroes.
public sealed partial class HeadManager
{
    public BuildingInteraCreatureHead createBuildingInteraCreatureHead(BaseModel owner, BaseData hero, int interId) =>
        Show(new BuildingInteraCreatureHead(hero, interId), head => head.AddToParent(owner));

    public BuildingInteraResultHead createBuildingInteraFaverHead(BaseModel owner, BaseData hero, int interId, int addfaver) =>
        Show(new BuildingInteraResultHead(hero, interId, addfaver), head => head.AddToParent(owner));
}

namespace Client;

/// <summary>The base class for markers that follow a building, even if the building changes its model.</summary>
public abstract class BuildingSign(BuildingVo data, string template) : CitySign(template)
{
    protected BuildingVo m_data = data;

    public BuildingVo GetData() => m_data;

    /// <param name="owner">The node of a building that has no model. For all other buildings, an overload takes the model.</param>
    public void AddToParent(Node owner)
    {
        InitPosForm(owner);
        Begin();
    }

    public void InitPosForm(Node owner) => (m_topform, m_bottomform) = (owner.Find("head") ?? owner, owner.Find("bottom") ?? owner);

    public override void updatePos() => Place(m_head, m_bottomform);
}

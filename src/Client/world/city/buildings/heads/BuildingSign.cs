namespace Client;

/// <summary>A marker that follows the top and the bottom of a building, also after a model change.</summary>
public abstract class BuildingSign(BuildingVo data, string template) : CitySign(template)
{
    protected BuildingVo m_data = data;

    public BuildingVo GetData() => m_data;

    /// <param name="owner">The node of a building that is part of the scene.</param>
    public void AddToParent(Node owner)
    {
        InitPosForm(owner);
        Begin();
    }

    public void InitPosForm(Node owner) => (m_topform, m_bottomform) = (owner.Find("head") ?? owner, owner.Find("bottom") ?? owner);

    public override void updatePos() => Place(m_head, m_bottomform);
}

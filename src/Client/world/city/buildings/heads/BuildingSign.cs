namespace Client;

/// <summary>A marker that follows the top and the bottom of a building, also after a model change.</summary>
public abstract class BuildingSign(BuildingVo data, string template) : CitySign(template)
{
    protected BuildingVo m_data = data;
    protected Node? m_topform, m_bottomform;

    public BuildingVo GetData() => m_data;

    public void AddToParent(BaseModel owner)
    {
        InitPosForm(owner);
        Begin();
    }

    /// <param name="owner">The node of a building that is part of the scene.</param>
    public void AddToParent(Node owner)
    {
        InitPosForm(owner);
        Begin();
    }

    public void InitPosForm(BaseModel owner) => (m_topform, m_bottomform) = (owner.p_HeadTop ?? owner.p_ModelNode, owner.p_ModelNode);
    public void InitPosForm(Node owner) => (m_topform, m_bottomform) = (owner.Find("head") ?? owner, owner.Find("bottom") ?? owner);

    public void ResetParent(BaseModel owner)
    {
        InitPosForm(owner);
        updatePos();
    }

    public override void updatePos() => Place(m_head, m_bottomform);
}

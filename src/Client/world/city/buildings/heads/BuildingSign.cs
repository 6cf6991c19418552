namespace Client;

/// <summary>A sign of a building. It knows where the building's top and foot are, also after the building has got another model.</summary>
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

    /// <param name="owner">Of a building that belongs to the scene.</param>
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

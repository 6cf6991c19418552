namespace Client;

/// <summary>A sign of a building. It knows where the building's top and foot are, also after the building has got another model.</summary>
public abstract class BuildingSign(BuildingVo data, string template) : BaseHead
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

    /// <summary>It has loaded.</summary>
    protected abstract void Fill(Node head);

    protected static void Place(Node? part, Node? anchor)
    {
        if (part.Exists() && anchor.Exists()) part.Position = GameUtils.ChangePosFormWorldToUI(anchor.Position);
    }

    void Begin()
    {
        m_path = PathManager.Instance.getUITemplatePath(template);
        Load(() => UIManager.Instance.mainUIHeadLayer, () =>
        {
            Fill(m_head!);
            onLoadFin();
            updatePos();
        });
    }
}

namespace Client;

/// <summary>A marker above an object in the town.</summary>
public abstract class CitySign(string template) : BaseHead
{
    protected Node? m_topform, m_bottomform;

    protected virtual Node? Layer => UIManager.Instance.mainUIHeadLayer;

    /// <summary>Called once the template has loaded.</summary>
    protected abstract void Fill(Node head);

    public void AddToParent(BaseModel owner)
    {
        InitPosForm(owner);
        Begin();
    }

    public void InitPosForm(BaseModel owner) => (m_topform, m_bottomform) = (owner.p_HeadTop ?? owner.p_ModelNode, owner.p_ModelNode);

    /// <summary>Moves the marker to the object's new model.</summary>
    public void ResetParent(BaseModel owner)
    {
        InitPosForm(owner);
        updatePos();
    }

    protected void Begin()
    {
        m_path = PathManager.Instance.getUITemplatePath(template);
        Load(() => Layer, () =>
        {
            Fill(m_head!);
            onLoadFin();
            updatePos();
        });
    }

    protected static void Place(Node? part, Node? anchor)
    {
        if (part.Exists() && anchor.Exists()) part.Position = GameUtils.ChangePosFormWorldToUI(anchor.Position);
    }

    /// <summary>Places a part that can move aside for other markers.</summary>
    /// <param name="foot">The lowest position that the part can move to.</param>
    protected static void Place(Node? part, Node? head, Node? foot, SignRank rank)
    {
        if (part.Exists() && head.Exists() && foot.Exists()) HeadManager.Instance.Layout.Add(part, head.Position, foot.Position, rank);
    }
}

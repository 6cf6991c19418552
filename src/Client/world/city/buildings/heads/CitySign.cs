namespace Client;

/// <summary>The base class for markers above objects in the town.</summary>
public abstract class CitySign(string template) : BaseHead
{
    protected Node? m_topform, m_bottomform;

    protected virtual Node? Layer => UIManager.Instance.mainUIHeadLayer;

    /// <summary>Sets up the marker when its template has loaded.</summary>
    protected abstract void Fill(Node head);

    public void AddToParent(BaseModel owner)
    {
        InitPosForm(owner);
        Begin();
    }

    public void InitPosForm(BaseModel owner) => (m_topform, m_bottomform) = (owner.p_HeadTop ?? owner.p_ModelNode, owner.p_ModelNode);

    /// <summary>Attaches the marker to the new model of its object.</summary>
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

    /// <summary>Places a part of the marker. If the part would cover other markers, it moves to a free space nearby.</summary>
    /// <param name="foot">The lowest position to which the part can move.</param>
    protected static void Place(Node? part, Node? head, Node? foot, SignRank rank)
    {
        if (part.Exists() && head.Exists() && foot.Exists()) HeadManager.Instance.Layout.Add(part, head.Position, foot.Position, rank);
    }
}

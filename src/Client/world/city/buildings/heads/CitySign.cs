namespace Client;

/// <summary>A marker above an object in the town.</summary>
public abstract class CitySign(string template) : BaseHead
{
    protected virtual Node? Layer => UIManager.Instance.mainUIHeadLayer;

    /// <summary>Called once the template has loaded.</summary>
    protected abstract void Fill(Node head);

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

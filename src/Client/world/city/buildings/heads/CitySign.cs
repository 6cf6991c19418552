namespace Client;

/// <summary>A sign over something in the city.</summary>
public abstract class CitySign(string template) : BaseHead
{
    /// <summary>Where it hangs.</summary>
    protected virtual Node? Layer => UIManager.Instance.mainUIHeadLayer;

    /// <summary>It has loaded.</summary>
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

    /// <summary>The same for a part that steps aside where others hang.</summary>
    /// <param name="foot">So far down it may go.</param>
    protected static void Place(Node? part, Node? head, Node? foot, SignRank rank)
    {
        if (part.Exists() && head.Exists() && foot.Exists()) HeadManager.Instance.Room.Ask(part, head.Position, foot.Position, rank);
    }
}

namespace Client;

/// <summary>A sign over something in the city.</summary>
public abstract class CitySign(string template) : BaseHead
{
    /// <summary>It has loaded.</summary>
    protected abstract void Fill(Node head);

    /// <summary>The sheet of the interface on which it lies.</summary>
    protected virtual Node? Above => UIManager.Instance.mainUIHeadLayer;

    protected void Begin()
    {
        m_path = PathManager.Instance.getUITemplatePath(template);
        Load(() => Above, () =>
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
}

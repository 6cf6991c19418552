namespace Client;

/// <summary>A sign over something in the city.</summary>
public abstract class CitySign(string template) : BaseHead
{
    /// <summary>It has loaded.</summary>
    protected abstract void Fill(Node head);

    protected void Begin()
    {
        m_path = PathManager.Instance.getUITemplatePath(template);
        Load(() => UIManager.Instance.mainUIHeadLayer, () =>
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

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
}

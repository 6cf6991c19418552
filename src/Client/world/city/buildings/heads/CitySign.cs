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

    /// <summary>Over a head; but what stands behind the counters of the town carries its sign lower, where it can be read and touched.</summary>
    /// <param name="height">Of the sign.</param>
    protected static void PlaceInView(Node? part, Node? head, Node? foot, int height)
    {
        Place(part, head);
        if (!part.Exists() || !foot.Exists() || UIManager.Instance.uiRoot is not { } root) return;
        var place = root.ToLocal(part.Position);
        var highest = UIScreen.Instance.getScreenH() / 2 - height - CoveredAt(place.X);
        if (place.Y <= highest) return;
        var ground = root.ToLocal(GameUtils.ChangePosFormWorldToUI(foot.Position)).Y;
        part.Position = root.ToWorld(place with { Y = Math.Clamp(highest, Math.Min(ground, place.Y), place.Y) });
    }

    /// <summary>How far down the town's screen reaches: the captain's board and the watch at the left, counters, and posters at the right.</summary>
    static int CoveredAt(float x)
    {
        const int watch = 268, watchWidth = 330, board = 196, boardWidth = 390, counters = 64, posters = 160, postersWidth = 230;
        var half = UIScreen.Instance.getScreenW() / 2;
        return x < watchWidth - half ? watch : x < boardWidth - half ? board : x > half - postersWidth ? posters : counters;
    }
}

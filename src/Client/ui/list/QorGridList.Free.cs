namespace Client;

// Hollows where more would stand: a few things in a large view look like a shelf with room on it.
public sealed partial class QorGridList
{
    const string Hollow = "vacant_plain";
    const float Faint = 0.55f;

    /// <summary>The size of a hollow; 0 for a list without.</summary>
    [Authored] public int freePlace;
    /// <summary>How wide hollows for rows are; 0 for square ones.</summary>
    [Authored] public int freeWidth;

    Node? free;

    /// <summary>They fill the lines that are wholly in view. A list that scrolls has none.</summary>
    void ShowFreePlaces()
    {
        if (freePlace == 0) return;
        free?.Destroy();
        free = new Node("free", Node.Parent!);
        var above = -m_startY - cellH / 2;
        var places = LineSize * (int)((m_height - above) / cellH);
        for (var place = ItemCount; ItemCount > 0 && place < places; place++)
        {
            var hollow = new Node($"{place}", free) { LocalPosition = PositionOf(place) }.Add<UISprite>();
            (hollow.SpriteName, hollow.Depth, hollow.Alpha) = (Hollow, 2, Faint);
            hollow.SetSize(freeWidth > 0 ? freeWidth : freePlace, freePlace);
        }
        free.SetLayerBelow(Node.Layer);
    }
}

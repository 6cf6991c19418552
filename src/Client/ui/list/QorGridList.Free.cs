namespace Client;

// Empty slots after the last item. They make a few items in a large view look like a shelf with free space.
public sealed partial class QorGridList
{
    const string Hollow = "vacant_plain";
    const float Faint = 0.55f;

    /// <summary>The size of an empty slot. 0 if the list has none.</summary>
    [Authored] public int freePlace;
    /// <summary>The width of empty slots that are not square. 0 for square ones.</summary>
    [Authored] public int freeWidth;

    Node? free;

    /// <summary>Fills the lines that are completely in view. A list that scrolls has no empty slots.</summary>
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

namespace Client;

// Rows and columns are handled alike, along different axes. A line is a row of a vertical list or a column of a horizontal one. All lengths are
// measured in the scroll direction, from the start of the list.
public sealed partial class QorGridList
{
    int lineCount;

    bool IsVertical => direction == ScrollDirection.VERTICAL;

    /// <summary>The number of cells in a line.</summary>
    int LineSize => IsVertical ? colNum : rowNum;
    int CellLength => IsVertical ? cellH : cellW;
    int PageLines => IsVertical ? rowNum : colNum;
    int PageLength => PageLines * CellLength;
    float ViewLength => IsVertical ? m_height : m_width;
    int ContentLength => container is null ? 0 : IsVertical ? container.Height : container.Width;

    /// <summary>The maximum of <see cref="Scrolled"/>.</summary>
    float End => ContentLength - ViewLength + (IsVertical ? m_startdis - m_riskdis : m_riskdis - m_startdis);

    /// <summary>The distance that the list has moved from its start.</summary>
    float Scrolled
    {
        get => IsVertical ? Node.LocalPosition.Y : -Node.LocalPosition.X;
        set => Node.LocalPosition = Along(value, Node.LocalPosition);
    }

    /// <summary>The list's coordinate on its scroll axis. In a horizontal list, it decreases while the player scrolls forward.</summary>
    float Coordinate => IsVertical ? Node.LocalPosition.Y : Node.LocalPosition.X;

    Vector3 Along(float offset, Vector3 place) => IsVertical ? place with { Y = offset } : place with { X = -offset };

    /// <summary>Returns the size of an irregular cell or of its item.</summary>
    int LengthOf(int item) => irregularity_withdata
        ? data![item] is not QorBaseCellData record ? 0 : IsVertical ? record.GetContentHeight() : record.GetContentWidth()
        : item >= cells.Count || CellAt(item) is not { } cell ? 0 : IsVertical ? cell.GetContentHeight() : cell.GetContentWidth();
}

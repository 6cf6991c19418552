using System.Numerics;

namespace Client;

// Rows and columns are the same thing along different axes. A line lies across the way the list moves: a row of a vertical
// list, a column of a horizontal one. All lengths run along that way, from the start of the list on.
public sealed partial class QorGridList
{
    int lineCount;

    bool IsVertical => direction == ScrollDirection.VERTICAL;

    /// <summary>Cells of a line.</summary>
    int LineSize => IsVertical ? colNum : rowNum;
    int CellLength => IsVertical ? cellH : cellW;
    int PageLines => IsVertical ? rowNum : colNum;
    int PageLength => PageLines * CellLength;
    float ViewLength => IsVertical ? m_height : m_width;
    int ContentLength => container is null ? 0 : IsVertical ? container.Height : container.Width;

    /// <summary>How far the list can move.</summary>
    float End => ContentLength - ViewLength + (IsVertical ? m_startdis - m_riskdis : m_riskdis - m_startdis);

    /// <summary>How far it has moved.</summary>
    float Scrolled
    {
        get => IsVertical ? Node.LocalPosition.Y : -Node.LocalPosition.X;
        set => Node.LocalPosition = Along(value, Node.LocalPosition);
    }

    /// <summary>The list's coordinate on its axis, which falls while a horizontal list moves on.</summary>
    float Coordinate => IsVertical ? Node.LocalPosition.Y : Node.LocalPosition.X;

    Vector3 Along(float offset, Vector3 place) => IsVertical ? place with { Y = offset } : place with { X = -offset };

    /// <summary>The size of an irregular cell or of its item.</summary>
    int LengthOf(int item) => irregularity_withdata
        ? data![item] is not QorBaseCellData record ? 0 : IsVertical ? record.GetContentHeight() : record.GetContentWidth()
        : item >= cells.Count || CellAt(item) is not { } cell ? 0 : IsVertical ? cell.GetContentHeight() : cell.GetContentWidth();
}

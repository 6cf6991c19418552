namespace Engine;

public enum GridDirection { Vertical, Horizontal }

/// <summary>Arranges the active children of its node in lines, starting at the upper left.</summary>
public sealed class UIGrid : Component
{
    [Authored] public GridDirection Direction { get; set; }
    [Authored] public int PerLine { get; set; } = 1;
    [Authored] public float CellWidth { get; set; } = 100;
    [Authored] public float CellHeight { get; set; } = 100;

    public void Reposition()
    {
        var index = 0;
        foreach (var child in Node.Children)
        {
            if (!child.Active) continue;
            var (line, column) = Math.DivRem(index++, Math.Max(1, PerLine));
            var (x, y) = Direction == GridDirection.Vertical ? (column, line) : (line, column);
            child.LocalPosition = new Vector3(x * CellWidth, -y * CellHeight, child.LocalPosition.Z);
        }
    }

    protected internal override void OnStart() => Reposition();
}

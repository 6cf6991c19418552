namespace Client;

/// <summary>A trail through given points, which grows with <see cref="ShowIndex"/>.</summary>
public sealed class FixedTrail : LuviaLine_Base
{
    public readonly record struct LinePoint(int Index, Vector3 pos);

    /// <summary>The points of the trail, sorted by index.</summary>
    public List<LinePoint> Points { get; set; } = [];

    /// <summary>Only points with an index below this value are visible.</summary>
    public int ShowIndex { get; set; }

    public void refreshPoint()
    {
        if (ShowIndex == 0) return;
        var count = Points.TakeWhile(point => point.Index < ShowIndex).Count();
        reset(count);
        foreach (var point in Points.Take(count)) AddPoint(point.pos);
        refreshLine();
    }
}

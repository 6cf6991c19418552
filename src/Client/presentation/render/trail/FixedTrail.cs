using System.Numerics;

namespace Client;

/// <summary>A way through given points, which grows as the index up to which it shows rises.</summary>
public sealed class FixedTrail : LuviaLine_Base
{
    public readonly record struct LinePoint(int Index, Vector3 pos);

    /// <summary>By rising index.</summary>
    public List<LinePoint> Points { get; set; } = [];

    /// <summary>Points with a smaller index show.</summary>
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

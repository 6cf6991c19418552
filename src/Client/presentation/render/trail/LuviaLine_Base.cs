using System.Numerics;

namespace Client;

/// <summary>Draws a trail on the ground into its node's mesh view.</summary>
public abstract class LuviaLine_Base : Component
{
    /// <summary>How much of the trail one picture covers; 0 stretches it.</summary>
    [Authored] public float MaterialTileLength;
    /// <summary>Half the ribbon's width.</summary>
    [Authored] public float widthScale = 1;

    protected PCTrail? _activeTrail;

    [ForScripts] public int NumSegments() => _activeTrail is { Points.Count: > 0 } ? 1 : 0;

    /// <summary>Begins a new trail.</summary>
    /// <param name="count">The most points that it holds.</param>
    public void reset(int count) => _activeTrail = new PCTrail(count);

    public void AddPoint(Vector3 pos)
    {
        if (_activeTrail is not { Points: var points }) return;
        var last = points.Count > 0 ? points[points.Count - 1] : new PCTrailPoint(pos, -1, 0);
        points.Add(new PCTrailPoint(pos, last.PointNumber + 1, last.distance + Vector3.Distance(last.Position, pos)));
    }

    public void refreshLine()
    {
        if (_activeTrail is null) return;
        _activeTrail.Build(MaterialTileLength, widthScale);
        Node.Get<MeshView>()?.Mesh = _activeTrail.Mesh;
    }

    /// <summary>Moves all of the trail.</summary>
    public void Translate(Vector3 t)
    {
        if (_activeTrail is not { Points: var points }) return;
        // Adding to a full list takes the place of the oldest: one round moves each point once.
        var moved = points.Select(point => point with { Position = point.Position + t }).ToArray();
        points.Clear();
        foreach (var point in moved) points.Add(point);
    }
}

namespace Client;

/// <summary>Draws a trail on the ground with its node's mesh view.</summary>
public abstract class LuviaLine_Base : Component
{
    /// <summary>The texture is repeated along the trail after this length. If it is 0, the texture is stretched over the whole trail.</summary>
    [Authored] public float MaterialTileLength;
    [Authored] public float widthScale = 1;

    protected PCTrail? _activeTrail;

    [ForScripts] public int NumSegments() => _activeTrail is { Points.Count: > 0 } ? 1 : 0;

    /// <summary>Starts a new trail.</summary>
    /// <param name="count">The maximum number of points.</param>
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

    public void Translate(Vector3 t)
    {
        if (_activeTrail is not { Points: var points }) return;
        // Setting an index would insert a new point instead of changing the existing one. Therefore, all points are removed and added again.
        var moved = points.Select(point => point with { Position = point.Position + t }).ToArray();
        points.Clear();
        foreach (var point in moved) points.Add(point);
    }
}

using System.Numerics;

namespace Client;

/// <summary>A place that a blade has passed.</summary>
public record struct TronTrailSection(Vector3 point, Vector3 upDir, float time);

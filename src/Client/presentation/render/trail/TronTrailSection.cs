namespace Client;

/// <summary>A past position of a blade.</summary>
public record struct TronTrailSection(Vector3 point, Vector3 upDir, float time);

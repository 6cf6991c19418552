namespace Client;

/// <summary>A building of the city, as it stands in the scene.</summary>
public sealed class Building;

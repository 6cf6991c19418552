namespace Client;

/// <summary>A plot of a guild's territory, as it stands in the scene.</summary>
public sealed class GuildTerritoryCellGo;

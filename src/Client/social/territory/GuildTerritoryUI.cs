namespace Client;

/// <summary>The screen of a guild's territory.</summary>
public sealed class GuildTerritoryUI : BaseComponent, IGuildTerritoryUI;

namespace Client;

/// <summary>The guild's land as a scene.</summary>
public sealed class GuildTerritoryCityManager : BaseManager<GuildTerritoryCityManager>
{
    /// <summary>The scene goes, with all that stands in it.</summary>
    public void onLeaveMainCity() { }
}

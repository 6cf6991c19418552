namespace Client;

/// <summary>How much the heroes trust the player.</summary>
public sealed class FavorManager : BaseManager<FavorManager>
{
    const int FirstLevel = 1;

    /// <summary>Every hero begins at the first level, and none has risen yet.</summary>
    public hero_intimacy? getDataById(long heroid) => new() { heroid = heroid, level = FirstLevel };
}

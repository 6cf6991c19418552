namespace Client;

/// <summary>The heroes that the player fights with.</summary>
public sealed class HeroInfoManager : BaseManager<HeroInfoManager>
{
    /// <summary>A single model shows one of the player's own heroes. No heroes are known yet.</summary>
    public bool getIsInSelfModel(int modelId) => false;
}

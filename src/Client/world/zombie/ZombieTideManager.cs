namespace Client;

/// <summary>The nights on which the town is attacked. None has come yet.</summary>
public sealed partial class ZombieTideManager : BaseManager<ZombieTideManager>
{
    /// <summary>Tells how the last attack ended.</summary>
    public void ShowResistResult() { }
}

namespace Client;

/// <summary>The event dungeon. None has been entered yet.</summary>
public sealed partial class FlexibleManager : BaseManager<FlexibleManager>
{
    public int GetPoint() => 0;

    public int GetScore() => 0;
}

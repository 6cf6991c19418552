namespace Client;

/// <summary>The pass. Nobody has scored yet.</summary>
public sealed partial class LinkageManager : BaseManager<LinkageManager>
{
    public int GetScore() => 0;
}

namespace Client;

// The windows on the way to a level, and the challenges.
public sealed partial class ExploreManager
{
    static void RegisterChapterWindows()
    {
    }

    /// <summary>One of the challenges has news.</summary>
    public bool GetChallengeEntranceTipShow() => false;

    /// <summary>The team that is being chosen has such a hero.</summary>
    public bool GetIsPrepareChooseHeroProto(int protoId) => false;
}

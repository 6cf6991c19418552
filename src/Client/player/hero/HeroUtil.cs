namespace Client;

/// <summary>What windows and models ask about heroes.</summary>
public static class HeroUtil
{
    /// <summary>The hero has taken every break. Breaks are not counted yet.</summary>
    public static bool GetHeroIsBreakFull(BaseData hero) => false;
}

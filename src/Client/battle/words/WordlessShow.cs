namespace Client;

/// <summary>While its node is active, nothing is read above fighters: those words are in front of all shows, and would stand in this one.</summary>
public sealed class WordlessShow : WoxComponent
{
    /// <summary>Those of this session.</summary>
    FlyNewBattleWord? words;

    protected override void onEnabled()
    {
        base.onEnabled();
        words = FlyWordManager.Instance.p_newbattleFly;
        words.Shows++;
    }

    protected override void onDisabled()
    {
        if (words is not null) words.Shows--;
    }
}

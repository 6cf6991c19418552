namespace Client;

/// <summary>Hides the texts above fighters while this component's node is active, since they would cover the node's animation.</summary>
public sealed class BattleWordHider : WoxComponent
{
    /// <summary>
    /// The display whose texts this component has hidden. Stored, because a new session may create another display before the texts are shown again.
    /// </summary>
    FlyNewBattleWord? words;

    protected override void onEnabled()
    {
        words = FlyWordManager.Instance.p_newbattleFly;
        words.HidingAnimationCount++;
    }

    protected override void onDisabled()
    {
        if (words is not null) words.HidingAnimationCount--;
    }
}

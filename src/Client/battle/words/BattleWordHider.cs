namespace Client;

/// <summary>Hides the texts above fighters while this component's node is active, since they would cover the node's animation.</summary>
public sealed class BattleWordHider : WoxComponent
{
    /// <summary>
    /// The display whose texts this component has hidden. Kept, so that the same display is shown again, even if a new session has created another
    /// one.
    /// </summary>
    FlyNewBattleWord? words;

    protected override void onEnabled()
    {
        words = FlyWordManager.Instance.p_newbattleFly;
        words.HidingAnimations++;
    }

    protected override void onDisabled()
    {
        if (words is not null) words.HidingAnimations--;
    }
}

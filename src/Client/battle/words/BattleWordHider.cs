namespace Client;

/// <summary>
/// Hides the texts above fighters while its node is active. The texts are in front of all animations and would cover that of the node.
/// </summary>
public sealed class BattleWordHider : WoxComponent
{
    /// <summary>The texts of the session in which the node became active.</summary>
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

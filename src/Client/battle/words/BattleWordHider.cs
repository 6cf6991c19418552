namespace Client;

/// <summary>Hides the texts above fighters while its node is active, since they would cover the node's animation.</summary>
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

namespace Client;

/// <summary>While its node is active, nothing is read above fighters: those words are in front of all shows, and would stand in this one.</summary>
public sealed class WordlessShow : WoxComponent
{
    protected override void onEnabled()
    {
        base.onEnabled();
        ShowWords(0);
    }

    protected override void onDisabled() => ShowWords(1);

    static void ShowWords(float alpha) => UIManager.Instance?.battleFlyLayer?.Get<UIPanel>()?.Alpha = alpha;
}

namespace Client;

/// <summary>A fight that has cost stamina and never came to its end, because the program or the connection ended first. The player is told when he comes back.</summary>
static class InterruptedFight
{
    static PerPlayerPreference price = new("fightPrice");

    /// <param name="paid">None for a fight that costs nothing.</param>
    public static void Begin(int? paid)
    {
        if (paid > 0) price.Number = paid.Value;
    }

    public static bool IsUntold => price.Number > 0;

    public static void End() => price.Number = 0;

    public static void Tell()
    {
        var paid = price.Number;
        End();
        if (paid > 0) FlyWordManager.Instance.showSystemTips(Text("BATTLE_BROKEN_OFF_STR", paid));
    }
}

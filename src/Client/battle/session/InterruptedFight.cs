namespace Client;

/// <summary>Remembers a fight that cost stamina and was interrupted. The player is told about it after the next login.</summary>
static class InterruptedFight
{
    static PerPlayerPreference price = new("fightPrice");

    /// <param name="paid">The stamina that the fight has cost. Null for a free fight.</param>
    public static void Begin(int? paid)
    {
        if (paid > 0) price.Number = paid.Value;
    }

    public static bool IsPending => price.Number > 0;

    public static void End() => price.Number = 0;

    public static void ShowNotice()
    {
        var paid = price.Number;
        End();
        if (paid > 0) Notify("BATTLE_BROKEN_OFF_STR", paid);
    }
}

namespace StandIn;

/// <summary>
/// Adds the missing first day to cards that give a reward every day. Earlier versions stored neither this day nor which rewards were claimed. Uses
/// today, so that the rewards of earlier days count as claimed.
/// </summary>
sealed class FirstDaysOfCards : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var card in (DailyCard[])[role.State<MonthCards.Card>(), role.State<NightCard.Nights>()])
            if (card is { FirstDay: 0, EndDay: > 0 }) card.FirstDay = role.Game.Today;
    }
}

namespace StandIn;

/// <summary>
/// Sets today as the first day of cards that have none. Earlier versions did not store which rewards were claimed, so the rewards of earlier days
/// count as claimed.
/// </summary>
sealed class FirstDaysOfCards : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var card in (DailyCard[])[role.State<MonthCards.Card>(), role.State<NightCard.Nights>()])
            if (card is { First: 0, End: > 0 }) card.First = role.Game.Today;
    }
}

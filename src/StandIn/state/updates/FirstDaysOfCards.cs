namespace StandIn;

/// <summary>
/// Sets the first day of cards that give a reward every day, since earlier versions did not store this day. Uses today's date, so that the rewards of
/// earlier days count as claimed.
/// </summary>
sealed class FirstDaysOfCards : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var card in (DailyCard[])[role.State<MonthCards.Card>(), role.State<NightCard.Nights>()])
            if (card is { FirstDay: 0, EndDay: > 0 }) card.FirstDay = role.Game.Today;
    }
}

namespace StandIn;

/// <summary>Lets cards that do not show which rewards were claimed count from today.</summary>
sealed class FirstDaysOfCards : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var card in (DailyCard[])[role.State<MonthCards.Card>(), role.State<NightCard.Nights>()])
            if (card is { First: 0, End: > 0 }) card.First = role.Game.Today;
    }
}

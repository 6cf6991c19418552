namespace StandIn.Tests;

sealed class MealHabit : IHabit
{
    public async Task Arrive(PlayerBot player)
    {
        while (player.WithRole(static role => role.State<Meals.MealState>().ReadyMeals.Count) > 0 && await player.Ask(new gas_recv_c2s(1))) ;
    }
}

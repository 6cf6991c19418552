namespace StandIn.Tests;

// Handles the heroes' wishes, and the fair at the end of the week.
sealed partial class PlayerBot
{
    public int FulfilledWishes { get; private set; }
    public int UnfulfilledWishes { get; private set; }

    sealed class Helping : IHabit
    {
        public int Order => 40;
        public Task BeforeEachLevel(PlayerBot player) => player.HelpHeroes();
        public Task Leave(PlayerBot player) => player.HelpHeroes();
    }

    /// <summary>Whether to fulfil a hero's wish. Heroes outside the team only get what is cheap. Ignoring a wish costs nothing.</summary>
    bool ShouldFulfil(Wish wish) =>
        (PlayerAction)WithRole(role => role.Task(wish.Task).desType) is PlayerAction.TrainedHero or PlayerAction.GaveHeroGift or PlayerAction.DyedHero || Team(TeamSize).Any(hero => hero.Id == wish.Hero);

    async Task FulfilWish(Wish wish)
    {
        var (hero, action) = WithRole(role => (role.Hero(wish.Hero), (PlayerAction)role.Task(wish.Task).desType));
        switch (action)
        {
            case PlayerAction.TrainedHero: await Ask(new hero_enhance_levelup_c2s(hero.Id)); break;
            case PlayerAction.GaveHeroGift: await GiveGifts(hero); break;
            case PlayerAction.DyedHero: await Dye(hero); break;
        }
    }

    async Task HelpHeroes()
    {
        foreach (var wish in WithRole(static role => role.State<Wishes>().OpenWishes.ToArray()))
        {
            if (!wish.IsAccepted && ShouldFulfil(wish)) await Ask(new hero_time_quest_accept_c2s(wish.Hero));
            if (wish is { IsAccepted: true, Finish: 0 }) await FulfilWish(wish);
            if (wish.Finish == 0) continue;
            var trust = WithRole(role => role.Hero(wish.Hero).Trust);
            await Ask(new hero_time_quest_close_c2s(wish.Hero));
            if (WithRole(role => role.Hero(wish.Hero).Trust) > trust) FulfilledWishes++;
            else UnfulfilledWishes++;
        }
        foreach (var task in WithRole(static role => role.State<Fair>().Tasks.Where(task => !task.IsClaimed && task.Value >= role.Task(task.Id).maxval).Select(static task => task.Id).ToArray()))
            if (await Ask(new special_action_recv_c2s(task))) Claimed[TASK_TYPE.ACTIVITY] = Claimed.GetValueOrDefault(TASK_TYPE.ACTIVITY) + 1;
    }
}

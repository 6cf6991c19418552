using Client;

namespace StandIn.Tests;

// Handles the heroes' wishes, and the fair at the end of the week.
sealed partial class PlayerBot
{
    /// <summary>The number of heroes' wishes that the player has fulfilled.</summary>
    public int Helped { get; private set; }
    public int UnfulfilledWishes { get; private set; }

    sealed class Helping : IHabit
    {
        public int Order => 40;
        public Task BeforeEachLevel(PlayerBot player) => player.HelpHeroes();
        public Task Leave(PlayerBot player) => player.HelpHeroes();
    }

    /// <summary>Whether to fulfil a hero's wish. Heroes outside the team only get what is cheap. Ignoring a wish costs nothing.</summary>
    bool CanHelp(Wish wish) => (Deed)See(role => role.Task(wish.Task).desType) is Deed.Trained or Deed.Gave or Deed.Dyed || Team(Places).Any(hero => hero.Id == wish.Hero);

    async Task Help(Wish wish)
    {
        var (hero, deed) = See(role => (role.Hero(wish.Hero), (Deed)role.Task(wish.Task).desType));
        switch (deed)
        {
            case Deed.Trained: await Ask(new hero_enhance_levelup_c2s(hero.Id)); break;
            case Deed.Gave: await GiveGifts(hero); break;
            case Deed.Dyed: await Dye(hero); break;
        }
    }

    async Task HelpHeroes()
    {
        foreach (var wish in See(static role => role.State<Wishes>().Open.ToArray()))
        {
            if (!wish.IsAccepted && CanHelp(wish)) await Ask(new hero_time_quest_accept_c2s(wish.Hero));
            if (wish is { IsAccepted: true, Finish: 0 }) await Help(wish);
            if (wish.Finish == 0) continue;
            var trust = See(role => role.Hero(wish.Hero).Trust);
            await Ask(new hero_time_quest_close_c2s(wish.Hero));
            if (See(role => role.Hero(wish.Hero).Trust) > trust) Helped++;
            else UnfulfilledWishes++;
        }
        foreach (var task in See(static role => role.State<Fair>().Tasks.Where(task => !task.IsClaimed && task.Value >= role.Task(task.Id).maxval).Select(static task => task.Id).ToArray()))
            if (await Ask(new special_action_recv_c2s(task))) Claimed[TASK_TYPE.ACTIVITY] = Claimed.GetValueOrDefault(TASK_TYPE.ACTIVITY) + 1;
    }
}

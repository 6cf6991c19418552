namespace StandIn;

/// <summary>
/// Finds are items that help a team until it leaves the exploration level. If the team gets a find that it already has, that find can be used one
/// more time.
/// </summary>
public sealed class ExplorationFinds(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Msg<explore_stuff_arm_new_c2s>((role, _) =>
        {
            var stuff = Take(role, isGift: true, role.Run.OfferedFinds.FirstOrDefault());
            role.Send(new explore_stuff_arm_new_success_s2c(stuff));
        });
        on.Msg<explore_stuff_options_choose_c2s>((role, ask) =>
        {
            Take(role, isGift: false, ask.choose_stuff_protoid);
            role.Send(new explore_stuff_options_choose_s2c(ask.choose_stuff_protoid));
        });
        on.Msg<explore_new_stuff_discard_c2s>(static (role, _) =>
        {
            Refusal.If(role.Run.OfferedFinds.Count == 0, Refusal.NotFound);
            role.Run.OfferedFinds = [];
            role.Send(new explore_new_stuff_discard_s2c());
        });
    }

    public static int Any(Game game, Run run) => RandomFinds(game, run, 1)[0];

    /// <summary>Returns random finds, preferably kinds that the team does not have. Excludes those currently on offer.</summary>
    static int[] RandomFinds(Game game, Run run, int count)
    {
        int[] all = [.. game.Table<explore_stuff_proto>()._table.Select(static row => row.Number).Except(run.OfferedFinds)];
        GameRandom.Shuffle(all);
        return [.. all.OrderBy(find => run.Finds.Exists(held => held.stuff_id == find)).Take(count)];
    }

    /// <summary>
    /// Offers the player three items to choose from: two known ones, and a random one. The client shows the random one as unknown, with ID 0.
    /// </summary>
    public static void OfferChoice(Game game, Run run) => (run.OfferedFinds, run.IsSingleFind) = ([.. RandomFinds(game, run, 2), 0], false);

    public static void Offer(Role role, Run run, List<int> finds, bool isGift)
    {
        (run.OfferedFinds, run.IsSingleFind) = (finds, isGift);
        Show(role, run);
    }

    public static void Show(Role role, Run run)
    {
        if (run.OfferedFinds.Count == 0) return;
        role.Send(run.IsSingleFind ? new explore_new_stuff_s2c(run.OfferedFinds[0]) : new explore_stuff_options_s2c([.. run.OfferedFinds]));
    }

    int Take(Role role, bool isGift, int choice)
    {
        var run = role.Run;
        Refusal.If(run.IsSingleFind != isGift || !run.OfferedFinds.Contains(choice), Refusal.Failed);
        var find = choice == 0 ? Any(game, run) : choice;
        run.OfferedFinds = [];
        if (run.Finds.Find(held => held.stuff_id == find) is { } known)
        {
            known.points++;
            role.Send(new explore_addition_update_s2c(known));
            return find;
        }
        var added = new explore_stuff((byte)(run.Finds.Count + 1), find, 1, 0);
        run.Finds.Add(added);
        role.Send(new explore_addition_add_s2c(added));
        return find;
    }
}

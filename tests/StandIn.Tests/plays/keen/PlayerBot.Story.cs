namespace StandIn.Tests;

// Completes tasks of the story that no other habit takes care of.
sealed partial class PlayerBot
{
    sealed class Telling : IHabit
    {
        public int Order => 60;
        public Task BeforeEachLevel(PlayerBot player) => player.FollowStory();
    }

    async Task FollowStory()
    {
        foreach (var (row, missing) in WithRole(static role => StoryOf(role).Select(task => (Row: role.Task(task.Id), Missing: role.Task(task.Id).maxval - task.Value))
            .Where(static task => task.Missing > 0).ToArray()))
            await DoAction((PlayerAction)row.desType, row.param.FirstOrDefault(), missing);
        while (FindItem(ItemDefine.ItemType.CHOOSEBOX) is { } box && await Ask(new item_custom_box_choose_c2s(box.Slot, WithRole(role => ScarcestItem(role, box)))))
            ;
    }

    static IEnumerable<TaskRecord> StoryOf(Role role) => role.State<Story>().Tasks.Concat(role.State<Story>().SideTasks.Where(static task => !task.IsClaimed));

    /// <summary>
    /// Returns which of the offered items to take from a box, counted from 1. This is the item that the player has least of, compared with the amount
    /// in the box.
    /// </summary>
    static byte ScarcestItem(Role role, BagItem box) =>
        (byte)(1 + role.Row(box.Proto)!.use_param.Index().MinBy(choice => role.Count(choice.Item.list[0]) / (double)choice.Item.list[1]).Index);

    async Task DoAction(PlayerAction action, int of, int times)
    {
        switch (action)
        {
            case PlayerAction.VisitedTown:
                for (var town = 0; town < BotPlayers.Count; town++) await Ask(new inspect_role_buildings_c2s(BotPlayers.IdOf(town)));
                break;
            case PlayerAction.TalkedToHero:
                foreach (var hero in Team(TeamSize)) await Ask(new camp_interactive_do_c2s(hero.Id));
                break;
            case PlayerAction.DyedHero:
                await Dye(Team(1)[0]);
                break;
            case PlayerAction.RobotsEquipped when FindItem(ItemDefine.ItemType.EQUIP) is { } robot:
                await Ask(new item_equip_c2s(robot.Slot, Team(1)[0].Id, 1));
                break;
            case PlayerAction.AmuletLevel when FindItem(ItemDefine.ItemType.AMULET) is { } amulet:
                while (await Ask(new amulet_levelup_c2s(amulet.Slot))) ;
                break;
            case PlayerAction.Buildings:
                for (var i = 0; i < times; i++)
                    await Ask(new building_construct_c2s(WithRole(role => TownLand.FindFreePosition(role, role.Town, role.TypeRow(of))), of, 1, 0));
                break;
        }
    }

    Task<bool> Dye(Hero hero) =>
        Ask(new hero_tint_c2s(hero.Id, [new hero_tint(1, hero.OfferedColours[0][0], hero.OfferedColours[0][1], hero.OfferedColours[0][2])]));

    BagItem? FindItem(ItemDefine.ItemType type) => WithRole(role => role.Bag.Items.Find(item => role.TypeOf(item.Proto) == type));
}

using Client;

namespace StandIn.Tests;

/// <summary>An event that tests trigger in the middle of an activity, such as a new day or a server restart.</summary>
/// <param name="NotComparable">Prefixes of the names of valuables, such as "resource" for all resources. For these valuables, the tests do not check
/// whether the player gains as much as without the event.</param>
sealed record Interruption(Func<TestWorld, Task> Trigger, params string[] NotComparable)
{
    /// <summary>Removes an obstacle that the interruption has created, so that the activity can be finished.</summary>
    public Func<TestWorld, Task>? RemoveObstacle { get; private init; }

    public bool EndsSession { get; private init; }

    public static readonly Dictionary<string, Interruption> All = new()
    {
        ["an hour"] = new(static home => home.AdvanceHours(1)),
        ["a new day"] = new(static home => home.AdvanceHours(13)),
        ["a week"] = new(static home => home.AdvanceHours(7 * 24)),
        ["a month"] = new(static home => home.AdvanceHours(31 * 24)),
        ["a new level"] = new(static home => Change(home, static role => role.Give(ResourceTypeDefine.EXPRES, 50_000))),
        ["a full bag"] = new(static home => Change(home, static role => role.FillBag())) { RemoveObstacle = static home => Change(home, static role => role.Pay(Things.Bandage, role.Count(Things.Bandage))) },
        ["no free hero slot"] = new(static home => Change(home, static role =>
        {
            while (role.Company.Heroes.Count < role.HeroCapacity) role.Join(20301);
        })),
        ["all resources at their limit"] = new(static home => SetResources(home, int.MaxValue), "resource"),
        ["nothing left"] = new(static home => SetResources(home, 0), "resource"),
        ["heroes dismissed"] = new(static async home =>
        {
            foreach (var hero in home.WithRole(static role => role.Company.Heroes.Select(static hero => hero.Id).ToArray()))
                await home.TryAsk(new hero_decompose_c2s([hero]));
        }, "resource 7", "trust"),
        ["an awakening"] = new(static async home =>
        {
            long[] copies = home.WithRole(static role => role.Company.Heroes.Where(static hero => hero.Proto == TestWorld.Sigrun).Select(static hero => hero.Id).ToArray());
            await home.TryAsk(new hero_enhance_weak_c2s(copies[1], [copies[0]], 0));
        }, "resource 7", "trust"),
        ["buildings demolished"] = new(static async home =>
        {
            foreach (var building in home.WithRole(static role => role.Town.Buildings.Select(static building => building.Id).ToArray()))
                await home.TryAsk(new building_destruct_c2s([building]));
        }),
        ["the town grown"] = new(static home => Change(home, static role =>
        {
            role.UpgradeTown(20);
            foreach (var building in role.Town.Buildings) role.SendBuilding(building, withEffects: true);
            role.UpdateHeroCapacity();
        })),
        ["the guild left"] = new(static async home => await home.TryAsk(new guild_quit_c2s())),
        ["thrown out of the guild"] = new(static async home => await home.Friend.Ask(new guild_kick_member_c2s(home.Captain.RoleId))),
        ["the guild dissolved"] = new(static async home => await home.Friend.Ask(new guild_disband_c2s())),
        ["promoted to guild leader"] = new(static async home => await home.Friend.Ask(new guild_transfer_leader_c2s(home.Captain.RoleId))),
        ["another device"] = new(static async home => await home.LogInAgain()) { EndsSession = true },
        ["a new session"] = new(static async home =>
        {
            await home.TryAsk(new user_exit_c2s());
            await home.LogInAgain();
        }) { EndsSession = true },
        ["a server restart"] = new(static async home =>
        {
            await home.Servers.Restart();
            await home.LogInAgain();
        }) { EndsSession = true },
        ["the friend deleted"] = new(static async home =>
        {
            await home.Friend.Ask(new role_delete_c2s());
            await home.Friend.Ask(new user_exit_c2s());
            home.Servers.Clock.Ahead += TimeSpan.FromDays(8);
            await home.LogInAgain();
            await home.Servers.Restart();
            await home.LogInAgain();
        }) { EndsSession = true },
        ["another name"] = new(static async home => await home.Ask(new modify_name_gender_c2s("Pepperpot"))),
        ["all sold"] = new(static async home =>
        {
            foreach (var (slot, count) in home.WithRole(static role => role.Bag.Items.Select(static item => (item.Slot, item.Count)).ToArray()))
            {
                await home.TryAsk(new sell_item_c2s(slot, count));
                await home.TryAsk(new robot_decompose_c2s([slot]));
            }
        }),
        ["a siege"] = new(static home => Change(home, static role => role.Game.Get<Siege>().Begin(role, role.State<NightWatch>()))),
        ["other heroes on errands"] = new(static async home =>
        {
            foreach (var hero in home.WithRole(static role => role.Company.Heroes.Select(static hero => hero.Id).ToArray()))
                foreach (var errandSlot in home.WithRole(static role => role.State<ErrandBoard>().Slots.Where(static each => each.Value.IsOffered).Select(static each => each.Key).Take(1).ToArray()))
                    await home.TryAsk(new sally_go_c2s(errandSlot, [hero]));
        }),
        ["all heroes fallen"] = new(static home => Change(home, static role =>
        {
            foreach (var hero in role.Company.Heroes) role.Change(hero, each => each.LostHealth = HeroCondition.MaxHealth(role, each));
        })),
    };

    static Task SetResources(TestWorld home, int count) => Change(home, role =>
    {
        for (var resource = ResourceTypeDefine.GOLD; resource <= RoleKey.LastResource; resource++)
            if (ResourceTypeDefine.getTabType(resource) != 0) role[RoleKey.KeyOfResource(resource)] = count;
    });

    static async Task Change(TestWorld home, Action<Role> act)
    {
        home.WithRole(act);
        await home.TryAsk(null);
    }
}

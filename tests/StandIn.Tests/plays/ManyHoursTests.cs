using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Simulates many hours in which scenes, figures and enemies keep changing, and checks that memory use does not grow. Run with "--long".
/// </summary>
public sealed class ManyHoursTests : HeroWindowFixture
{
    const int Rounds = 3, FightsPerRound = 5, EnemiesPerFight = 3, FiguresPerRound = 400, ScenesPerRound = 40;
    const int FirstEnemy = 100_000, LastEnemy = 999_999;
    /// <summary>
    /// Some growth is normal, since garbage collections do not always free the same amount. A leak would be much larger: the 3D characters of a
    /// single round take 40 MB.
    /// </summary>
    const long MaxGrowthBytes = 15 << 20;

    static readonly string[] windows =
    [
        WndNameDefine.HEROLIST_WND, WndNameDefine.EXPLORE_CAHPTER_WND, WndNameDefine.MALL_WND, WndNameDefine.TASK_WND, WndNameDefine.ITEM_WND,
    ];

    [Fact(Explicit = true)]
    public void Memory_use_is_stable_from_the_second_round()
    {
        var held = new List<long>();
        for (var round = 0; round < Rounds; round++)
        {
            Play(round);
            held.Add(GC.GetTotalMemory(forceFullCollection: true));
        }
        TestContext.Current.TestOutputHelper?.WriteLine(string.Join(' ', held.Select(static bytes => bytes >> 20)));
        Assert.True(held[^1] < held[1] + MaxGrowthBytes, $"memory use grows; after each round: {string.Join(", ", held.Select(static bytes => $"{bytes >> 20} MB"))}");
    }

    void Play(int round)
    {
        foreach (var window in windows)
        {
            WindowSetups.Of(window)!.Open(Servers.Host, window, "");
            World.Run(60);
            PopWindowManager.Instance.hideAllWithOutUIWnd();
            World.Run(10);
        }
        var foes = creature_proto.Instance._table.Select(static row => row.Number).Where(static id => id is >= FirstEnemy and <= LastEnemy).Skip(round * FightsPerRound * EnemiesPerFight).Chunk(EnemiesPerFight).Take(FightsPerRound);
        foreach (var (index, team) in foes.Index()) Fight(index + 1, team);
        for (var i = 0; i < FiguresPerRound; i++) ShowPasserBy(round * FiguresPerRound + i + 1);
        foreach (var land in ArtBook.Shared.Scenes.Keys.Skip(round * ScenesPerRound).Take(ScenesPerRound)) Scenery.Prepare(land, 0);
    }

    void Fight(int scene, int[] foes)
    {
        Change(static role =>
        {
            foreach (var hero in role.Company.Heroes.Where(static hero => hero.LostHealth > 0).ToArray()) role.Change(hero, static each => each.LostHealth = 0);
        });
        var battle = WindowSetups.Of("battle")!;
        var wishes = $"auto {string.Join(' ', foes)} {scene}";
        battle.Open(Servers.Host, "battle", wishes);
        SpinUntil(() => battle.Advance("battle", wishes), "no battle begins");
        new Wanderer(World).PlayUntil(static () => Wanderer.IsInCity);
    }

    void ShowPasserBy(int seed)
    {
        var node = new Node("passer-by");
        Figure.Build(node, FigureFactory.Hero("", seed));
        node.Destroy();
        World.Run(1);
    }
}

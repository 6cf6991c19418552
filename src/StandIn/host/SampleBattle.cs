using Client;

namespace StandIn;

/// <summary>Leads the player of <see cref="SampleLogin"/> into a battle, for trying it and for tests.</summary>
public static class SampleBattle
{
    static readonly int[][] waves = [[101_010, 104_010, 101_010], [107_010, 110_010, 112_010]];

    /// <summary>The player is asked who goes.</summary>
    public static void Offer(StandInHost host)
    {
        var role = MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID);
        host.Server.Run(game =>
        {
            // The end of the first chapter.
            const int Outpost = 100_399;
            var row = game.Table<battle_outpost_proto>().Find($"{Outpost}")!;
            game.Features.OfType<Battles>().Single().Offer(game.Role(role), new Stage { Type = (int)BattleManager.BattleType.MAIN_QUEST, Place = 11, Outpost = Outpost, Waves = Stage.WavesOf(row) });
        });
    }

    /// <summary>The first heroes that the player has go.</summary>
    public static void Begin(StandInHost host)
    {
        var role = MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID);
        var stage = new Stage { Type = (int)BattleManager.BattleType.MAIN_QUEST, Waves = waves };
        host.Server.Run(game => game.Features.OfType<Battles>().Single().Offer(game.Role(role), stage));
        var heroes = HeroListManager.Instance.getAllHeroData().DistinctBy(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID)).Take(stage.MostHeroes);
        BattleManager.Instance.send_battle_start_c2s([.. heroes.Select(static (hero, i) => new battle_location((byte)(i + 1), hero.getValueInt64(AttrKeyDefine.ATTR_ID)))], 0);
    }
}

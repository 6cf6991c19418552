using static Client.AttrKeyDefine;
using BattleType = Client.BattleManager.BattleType;

namespace StandIn;

/// <summary>How others have won on a floor. People of the town have climbed every tower; their fights are fought when somebody wants to see them.</summary>
public sealed class TowerHistory(Game game) : IFeature
{
    const int Shown = 5, Ahead = 8, Size = 4, Tries = 12, MonsterLevels = 1000;
    /// <summary>When the towers were opened again.</summary>
    const int Opened = 1_767_225_600;

    public void Register(Routes on)
    {
        on.Msg<adventure_query_lineup_c2s>((role, ask) =>
        {
            var floor = Towers.FloorRow(role, ask.id);
            role.Send(new adventure_lineup_s2c([.. Winners(ask.id, 0).Select((who, i) => ToWire(ask.id, floor, who, Opened + (2 * floor.index + i) * Season.Day))],
                [.. Winners(ask.id, Shown).Select((who, i) => ToWire(ask.id, floor, who, game.Now - (i + 1) * Season.Day / 2))]));
        });
        on.Msg<adventure_look_video_c2s>((role, ask) =>
        {
            var floor = Towers.FloorRow(role, ask.id);
            Refusal.If(!Winners(ask.id, 0).Concat(Winners(ask.id, Shown)).Contains(ask.recordid), Refusal.NotThere);
            role.Send(new adventure_video_s2c(Fight(floor, Team(ask.id, floor, ask.recordid))));
        });
    }

    /// <summary>Always the same captains for a floor, by their numbers.</summary>
    IEnumerable<int> Winners(int floor, int from) =>
        Enumerable.Range(from, Shown).Select(i => (floor * 7 + i * 11) % BotPlayers.Count).Where(who => BotPlayers.IsHere(game, BotPlayers.IdOf(who)));

    adventure_lineup ToWire(int id, instance_explore_level_protoItem floor, int who, int time) =>
        new(id, who, Math.Min(time, game.Now), game.Role(BotPlayers.IdOf(who)).Display(), [.. Team(id, floor, who).Select(static hero => hero.ToOffer().hero)]);

    /// <summary>Some levels above whoever waits there.</summary>
    Combatant[] Team(int id, instance_explore_level_protoItem floor, int who)
    {
        var level = Stage.WavesOf(game, BattleType.INSTANCE_EXPLORE, id)[^1][0] % MonsterLevels + Ahead;
        return BotPlayers.Team(game.Role(BotPlayers.IdOf(who)), id * 100 + who, Size * (500 + 45 * level), Size);
    }

    /// <summary>Only victories are worth looking at: whoever loses is a little stronger the next time.</summary>
    battle_data Fight(instance_explore_level_protoItem floor, Combatant[] team)
    {
        var (field, stage) = (new BattleSimulator(game), Towers.StageOf(game, BattleType.INSTANCE_EXPLORE, floor, true, []));
        for (var i = 0; i < Tries; i++)
        {
            var outcome = field.Fight(stage, team);
            if (outcome.IsWon) return BattleRecord.Of(outcome).ToWire();
            foreach (var hero in team)
                foreach (var number in (int[])[ATTR_ATTACK, ATTR_DEFENSE, ATTR_HPMAX]) hero.Numbers[number] = hero.Numbers[number] * 5 / 4;
        }
        throw new Refusal(Refusal.NotThere);
    }
}

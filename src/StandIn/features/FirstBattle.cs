using Client;
using static Client.AttrKeyDefine;

namespace StandIn;

/// <summary>How it all began: a new player fights the battle of those who came before.</summary>
public sealed class FirstBattle(Game game) : IFeature
{
    const int Place = 3, Level = 40, Power = 6;

    /// <summary>In their places.</summary>
    static readonly int[] heroes = [50101, 40101, 40201, 50201], foes = [101_020, 104_020, 101_020, 110_020];

    readonly Battlefield field = new(game);

    public void Register(Routes on) => on.Msg<role_plot_battle_end_c2s>(static (role, _) => role.State<RoleRecord>().KnowsBeginning = true);

    public void Greet(Role role)
    {
        if (role.State<RoleRecord>().KnowsBeginning) return;
        var stage = new Stage { Waves = [foes] };
        role.Send(new plot_script_battle_data_s2c([new team_bdata(1, role.Id, role.Display(), [.. heroes.Select(Legend)], [], 0)], field.Waves(stage), Battlefield.Key(), Place, 0));
    }

    /// <summary>As strong as the stories say.</summary>
    hero_bdata Legend(int id, int index)
    {
        var row = game.Table<servant_hero_proto>().Find($"{id}")!;
        return BattleMember.Of(1_000 + index, index + 1, [row.skill_1, row.skill_2, row.skill_3], new Dictionary<int, long>
        {
            [ATTR_STATE] = 1, [ATTR_TYPE] = CreatureDefine.TYPE_PLAYER, [ATTR_HERO_TYPE] = CreatureDefine.HEROTYPE_HERO, [ATTR_LEVEL] = Level, [ATTR_PROTOID] = id, [ATTR_CLOTH_DISPLAYID] = row.resId,
            [ATTR_ATTACK] = Power * row.power, [ATTR_DEFENSE] = Power * row.defense, [ATTR_HP] = Power * row.hp, [ATTR_HPMAX] = Power * row.hp,
            [ATTR_HIT] = row.hit, [ATTR_DODGE] = row.dodge, [ATTR_CRITICAL] = row.critica, [ATTR_DECRITICAL] = row.decritica, [ATTR_SPEED] = row.speed,
        });
    }
}

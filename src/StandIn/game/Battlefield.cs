using Client;
using static Client.AttrKeyDefine;

namespace StandIn;

/// <summary>Sets up battles from what the servers know, and fights them again from the record of a client.</summary>
sealed class Battlefield(Game game)
{
    const int FirstMonster = 1_000_000, WaveStep = 1_000;

    static readonly Lock one = new();

    /// <summary>The team in its places, against the waves of the stage.</summary>
    public battle_data_init_s2c SetUp(Role role, Stage stage, IReadOnlyList<battle_location> team, BagItem? amulet)
    {
        hero_bdata[] heroes = [.. team.Select(place => HeroOf(role, role.Hero(place.heroid), place.location, stage.Skills))];
        var mainskill = amulet is null ? 0 : game.Table<amulet_proto>().Find($"{amulet.Proto}")?.mainskill ?? 0;
        var attack = new team_bdata(1, role.Id, role.Display(), heroes, [], mainskill);
        return new battle_data_init_s2c((byte)stage.Type, [attack], Waves(stage), Key(), stage.Place, [], [], [], stage.Outpost, (byte)(stage.HadWon ? 1 : 0), stage.Finds, [stage.Level]);
    }

    public team_bdata[] Waves(Stage stage) => [.. stage.Waves.Select((wave, number) =>
        new team_bdata(2, 0, Nobody, [.. wave.Select((row, i) => Monster(row, FirstMonster + WaveStep * number + i, i + 1, stage.Health))], [], 0))];

    public static byte[] Key() => System.Security.Cryptography.RandomNumberGenerator.GetBytes(3);

    static display_role Nobody => new(0, "", 0, 0, 0, 0);

    static hero_bdata HeroOf(Role role, Hero hero, int place, int[] skills)
    {
        var numbers = HeroNumbers.Of(role, hero).Where(attr => attr.value is IConvertible and not string).ToDictionary(attr => (int)attr.key, attr => Convert.ToInt64(attr.value));
        return BattleMember.Of(hero.Id, place, [.. role.Skills(hero).skills.Select(static skill => skill.skillid), .. role.GivenByTrust(hero), .. skills], numbers);
    }

    hero_bdata Monster(int id, long objectid, int place, int health) =>
        BattleMember.Of(game.Table<creature_proto>().Find($"{id}") ?? throw new InvalidDataException($"creature_proto has no row {id}"), objectid, place, health);

    /// <summary>Fights a battle again as its player says it went. Nothing but this run decides how it ended.</summary>
    public BattleOutcome FightAgain(battle_data_init_s2c battle, battle_result_c2s record)
    {
        // All battles of a process share their dice.
        lock (one)
        {
            game.ShareTables();
            var type = (BattleManager.BattleType)battle.battle_type;
            List<int> learnable = [.. BattleCore.TeamSkillsOf(type, battle.s_extra_args.FirstOrDefault())];
            Refusal.If(record.teamskillIndexs.Any(skill => skill != 0 && !learnable.Remove(skill)), Refusal.Failed);
            var data = new BattleData();
            data.initBattle(battle.instance_protoid, battle.attack, battle.defense, battle.random_key, battle.s_extra_args, null, null, null, battle.battle_outpostid, battle.is_won, battle.explore_stuffs);
            data.addSkillCommandSeqs(record.commands, record.teamskillIndexs, record.extra_args);
            return BattleRun.Replay(data, type);
        }
    }
}

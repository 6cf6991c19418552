namespace StandIn;

/// <summary>Starts a battle for the player of <see cref="SampleLogin"/>, for previews and tests.</summary>
public sealed class SampleBattle : IWindowSetup
{
    /// <summary>Passed instead of a window's name: starts a battle against monsters.</summary>
    const string Battle = "battle";

    static readonly int[][] waves = [[101_010, 104_010, 101_010], [107_010, 110_010, 112_010]],
        boss = [[154_015, 101_010, 105_010]], strongWaves = [[107_060, 110_060, 112_060]], weakWaves = [[101_001]];

    // Options for the battle. The method Begin explains them.
    const string Auto = "auto", Boss = "boss", Break = "break", Fall = "fall", Win = "win", Entrance = "entrance", Story = "story", Finds = "finds";

    /// <summary>
    /// The limits of the ranges of row IDs. A number among the arguments is the ID of a skill, an enemy, a hero or a place, depending on its range.
    /// </summary>
    const int FirstSkill = 1_000_000, FirstEnemy = 100_000, LastEnemySkill = 20_000, FirstEnemySkill = 10_000, FirstHero = 100;

    public bool CanOpen(string window) => window is Battle or WndNameDefine.BATTLE_PREPARE_WND;

    public void Open(StandInHost host, string window, string arguments)
    {
        if (window == Battle) Begin(host, arguments.Split(' '));
        else Offer(host);
    }

    public bool Advance(string window, string arguments) => window == Battle ? HasBegun(arguments.Split(' ')) : PopWindowManager.Instance.IsFullyOpen(window);

    /// <summary>Opens the team selection.</summary>
    public static void Offer(StandInHost host)
    {
        host.ChangePlayer(static role =>
        {
            // The row of battle_outpost_proto for the last battle in the first chapter.
            const int Outpost = 100_399;
            var row = role.Game.Table<battle_outpost_proto>().FindById(Outpost)!;
            role.Game.Get<Battles>().Offer(role, new Stage { Type = (int)BattleType.MAIN_QUEST, InstanceId = 11, Outpost = Outpost, Waves = Stage.WavesOf(row) });
        });
    }

    /// <summary>Starts a battle with the player's first heroes.</summary>
    /// <param name="wishes">Options for the battle. "boss" adds a boss. "entrance" shows the boss's entrance. "fall" makes the heroes lose. "win"
    /// makes them win soon. "story" starts the battle of the prologue, or only its end if "win" is also given. "finds" gives the team items. A number
    /// is the ID of a table row: a hero, an enemy, the battlefield, the skill to show first, or an exploration battle. The name of a battle type,
    /// such as "mirror", selects that type.</param>
    static void Begin(StandInHost host, params string[] wishes)
    {
        if (wishes.Contains(Story))
        {
            host.ChangePlayer(static role => role.Game.Get<FirstBattle>().SendBattle(role));
            return;
        }
        long[] team = [.. HeroListManager.Instance.getAllHeroData().DistinctBy(static hero => hero.getValueInt32(AttrKeyDefine.ATTR_PROTOID))
            .Select(static hero => hero.getValueInt64(AttrKeyDefine.ATTR_ID))];
        var isEntrance = wishes.Contains(Entrance);
        var type = isEntrance ? BattleType.EXPLORE : TypeOf(wishes);
        var outpost = Numbers(wishes).FirstOrDefault(static row => creature_proto.Instance.FindById(row) is null && battle_outpost_proto.Instance.FindById(row) is not null);
        var fight = battle_outpost_proto.Instance.FindById(outpost);
        var waves = fight is null ? WavesFor(wishes) : Stage.WavesOf(fight);
        var stage = new Stage { Type = (int)type, Outpost = outpost, Waves = waves, InstanceId = Numbers(wishes).FirstOrDefault(static row => row < FirstHero, 1) };
        if (wishes.Contains(Finds)) stage.Finds = [.. Enumerable.Range(1, 5).Select(static i => new explore_stuff((byte)i, 11_000 + i, 1, 0))];
        host.ChangePlayer(player =>
        {
            var game = player.Game;
            int[] guests = [.. Numbers(wishes).Where(static row => row >= FirstSkill || row is >= FirstHero and < FirstEnemy && !IsSkill(row)).Select(HeroOf).Distinct()];
            player.Company.SlotPurchases += guests.Length;
            team = guests.Length > 0 ? [.. guests.Select(proto => player.Join(proto).Id)]
                : [.. team.Intersect(Combatant.OwnHeroes(player).Where(static hero => hero.Health() > 0).Select(static hero => hero.Id))];
            if (isEntrance) player.Journey.Run = new Run { Heroes = [.. player.Company.Heroes.Select(static hero => hero.Id)] };
            if (fight is not null) stage.InstanceId = game.Get<ExplorationFights>().BattlegroundOf(player.Level(outpost / 100));
            if (BattleRules.Of(type).IsDuel) AddRival(player, stage);
            if (type is not (BattleType.EXPLORE or BattleType.MAIN_QUEST)) game.Features.Insert(0, new UnrestrictedMode(type));
            game.Get<Battles>().Offer(player, stage);
        });
        BattleManager.Instance.send_battle_start_c2s([.. team.Take(stage.MaxHeroes).Select(static (hero, i) => new battle_location((byte)(i + 1), hero))], 0);
    }

    /// <summary>Replaces the rules of a battle type. The normal rules would refuse the battle if the player has not unlocked it.</summary>
    sealed class UnrestrictedMode(BattleType tried) : IFeature, IBattleMode
    {
        public bool Handles(BattleType type) => type == tried;
        public BattleEnd End(Role role, Battle battle, BattleOutcome outcome) => new(outcome.IsWon, []);
    }

    /// <summary>Adds a simulated player with the same strength as the player.</summary>
    static void AddRival(Role player, Stage stage)
    {
        stage.Rival = BotPlayers.IdOf(0);
        var force = BotPlayers.Force(Combatant.OwnHeroes(player).Take(stage.MaxHeroes));
        (stage.Rivals, stage.Waves) = (BotPlayers.Team(player.Game.Role(stage.Rival), 1, force, stage.MaxHeroes), []);
    }

    static BattleType TypeOf(string[] wishes) =>
        wishes.Select(static wish => !int.TryParse(wish, out _) && Enum.TryParse<BattleType>(wish, ignoreCase: true, out var type) ? type : BattleType.NULL)
            .FirstOrDefault(static type => type != BattleType.NULL, BattleType.MAIN_QUEST);

    static IEnumerable<int> Numbers(string[] wishes) =>
        wishes.Where(static wish => int.TryParse(wish, out _)).Select(static wish => int.Parse(wish, CultureInfo.InvariantCulture));

    static int HeroOf(int row) => row >= FirstSkill ? row / 100 : row;

    /// <summary>Queues skills for the fighters, even if they lack the beads for them.</summary>
    static void QueueSkills(BattleCore battle, IEnumerable<int> skills)
    {
        List<BattleBaseController> all = [];
        battle.teamMembersForeach(all.Add);
        foreach (var skill in skills)
        {
            if (all.Find(fighter => KindOf(fighter) == skill / 100) is { } able)
                battle.pushJoinCommand(new BattleActionCommand(able, able.getSkill(skill).p_skillProto, null));
        }
    }

    static int KindOf(BattleBaseController fighter)
    {
        var row = fighter.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID);
        return fighter.P_IsPlayer ? row : row / 1000;
    }

    /// <summary>Whether a row ID belongs to a skill. Heroes' skills have larger IDs than enemies' skills.</summary>
    static bool IsSkill(int row) => row is >= FirstSkill or >= FirstEnemySkill and < LastEnemySkill;

    static int[][] WavesFor(string[] wishes)
    {
        int[] named = [.. Numbers(wishes).Where(static row => row is >= FirstEnemy and < FirstSkill)];
        if (named.Length > 0) return [named];
        return wishes.Contains(Boss) || wishes.Contains(Entrance) ? boss : wishes.Contains(Fall) ? strongWaves : wishes.Contains(Win) ? weakWaves : waves;
    }

    /// <summary>Closes a window if it is open. Used for windows that explain something before the first attack.</summary>
    static void Read(string window)
    {
        if (PopWindowManager.Instance.IsFullyOpen(window)) PopWindowManager.Instance.hide(window, false);
    }

    /// <summary>Skips to the last wave and leaves its enemies one health point each.</summary>
    static void SkipToEnd(BattleData battle)
    {
        PrologueProgress.PassWave(battle.p_defense.Count - 1);
        foreach (var life in battle.p_defense[^1].members.SelectMany(static foe => foe.hero_info.attrs).Where(static attr => attr.key == AttrKeyDefine.ATTR_HP))
            life.value = 1;
    }

    /// <param name="wishes">"auto": fights automatically; "break": the team has the points for a breakthrough.</param>
    static bool HasBegun(params string[] wishes)
    {
        var session = BattleManager.Instance;
        if (wishes.Contains(Entrance)) return session.p_statu == BattleManager.BattleMgrStatu.PRE_FIGHTING;
        if (wishes.Contains(Story) && !session.IsInbattleScene && session.p_data.p_defense.Count > 0)
        {
            if (wishes.Contains(Win)) SkipToEnd(session.p_data);
            session.joinToPlotBattle();
        }
        Read(WndNameDefine.PERFORMANCESETTING_WND);
        if (wishes.Contains(Story) && !wishes.Contains(Auto)) return session.p_BattleCore?.getSelfTeamInfo().getMember(1)?.p_creature?.getIsVisible() == true;
        Read(WndNameDefine.SCENARIOTALK_WND_NAME);
        Read(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND);
        if (!session.IsInbattle || session.p_BattleCore is not { p_roundNum: > 0 } battle) return false;
        if (wishes.Contains(Break)) battle.getSelfTeamInfo().AddBreakSchemePoint(BattleDefine.BATTLE_BREAK_SCHEME_MIN_VALUE, 0, 0);
        QueueSkills(battle, Numbers(wishes).Where(IsSkill));
        if (wishes.Contains(Auto) && !battle.GetIsNeedAutoChooseAction) UICenterManager.Instance.SetIsAuto(true);
        return true;
    }
}

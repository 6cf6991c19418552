namespace Client;

/// <summary>Plays the show before each wave, which introduces the enemies, their leader and their traits.</summary>
public sealed class BattleShowHandle : BattleShow
{
    const float CameraTime = 0.5f;

    int m_currentwave;

    /// <param name="currentwave">The number of the wave, counted from 1.</param>
    public void runOnBattle(BattleType battletype, int currentwave)
    {
        m_currentwave = currentwave;
        Begin(battletype);
    }

    protected override IEnumerable<ActionBase>? runAction(int index) =>
        Rules.HasIntroduction ? IntroductionActions(index) : Rules.IsTrial ? TrialActions(index) : DefaultActions(index);

    IEnumerable<ActionBase>? IntroductionActions(int index)
    {
        switch (index)
        {
            case 0: return LoadingManager.Instance.GetIsShowLoadingTransfer() ? [new ActionWait(1000)] : [];
            case 1: return Talk(TalkOf(Outpost?.wave_dialog));
            case 2: return Warning();
            case 3: return [new ActionMeetBoss(), .. Battle.IsBoosBattle && SettingManager.Instance.GetBossStart() ? Script(ShouldShowDialogues ? "leader_new" : "leader") : []];
            case 4:
                setAllCreatureShow(true);
                BattleCamera.Jump(BattleCamera.Near);
                return BattleCry();
            case 5: return [.. Talk(TalkOf(Outpost?.start_dialog)), .. Script($"{m_currentwave}")];
            case 6: return Start();
            case 7: return NewTraits();
            default: return null;
        }
    }

    static IEnumerable<ActionBase>? TrialActions(int index)
    {
        if (index == 0) setAllCreatureShow(true);
        return index switch { 0 => [new ActionWait(100)], 1 => Start(), _ => null };
    }

    IEnumerable<ActionBase>? DefaultActions(int index)
    {
        switch (index)
        {
            case 0 when Rules.IsStory && m_currentwave == 1 && !Battle.GetIsHadActionCommandBattle && !PrologueProgress.IsPast(PrologueProgress.Question):
                // Shows all fighters, and then opens the window for choosing the graphics quality. This window measures how fast the battle is drawn,
                // so everything must be visible.
                setAllCreatureShow(true);
                var chosen = new ActionWaitEvent(EventCenterType.ON_BATTLE_PERFORM_SETEND);
                return PopWindowManager.Instance.open(WndNameDefine.PERFORMANCESETTING_WND) ? [chosen] : Discard(chosen);
            case 0: return [];
            case 1:
                setAllCreatureShow(true);
                return [new ActionWait(100), .. Script($"{m_currentwave}")];
            case 2: return [.. Start(), new ActionWait(500)];
            case 3: return NewTraits();
            default: return null;
        }
    }

    int TalkOf(List<int>? talks) => ShouldShowDialogues ? talks?.ElementAtOrDefault(m_currentwave - 1) ?? 0 : 0;

    static IEnumerable<ActionBase> Warning()
    {
        if (Battle.p_bossController is not { } boss) return [];
        if (ActionMeetBoss.HasMusic(boss)) SoundManager.Instance.stopSceneSound();
        return [new ActionBossWarning()];
    }

    static IEnumerable<ActionBase> Start()
    {
        BattleCamera.MoveTo(BattleCamera.Fight, CameraTime);
        return [new ActionBattleStart()];
    }

    /// <summary>Plays the voice line of a random team member who has one for this situation.</summary>
    static IEnumerable<ActionBase> BattleCry()
    {
        var team = Battle.getTeamAllController(BattleDefine.BATTLE_TEAM_ATTACK_INDEX);
        if (team.Count == 0) return [];
        var first = GameUtils.getRandom(team.Count - 1);
        for (var i = 0; i < team.Count; i++)
        {
            var speaker = team[(first + i) % team.Count];
            var row = model_sound_config.Instance.FindById(HeroUtil.getHeroResId(speaker.p_data));
            var lines = Battle.IsBoosBattle ? row?.before_boss_battle : row?.before_normal_battle;
            if (lines is { Count: > 0 } && speaker.p_creature is { } figure) return [new ActionHeroTalk(figure, lines[GameUtils.getRandom(lines.Count - 1)])];
        }
        return [];
    }

    static IEnumerable<ActionBase> NewTraits()
    {
        if (Battle.GetIsHadActionCommandBattle) return [];
        var bearers = Battle.getTeamAllController(BattleDefine.BATTLE_TEAM_DEFENCE_INDEX)
            .SelectMany(static foe => foe.p_battleDeActiveSkillManager.GetAllTeXingSkillDatas(), static (foe, skill) => (skill.m_skillId, Model: HeroUtil.getHeroResId(foe.p_data))).Distinct()
            .ToLookup(static pair => pair.m_skillId, static pair => pair.Model);
        var features = bearers.Select(static each => each.Key).Where(static id => Session.GetIsNewMeetFeature(id) && monster_feature_proto.Instance.FindById(id) is not null).ToList();
        if (features.Count == 0) return [];
        var shown = new ActionWaitEvent(EventCenterType.ON_BATTLE_FEATURE_SHOW_END);
        return PopWindowManager.Instance.OpenIfRegistered(WndNameDefine.BATTLE_MEET_MONSTER_FEATURE_WND, new BattleMeetMonsterFeatureWndData(features, bearers)) ? [shown] : Discard(shown);
    }

    /// <summary>Disposes of an action whose event will never occur, since its window did not open.</summary>
    static IEnumerable<ActionBase> Discard(ActionBase action)
    {
        action.dispose();
        return [];
    }
}

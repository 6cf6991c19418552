namespace Client;

/// <summary>Manages the current battle, from its start until the player has left it.</summary>
public sealed partial class BattleManager : BaseManager<BattleManager>
{
    /// <summary>The type of a replay. All types except NULL play recorded commands instead of accepting new ones.</summary>
    public enum ReplayType { NULL = 0, SINGLE_REPLAY = 1, SERVER_CHALLENGE = 2, SERVER_REPLAY = 3 }

    public enum BattleMgrStatu
    {
        NULL = 0,
        START_UP = 1,
        CREATING = 2,
        PRE_FIGHTING = 3,
        FIGHTING = 4,
        ENDSHOW = 5,
        CHANGE_NEXTSCENE = 6,
        CHANGENEXT_WAVE = 7,
        PRE_NEXTFIGHT = 8,
        BATTLE_PAUSE = 9,
        EXITTING = 10,
    }

    public enum BattleLevelType { NORMAL = 1, CLICKLEARNSKILL = 2, CLICKEHANCE = 3, CLICKLEVELUP = 4 }

    public enum BattleIsFinish { UNFINISH = 0, FINISH = 1 }

    /// <summary>
    /// The IDs of exploration battles contain the level's ID. For example, 100302 is the second battle of level 1003, the third level of the first
    /// chapter.
    /// </summary>
    const int FirstLevelId = 1001, BattleIdsPerLevel = 100, LevelIdsPerChapter = 1000;

    public BattleManager()
    {
        RegisterWindows();
        SetMode(BattleType.PLOAT, new StoryBattle());
        // The battle goes on if the next map is a battle's, too.
        SceneManager.Instance.SetLeaveAction(SceneDefine.SceneMapType.BATTLE, () =>
        {
            if (!SceneManager.Instance.getIsInBattleScene()) OnInterruptLeaveBattle();
        });
        Global.schedulerMgr.register(ReturnIfStranded, StrandedCheckMilliseconds, true);
    }

    public BattleMgrStatu p_statu { get; internal set; }
    public BattleType p_battleType { get; internal set; }
    public ReplayType p_replayType { get; internal set; }
    public BattleData p_data { get; } = new();
    public BattleCore? p_BattleCore { get; internal set; }
    public ScenarioManager? p_ScenarioMgr { get; internal set; }

    /// <summary>The share of skills that are shown as close-ups, in thousandths.</summary>
    public int P_SkillCloseUpRate { get; private set; }

    public bool IsInbattleScene => p_statu != BattleMgrStatu.NULL;

    /// <summary>Whether a battle is being fought, even if it is paused.</summary>
    public bool IsInbattle => p_statu == BattleMgrStatu.FIGHTING || p_statu == BattleMgrStatu.BATTLE_PAUSE && m_pauselaststatu == BattleMgrStatu.FIGHTING;

    public static bool GetIsPveBattle(BattleType type) => !BattleRules.Of(type).IsDuel;

    public int GetBattleOutpostId() => p_data.p_battle_outpostid;
    /// <summary>Whether this is the prologue battle or a battle in the first exploration level.</summary>
    public bool IsFirstFight => Rules.IsStory || GetBattleOutpostId() / BattleIdsPerLevel == FirstLevelId;
    /// <summary>Whether this is the last fight of an exploration level in the first chapter.</summary>
    public bool IsFirstChapterBoss => GetBattleOutpostId() / BattleIdsPerLevel / LevelIdsPerChapter == 1 && Outpost?.difficulty == ModeStages.BossStage;
    /// <summary>Returns the ID of the level that the player is fighting in, as numbered by the game mode. 0 if the mode has no levels.</summary>
    public int GetAdventureOutPostId() => p_data.p_s_extra_args.FirstOrDefault();
    [ForScripts] public int GetFlexbleOutPostId() => GetAdventureOutPostId();
    public bool GetHadWon() => p_data.p_is_won == 1;
    [ForScripts] public explore_stuff[] GetBattleStuffs() => [.. p_data.p_stuffs];
    public bool getIsHadNextWave() => p_data.getIsHadNextWave();
    public int getCurrentWave() => p_data.p_currentdefendwave;
    [ForScripts] public int getDefenceTotalWave() => p_data.p_defense.Count;

    public void ChangeStuffPoint(int stuffId, short changevalue, bool immediately) => p_BattleCore?.ChangeStuffPoint(stuffId, changevalue, immediately);

    battle_outpost_protoItem? Outpost => battle_outpost_proto.Instance.FindById(GetBattleOutpostId());

    /// <summary>Receives the events in creatures' animations, such as the moment of a hit. By default, this is the current battle.</summary>
    public IActionStage? ActionStage { get => field ?? p_BattleCore; set; }

    static readonly BattleMode defaultMode = new();

    readonly Dictionary<BattleType, BattleMode> modes = [];

    public void SetMode(BattleType type, BattleMode mode) => modes[type] = mode;

    public BattleMode ModeOf(BattleType type) => modes.GetValueOrDefault(type, defaultMode);

    public BattleMode Mode => ModeOf(p_battleType);
    public BattleRules Rules => BattleRules.Of(p_battleType);
}

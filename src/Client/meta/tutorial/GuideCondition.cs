/*
 * Decides whether the conditions written as text for the tutorial hold at this moment. Decide
 * splits the text at its separator, CheckoneExecute parses each part into a type and parameters,
 * and Check passes the parameters to the method for that type. These methods ask the game's
 * managers for the current value and compare it through IsWithin, MatchesFlag or HasState, so
 * nothing is remembered between calls. Parameters are only parsed where they are used; bad ones
 * throw, and CheckoneExecute turns that into a logged error and false. Code that calls a check
 * method directly has to handle these exceptions itself.
 */
using Kind = Shared.GuideDefine.GuideConditionType;

namespace Client;

/// <summary>
/// Evaluates conditions like "1(5,10)&amp;25(3,1)". Each has the number of its type, followed by its parameters. Several conditions are joined by
/// "&amp;" or by "|", never by both. For most types, the parameters are a minimum and a maximum, or a flag: 1 if the fact must be true, 0 if it must
/// be false.
/// </summary>
public sealed class GuideCondition
{
    const int OwnTeam = BattleDefine.BATTLE_TEAM_ATTACK_INDEX;

    /// <summary>
    /// Null outside a battle. The checks that use it are then false, even if their range includes
    /// 0.
    /// </summary>
    static BattleCore? Battle => BattleManager.Instance.IsInbattle ? BattleManager.Instance.p_BattleCore : null;

    /// <summary>
    /// An empty condition is always fulfilled. A single condition has no separator and passes
    /// through CheckorExecute as a list of one. If both separators occur, the text is split at
    /// "&amp;" only, and a part such as "1(5,10)|25(3,1)" fails to parse and counts as false.
    /// </summary>
    public bool Decide(string? condition) =>
        string.IsNullOrEmpty(condition) || (condition.Contains('&') ? CheckandExecute(condition) : CheckorExecute(condition));

    /// <summary>
    /// Stops at the first condition that is false, so errors in later ones are not logged. Unlike
    /// in Decide, an empty text is false here, because its only part cannot be parsed.
    /// </summary>
    public bool CheckandExecute(string condition) => Array.TrueForAll(condition.Split('&'), CheckoneExecute);

    /// <summary>
    /// Stops at the first condition that is true.
    /// </summary>
    public bool CheckorExecute(string condition) => Array.Exists(condition.Split('|'), CheckoneExecute);

    /// <summary>Evaluates a single condition. Returns false if it cannot be parsed.</summary>
    public bool CheckoneExecute(string condition)
    {
        try
        {
            // "25(3,1)" splits into "25" and "3,1)", which gives the type "25" and the parameters
            // "3,1". The closing bracket has to be the last character, so even a space after it
            // makes the condition unreadable.
            if (condition.Split('(') is not [var kind, [.. var parameters, ')']]) throw new FormatException();
            return Check((Kind)Number(kind), parameters.Split(','));
        }
        catch (Exception e) when (e is FormatException or OverflowException or IndexOutOfRangeException)
        {
            LoggerHelper.Error($"The tutorial cannot read the condition \"{condition}\"");
            return false;
        }
    }

    /// <summary>
    /// A number without an entry here gives false and logs nothing, so a new type also needs a line
    /// in this switch.
    /// </summary>
    bool Check(Kind kind, string[] parameters) => kind switch
    {
        Kind.Level => checkLevel(parameters),
        Kind.DRAW_TIMES => checkDrawTimes(parameters),
        Kind.TASK_ISFIN => checkTaskIsFin(parameters),
        Kind.STAGE_TASK_STATE => checkStageTaskIsFin(parameters),
        Kind.BUILDING_LEVEL => checkBuildingLevel(parameters),
        Kind.IsHadNeedCure => checkIsHadNeedCure(parameters),
        Kind.IsHadModifyName => checkIsHadModifyName(parameters),
        Kind.IsHadFinDownRes => checkIsHadDownRes(parameters),
        Kind.CheckHeroNumsInBag => checkHeroNumsInBag(parameters),
        Kind.CheckProtoNums => checkProtoNums(parameters),
        Kind.CheckIsHadOpendFieldGuild => checkIsHadOpendFiledGuide(parameters),
        Kind.CheckIsHadPlayGuideFight => CheckHadPlayGuideFight(parameters),
        Kind.CheckNewGuideScenarioOver => CheckNewGuideScenarioOver(parameters),
        Kind.CheckIsHadGuide => CheckIsHadGuide(parameters),
        Kind.CheckNumInExploreBattle => CheckNumInExploreBattle(parameters),
        Kind.CheckNumInBattlePrepare => CheckNumInBattlePrepare(parameters),
        Kind.IsHadNeedCureInExplore => CheckIsHadNeedCureInExplore(parameters),
        Kind.CheckSomeOneHadInBattle => CheckSomeOneHadInBattle(parameters),
        Kind.CheckIsInBarScore => CheckIsInBarScore(parameters),
        Kind.CheckIsBreachTaskState => checkBreachTaskIsFin(parameters),
        Kind.CheckIsStage => CheckIsStage(parameters),
        Kind.CheckSelfTeamAliveNum => CheckSelfTeamAliveNum(parameters),
        Kind.CheckBreakPointsNum => CheckBreakPointsNum(parameters),
        Kind.CheckIsHadUseForRemedy => CheckIsHadUseForRemedy(parameters),
        Kind.CheckChapterReward => CheckChapterReward(parameters),
        _ => false,
    };

    public bool checkLevel(string[] parameters) => IsWithin(MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL), parameters);

    public bool checkDrawTimes(string[] parameters) => IsWithin(BarManager.Instance.GetAccDrawTimes(), parameters);

    public bool CheckIsInBarScore(string[] parameters) =>
        MatchesFlag(BarManager.Instance.GetScoreActTag() == (byte)BarDefine.BarDrawScoreActTag.INACT, parameters);

    public bool checkIsHadNeedCure(string[] parameters) => MatchesFlag(TreatManager.Instance.getAllNeedTreatHero().Count > 0, parameters);

    public bool CheckIsHadNeedCureInExplore(string[] parameters) => MatchesFlag(TreatManager.Instance.getAllNeedTreatHeroInExplore().Count > 0, parameters);

    /// <summary>
    /// Whether the player owns the item and a patient lacks at least as much health as it gives. If
    /// it gives 300, a hero with 500 of 900 qualifies, but one with 700 of 900 does not. Flag 0 is
    /// fulfilled as soon as either part is missing.
    /// </summary>
    public bool CheckIsHadUseForRemedy(string[] parameters)
    {
        // The amount is the first number of the item's first use_param entry, or 0 if there is
        // none.
        var gives = item_proto.Instance.FindById(Number(parameters[0]))?.use_param.FirstOrDefault()?.list.FirstOrDefault() ?? 0;
        var isNeeded = TreatManager.Instance.Patients.Exists(hero => hero.getValueInt64(AttrKeyDefine.ATTR_HPMAX) - hero.getCurHp() >= gives);
        return MatchesFlag(isNeeded && ItemUtil.getItemNum(Number(parameters[0])) > 0, parameters[1..]);
    }

    public bool checkIsHadModifyName(string[] parameters) => MatchesFlag(SettingManager.Instance.getIsHadModifyName(), parameters);

    public bool checkHeroNumsInBag(string[] parameters) => IsWithin(HeroListManager.Instance.getAllHeroData().Count, parameters);

    /// <summary>Checks the number of items that the player has. The parameters are the item, the minimum and the maximum.</summary>
    public bool checkProtoNums(string[] parameters) => IsWithin(ItemUtil.getItemNum(Number(parameters[0])), parameters[1..]);

    /// <summary>
    /// Checks the levels of all buildings of a type. The parameters are the type, the minimum and the maximum level. Having no such building counts
    /// as level 0.
    /// </summary>
    public bool checkBuildingLevel(string[] parameters)
    {
        var buildings = BuildingManager.Instance.GetAllBuildings().FindAll(building => building.p_type == Number(parameters[0]));
        // Without a building, only the minimum is read, and it has to be exactly 0. Otherwise
        // every building has to be in the range: levels 2 and 5 fail a minimum of 3.
        return buildings.Count == 0 ? Number(parameters[1]) == 0 : buildings.TrueForAll(building => IsWithin(building.p_level, parameters[1..]));
    }

    public bool checkTaskIsFin(string[] parameters) => MatchesFlag(TaskManager.Instance.GetTaskIsFinish(Number(parameters[0])), parameters[1..]);

    /// <summary>
    /// The second parameter is the number of a TASK_STATE, not a flag.
    /// </summary>
    public bool checkStageTaskIsFin(string[] parameters) => HasState(TaskManager.Instance.GetStageTaskDataByProtoId(Number(parameters[0])), parameters[1]);

    public bool checkBreachTaskIsFin(string[] parameters) => HasState(TaskManager.Instance.GetBranchTaskDataByProtoId(Number(parameters[0])), parameters[1]);

    /// <summary>
    /// Whether the number of completed stages of the town's story is within the range. After the last stage, all stages count as completed.
    /// </summary>
    public bool CheckIsStage(string[] parameters)
    {
        var tasks = TaskManager.Instance;
        // If the table has 12 stages and getStage returns 0, the value compared is 12.
        return IsWithin(tasks.getStage() == 0 ? step_quest_proto.Instance._table.Count : tasks.getHistoryStage(), parameters);
    }

    /// <summary>Whether the reward for completing a chapter at the first difficulty can be claimed.</summary>
    public bool CheckChapterReward(string[] parameters) =>
        MatchesFlag(ExploreManager.Instance.GetChapterPassRewardStatu(Number(parameters[0]), 1) == (int)ExploreDefine.EXPLORE_CHAPTER_PASSREEARD_RECV_STATU.CANGET, parameters[1..]);

    public bool CheckIsHadGuide(string[] parameters) => MatchesFlag(GuideManager.Instance.GetIsHadGuideId(Number(parameters[0])), parameters[1..]);

    public bool CheckHadPlayGuideFight(string[] parameters) => MatchesFlag(SettingManager.Instance.IsHasPlayGuideFight(Number(parameters[0])), parameters[1..]);

    public bool CheckNewGuideScenarioOver(string[] parameters) => MatchesFlag(SettingManager.Instance.IsNewGuideScenarioOver(), parameters);

    public bool checkIsHadOpendFiledGuide(string[] parameters) => MatchesFlag(SettingManager.Instance.getFieldGuideHadOpen(), parameters);

    /// <summary>
    /// The result is negated: flag 1 is fulfilled when canDownLoadRes returns false.
    /// </summary>
    public bool checkIsHadDownRes(string[] parameters) => MatchesFlag(!DownloadResManager.Instance.canDownLoadRes(), parameters);

    /// <summary>
    /// Takes only a minimum. If the window is not found, the comparison with null is false, even
    /// for a minimum of 0.
    /// </summary>
    public bool CheckNumInExploreBattle(string[] parameters) =>
        FindWindow<ExplorePrepareWnd>(WndNameDefine.EXPLORE_PREPARE_WND)?.GetHadChooseHeroNums() >= Number(parameters[0]);

    public bool CheckNumInBattlePrepare(string[] parameters) =>
        FindWindow<BattlePrepareWnd>(WndNameDefine.BATTLE_PREPARE_WND)?.GetHadChooseHeroNums() >= Number(parameters[0]);

    /// <summary>
    /// Comparing with true turns the null that results outside a battle into false.
    /// </summary>
    public bool CheckSomeOneHadInBattle(string[] parameters) =>
        Battle?.getTeamAllController(OwnTeam).Exists(member => member.p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID) == Number(parameters[0])) == true;

    public bool CheckSelfTeamAliveNum(string[] parameters) => Battle is { } battle && IsWithin(battle.getTeamAliveNum(OwnTeam), parameters);

    public bool CheckBreakPointsNum(string[] parameters) => Battle?.getTeamInfo(OwnTeam) is { } team && IsWithin(team.GetBreakSchemePoint(), parameters);

    static T? FindWindow<T>(string window) where T : BaseWnd => PopWindowManager.Instance.getWndByname(window) as T;

    /// <summary>
    /// A task that was not found has no state and matches no number, not even 0.
    /// </summary>
    static bool HasState(TaskVo? task, string state) => (int?)task?.p_state == Number(state);

    /// <summary>
    /// Both limits belong to the range. The single &amp; makes sure that both are parsed: with
    /// &amp;&amp;, a missing maximum would go unnoticed while the value is below the minimum.
    /// </summary>
    static bool IsWithin(long value, string[] range) => value >= Number(range[0]) & value <= Number(range[1]);

    /// <summary>
    /// A flag other than 0 or 1 is never fulfilled, whatever the fact is.
    /// </summary>
    static bool MatchesFlag(bool fact, string[] flag) => Number(flag[0]) switch { 1 => fact, 0 => !fact, _ => false };

    /// <summary>
    /// Throws on text that is not a whole number or does not fit into an int. CheckoneExecute
    /// relies on this to detect unreadable conditions.
    /// </summary>
    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}

using CommandType = Client.BattleTeamInfoActionCommand.BattleTeamInfoActionCommandType;

namespace Client;

// Passes the battle's events on to the parts of the command board that show them.
public sealed partial class BattleCommandUnitSetWnd
{
    public void onPrepareSelfOneCommandStart() => UpdateUnitSetCellState();
    public void onSelfPreSetActionEnd() => UpdateUnitSetCellState();
    public void onPrepareBattleSelfCommandFin() => UpdateUnitSetCellState();
    public void onRunTeamIndexChange() => UpdateUnitSetCellState();
    public void onPrepareBattleSelfCommandIn() => UpdateUnitSetCellState();

    public void onPrepareSelfOneCommandSetFin()
    {
        m_chooseUI.ClearChoose();
        UpdateUnitSetCellState();
    }

    public void onSelfOneCommandRunFin()
    {
        m_actiontimesUI.onSelfOneCommandRunFin();
        ShowMoves();
    }

    public void onSelfRecoverActionTimes(int recovertimes)
    {
        m_actiontimesUI.onSelfRecoverActionTimes(recovertimes);
        UpdateUnitSetCellState();
    }

    public void onChooseHeroSkill(BattleBaseController caster, BattleActiveSkillData skillData, int fromindex, int toindex) =>
        Battle.AddOneSelfCommandFromUIChoose(caster, skillData.p_skillProto);

    public void OnCannotUseChoosedUnits() => UnDoChoose();

    public void AddBattleCommand(BattleTeamInfoActionCommand teamcommand) => m_commandUI.AddBattleCommand(teamcommand);

    public void OnBattleCommandRunEnd(int teamindex)
    {
        m_commandUI.OnBattleCommandRunEnd();
        m_damageaccUI.OnOneActionEnd();
        if (teamindex != BattleDefine.BATTLE_TEAM_ATTACK_INDEX) return;
        m_breakSchemeUI.OnHeroRoundOut();
        m_linkTip.OnHeroRoundOut();
        GuideManager.Instance.OnBeadsUsed(isTutorialSelection);
        isTutorialSelection = false;
    }

    public void OnBattleCommandRemoveOnSomeDead(List<BattleTeamInfoActionCommand> removecommands) =>
        m_commandUI.OnBattleCommandRemoveOnSomeDead(removecommands);

    public void OnBattleWaveEnd()
    {
        m_commandUI.OnBattleWaveEnd();
        SetChooseFinish();
        m_chooseUI.UnDoChoose();
        isOpen = false;
    }

    public void OnBattleBreakSchemeEnd(int teamindex)
    {
        if (teamindex != m_selfteaminfo.p_index) return;
        m_breakSchemeUI.OnBattleBreakSchemeEnd();
        m_linkTip.OnBattleBreakSchemeEnd();
    }

    public void onHadTriggerBreakThrough()
    {
        m_actiontimesUI.onHadTriggerBreakThrough();
        ShowMoves();
        m_breakSchemeUI.onHadTriggerBreakThrough();
        m_linkTip.onHadTriggerBreakThrough();
    }

    public void onNewTriggerBreakThrough()
    {
        m_breakSchemeUI.onNewTriggerBreakThrough();
        m_linkTip.onNewTriggerBreakThrough();
    }

    /// <summary>
    /// Shows the points that the player has earned for a breakthrough. They fly to the gauge from the middle of the beads that earned them.
    /// </summary>
    public void onAddBreakSchemePoint(int addpoint, int fromindex, int toindex) =>
        m_breakSchemeUI.AddBreakPoint(addpoint, m_unitpos.ToWorld((GetUnitCellPos(fromindex) + GetUnitCellPos(toindex)) / 2));

    public void OnAddEnergyNums() => m_teamskillUI.OnAddEnergyNums();
    public void OnSkillUsedCostEnergy() => m_teamskillUI.OnSkillUsedCostEnergy();

    public void OnBattleAddDamage(long damagevalue) => m_damageaccUI.AddDamage(damagevalue);
    public void OnBattleSkillEnd() => m_damageaccUI.OnOneActionEnd();

    public void OnSelfRunCommand(BattleTeamInfoActionCommand command) => m_castSkillTip.OnSelfRunCommand(command);
    public void OnSelfCannotRunCommand(BattleTeamInfoActionCommand command) => m_castSkillTip.OnSelfCannotRunCommand(command);

    void UpdateUnitSetCellState()
    {
        m_unitcells.ForEach(static cell => cell.UpdateCanChooseState());
        UpdateBlackShow();
        UpdateSkillTip();
    }

    /// <summary>Shows the overlay that dims beads which cannot be chosen. Hides it while all beads can be chosen.</summary>
    void UpdateBlackShow()
    {
        m_blacknode.Active = !Battle.GetIsCanChooseUnit || GetIsHaveChoosed();
        if (Battle.GetIsCanChooseUnit && !isOpen) OnOpened();
        ShowMoves();
    }

    void ShowMoves()
    {
        var moves = Battle.GetTeamLeftActionTimes(m_selfteaminfo.p_index);
        turn.Active = turnVeil.Active = moves > 0 && Battle.IsInSelfAction && !Battle.GetIsHadActionCommandBattle;
        turnLb.Text = Text("BATTLE_MOVES_LEFT_STR", moves);
    }

    void UpdateSkillTip()
    {
        if (SelectedSkill() is not var (caster, skill))
        {
            setSkillShow(false);
            m_chooseUI.UnDoChoose();
            return;
        }
        m_chooseUI.setChooseData(caster, skill);
        ShowSkill(new BattleCommandSkillInfoData(CommandType.NORMAL, skill.p_skillProto, m_rightindex - m_leftindex + 1, caster));
    }

    (BattleBaseController Caster, BattleActiveSkillData Skill)? SelectedSkill()
    {
        if (!GetIsHadChoose()) return null;
        if (m_selfteaminfo.GetIsSpecialActionUnit(m_selfteaminfo.GetUnitsFromToIndex(m_leftindex, m_rightindex), out var heroId)) return null;
        if (Battle.getCreatureById(heroId) is not { } caster) return null;
        return caster.GetOnlyShowRealCastSkillDataByUnitNums(m_rightindex - m_leftindex + 1, out _) is { } skill ? (caster, skill) : null;
    }

    void SetTeamSkillInfoShow(bool isshow)
    {
        if (isshow && m_selfteaminfo.p_summoner.GetAmuletSkill() is { } skill)
            ShowSkill(new BattleCommandSkillInfoData(CommandType.TEAM_SKILL, skill.p_skillProto, 0, null));
        else setSkillShow(false);
    }

    void ShowSkill(BattleCommandSkillInfoData data)
    {
        setSkillShow(true);
        m_skillinfo.SetData(data);
    }

    void setSkillShow(bool isshow) => m_skillinfo.Node.Active = isshow;

    void UnDoChoose()
    {
        Battle.SetSelfChooseSkillUnDo();
        SetChooseFinish();
        m_chooseUI.UnDoChoose();
    }
}

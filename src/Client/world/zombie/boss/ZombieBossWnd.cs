/*
 * Shows one boss and lets the player fight it, ask for help or claim the reward. The manager
 * publishes server messages as events, and the handlers subscribed in registEvent first update
 * m_data and then redraw the parts that depend on it. init builds what lasts as long as the
 * window, initWnd fills it for the current boss, and a timer re-evaluates the boss's state every
 * second. Closing the window passes control to the manager, which decides whether to return to the
 * town.
 */
using static Client.Event;

namespace Client;

/// <summary>Shows a boss that attacks a town: its health, the remaining time and the players who fight it. The player can join them.</summary>
public sealed partial class ZombieBossWnd : BaseWnd
{
    [Argument] ZombieBossInfoData m_data;
    [Asset("BaseHero/BaseRoleCell")] Template roleCell;
    [Node("top")] Node top;
    [Node("lefttop/contentview/content")] QorGridList m_grid;
    [Node("righttop/firstdropBtn")] Node firstdropBtn;
    [Node("righttop/aidBtn")] Node aidBtn;
    [Node("infonode/levelLb")] UILabel levelLb;
    [Node("infonode/hpbarsp/bgsp")] UIProgressBar hpBar;
    [Node("infonode/hpbarsp/hpLb")] UILabel hpLb;
    [Node("infonode/challengeBtn")] Node challengeBtn;
    [Node("infonode/challengeBtn/tips")] Node challengeTips;
    [Node("infonode/challengeBtn/btnLb")] UILabel challengeLb;
    [Node("infonode/lefttimesLb")] UILabel lefttimesLb;

    /// <summary>
    /// Null if the table has no row for the boss. Level, maximum health and model ID then fall back
    /// to 0.
    /// </summary>
    zombie_boss_protoItem? m_protodata;

    static ZombieBossManager Bosses => ZombieBossManager.Instance;

    protected override void OnArguments() => m_protodata = zombie_boss_proto.Instance.FindById(m_data.p_bossdata.p_protoid);

    protected override void init()
    {
        AddTitleBar(top, "ZOMBIETIDE_BOSS_TITLE_STR").setResType(ResourceTypeDefine.GOLD, ResourceTypeDefine.PHYSICAL);
        MakeModel();
        // Subscribed before the grid is initialised, so that no cell is created without the
        // portrait template.
        m_grid.OnCreateCell += cell => cell.GetOrAdd<ZombieBossPlayerCell>().SetBaseRoleCellTemplate(roleCell);
        m_grid.init();
    }

    /// <summary>Shows the boss. Called again if the window is already open and has to show a different boss.</summary>
    protected override void initWnd()
    {
        m_grid.SetData([.. m_data.GetOrderMembers()]);
        // Has to run before InitBossState(true). ShowModel clears m_hadplaydead, and InitBossState
        // sets it again for a boss that is already dead. In the reverse order the flag would stay
        // cleared, and the next tick of the timer would play the old death.
        ShowModel();
        levelLb.Text = Text("COMMON_CHINA_LEVEL_STR", m_protodata?.level ?? 0);
        InitBossHp();
        InitBossState(true);
        InitChallengeUI();
        // The remaining tries come from the manager and not from m_data, so none of the event
        // handlers below redraws them.
        RefreshOnChange(ShowTries);
        InitAidShow();
    }

    void ShowTries() => lefttimesLb.Text = Text("Common_LeftTimes_P_Str", Bosses.GetLeftChallengeTimes());

    protected override void registEvent()
    {
        challengeBtn.OnClick(OnChallenge);
        firstdropBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_BOSSREWARD_WND, [m_data.p_bossdata.p_protoid]));
        aidBtn.OnClick(OnAid);
        Subscribe(ZOMBIE_BOSS_MEMBER_HURT_BOSS, OnMemberHurtBoss);
        Subscribe(ZOMBIE_BOSS_MEMBER_COMBAT_TAG, OnMemberComBatTag);
        Subscribe(ZOMBIE_BOSS_ADD_MEMBER, msg => m_grid.AddData(m_data.AddMemberData(msg), false));
        Subscribe(ZOMBIE_BOSS_DELETE_MEMBER, OnMemberDelete);
        Subscribe(ZOMBIE_BOSS_BOSS_REWARD_SUC, OnRecvRewardSuc);
        Subscribe(ZOMBIE_BOSS_UPDATE_HELPTAG, msg =>
        {
            m_data.UpdateHelpedTag(msg.helped_tag);
            InitAidShow();
        });
        // Time can run out without any message, so the state is checked every second as well as
        // after each hit.
        EverySecond(() => InitBossState(false));
    }

    /// <summary>
    /// The manager ignores this call unless the window was opened after a fight and no battle is
    /// running, so closing a window that was opened in the town changes no scene.
    /// </summary>
    protected override void realCloseWndSelfAll() => Bosses.BackFromZombieBoss();

    /// <summary>
    /// Uses the nullable global reference instead of Bosses, so nothing is sent if the manager is
    /// null by then.
    /// </summary>
    protected override void onDestroyed() => Global.zombieBossMgr?.send_zombie_boss_close_panel_c2s(m_data.p_bossdata.p_id);

    /// <summary>
    /// The button has two jobs, matching the text from InitChallengeUI: it claims the reward of a
    /// dead boss and otherwise starts a fight. The manager remembers the last two arguments of the
    /// fight, because BackFormBattle uses them to choose the way back.
    /// </summary>
    void OnChallenge()
    {
        var boss = m_data.p_bossdata;
        if (boss.GetIsBossBeKill()) Bosses.send_zombie_boss_recv_rewards_c2s(boss.p_id);
        else Bosses.send_zombie_boss_fight_c2s(boss.p_id, m_data.GetIsSelfBoss(), m_data.GetBossWonId());
    }

    void OnAid()
    {
        // A dead or departed boss is checked first, so its message wins even if help was already
        // requested.
        var boss = m_data.p_bossdata;
        if (boss.GetIsBossBeKill() || boss.GetLeftTime() == 0) Notify("ZOMBIETIDE_BOSS_NOTHELP_STR");
        else if (m_data.GetIsHadHelped()) Notify("ZOMBIETIDE_BOSS_HADHELP_STR");
        else PopWindowManager.Instance.open(WndNameDefine.ZOMBIE_AID_WND, [boss.p_id]);
    }

    void InitBossHp()
    {
        // The cast to float keeps the fraction: 250 of 1000 health gives 0.25. Without a table row
        // the maximum is 0, and the check avoids dividing by it.
        var (now, max) = (m_data.p_bossdata.p_hp, m_protodata?.max_hp ?? 0);
        (hpBar.Value, hpLb.Text) = (max > 0 ? (float)now / max : 0, Text("COMMON_FENHAO_STR", now, max));
    }

    void InitChallengeUI()
    {
        // A living boss shows the button without a badge, and a dead one with a reward to claim
        // shows it with a badge. If the boss is dead and there is nothing to claim, the button is
        // hidden.
        var (isKilled, canClaim) = (m_data.p_bossdata.GetIsBossBeKill(), m_data.GetIsCanGetReward());
        challengeLb.Text = Text(isKilled ? "STAGETASK_REWARD_STR" : "BATTLE_PVP_PREPARE_GO_BTN");
        (challengeBtn.Active, challengeTips.Active) = (!isKilled || canClaim, isKilled && canClaim);
    }

    /// <summary>Updates the button that asks for help. Players can ask only once: afterwards the button is grey, and a click explains why.</summary>
    void InitAidShow()
    {
        // The remaining time is not considered here. OnAid checks it on a click.
        aidBtn.Active = m_data.GetIsSelfBoss() && !m_data.p_bossdata.GetIsBossBeKill();
        UIUtils.SetEnabledColor(aidBtn.Get<UISprite>()!, !m_data.GetIsHadHelped());
    }

    /// <summary>
    /// Returns null if the grid has no cell for the role, so callers have to use a null check.
    /// </summary>
    ZombieBossPlayerCell? CellOf(long role) => m_grid.GetCellById(role) as ZombieBossPlayerCell;

    void OnMemberHurtBoss(zombie_boss_member_hurt_boss_s2c msg)
    {
        // The data must change first, because every redraw below reads it. The hit may also have
        // killed the boss, which is why the state and both buttons are refreshed along with the
        // health.
        m_data.UpdateMemberHureBoss(msg);
        InitBossHp();
        if (m_data.GetMemberByRoleId(msg.roleid) is { } member) ShowFlyingDamage(member.p_role.rolename, msg.add_damage);
        CellOf(msg.roleid)?.UpdateHurt();
        InitBossState(false);
        InitChallengeUI();
        InitAidShow();
    }

    void OnMemberComBatTag(zombie_boss_update_member_combat_tag_s2c msg)
    {
        m_data.UpdateMemberCombatTag(msg);
        CellOf(msg.roleid)?.UpdateComBatTag();
    }

    void OnMemberDelete(zombie_boss_delete_member_s2c msg)
    {
        // The grid is touched only if the player was in the member data, so a message about an
        // unknown player has no effect.
        if (m_data.RemoveMemberData(msg.roleid) is { } removed) m_grid.RemoveCellByData(removed);
    }

    void OnRecvRewardSuc(long id)
    {
        // A reward can be claimed for a boss other than the one on display, and must not mark this
        // one as claimed.
        if (id != m_data.p_bossdata.p_id) return;
        m_data.SetHadRecvedReward();
        InitBossState(false);
        InitChallengeUI();
    }

    // The boss's model, its death, and the damage texts that fly up

    const string DeathAction = "dead", Dissolve = "bossdead";
    const int DissolveEffect = 2;
    static readonly int[] dissolveJobArgs = [0, 50];

    [Node("infonode/bosstex")] Node bosstex;
    [Node("infonode/timenode")] Node timenode;
    [Node("infonode/timenode/timeLb")] UILabel timeLb;
    [Node("infonode/stateLb")] UILabel stateLb;
    [Node("infonode/successnode")] Node successnode;
    [Node("infonode/flynode")] Node flynode;
    [Node("infonode/flynode/flycell")] Node flycell;

    /// <summary>
    /// Set by MakeModel, which init calls before anything uses the model or the pool.
    /// </summary>
    RotateModel m_model = null!;
    CellPool<ZombieBossHurtFlyCell> m_flyingHurtCells = null!;
    /// <summary>Whether the boss's death has been shown, or happened before the window opened.</summary>
    bool m_hadplaydead;

    void MakeModel()
    {
        bosstex.Active = true;
        m_model = bosstex.GetOrAdd<RotateModel>();
        (m_model.p_needHeadFace, m_model.p_isneedUpdateMaterial) = (false, true);
        m_flyingHurtCells = new(flycell, flynode);
    }

    void ShowModel()
    {
        m_hadplaydead = false;
        if (m_data.p_bossdata.GetIsBossBeKill()) ClearModel();
        else m_model.setDataWithRateType(Bosses.MonsterOf(m_protodata)?.modelid ?? 0, ModelDefine.ModelShowRateType.MONSTER, null);
    }

    void ClearModel() => m_model.setDataWithRateType(0, ModelDefine.ModelShowRateType.NORMAL, null);

    /// <param name="isinit">Whether the window is being opened. In that case, the boss's death is not animated.</param>
    void InitBossState(bool isinit)
    {
        var boss = m_data.p_bossdata;
        var (isKilled, left) = (boss.GetIsBossBeKill(), boss.GetLeftTime());
        // The timer and the state text exclude each other. A living boss with 90 seconds left
        // shows the timer, and one with 0 left shows the overtime text. A killed boss shows the
        // kill text, whatever time is left.
        timenode.Active = !isKilled && left > 0;
        stateLb.Node.Active = !timenode.Active;
        successnode.Active = isKilled;
        timeLb.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(left);
        stateLb.Text = Text(isKilled ? "ZOMBIETIDE_BOSS_KILL_STR" : "ZOMBIETIDE_BOSS_OVERTIME_STR");
        if (!isKilled || m_hadplaydead) return;
        // Also set when isinit is true and nothing is played, so that later calls treat the death
        // as already shown.
        m_hadplaydead = true;
        if (!isinit) PlayDeath();
    }

    void PlayDeath() => m_model.playAction(DeathAction, false, _ =>
    {
        if (IsLive) m_model.SetMaterialEffect(DissolveEffect, 1, End, Dissolve, null, dissolveJobArgs);

        void End()
        {
            if (IsLive) ClearModel();
        }
    });

    /// <summary>
    /// The cell gets the pool's Return method, so that it can be handed back and reused for later
    /// hits.
    /// </summary>
    void ShowFlyingDamage(string rolename, long damage) => m_flyingHurtCells.Take().SetData(rolename, damage, m_flyingHurtCells.Return);
}

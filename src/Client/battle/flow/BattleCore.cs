using static Shared.BattleDefine;

namespace Client;

/// <summary>
/// A battle: its teams, its fighters and its current phase. It can run without a window. The caller runs <see cref="onUpdate"/> for each step of 33
/// ms. <see cref="BattleRun"/> fights a whole battle in one call.
/// </summary>
public sealed partial class BattleCore
{
    public enum BattleStatu { PREPARE = 0, PLAYSHOW = 1, BATTLE = 2, CHOOSE_TEAMSKILL = 3, GAME_PAUSE = 4, END = 5 }

    /// <summary>The phases of a full round, in which both teams act.</summary>
    public enum BattleFightStatu { NULL = 0, TEAM_ACTION = 1, BUFF_ACTION = 2, PRE_COMMAND_IN = 3, RUN_COMMAND = 4 }

    /// <summary>
    /// The steps of a round: choosing the side that acts next, the actions of the player's side, the actions of the enemy's side, and the end of the
    /// round.
    /// </summary>
    public enum BattleActionStatu { NULL = 0, ACTION_IN = 1, SELF_ACTION = 2, ENEMY_ACTION = 3, FIN = 4 }

    public enum BattleSelfRunCommandStatu { NULL = 0, CHOOSE_SKILL = 1, RUNING_COMMAND = 2 }

    /// <summary>The winner. The numbers match <see cref="Faction"/>.</summary>
    public enum AttackStatu { FIGHTING = 0, FACTION_ATTACK = 1, FACTION_DEFENCE = 2 }

    public enum Faction { NULL = 0, ATTACK = 1, DEFENCE = 2 }

    /// <summary>Passed instead of a team's index to select all teams.</summary>
    public const int TEAM_INDEX_NULL = -1;

    readonly List<BattleTeamInfo> m_teams = [];
    readonly Dictionary<long, BattleBaseController> m_creatures = [];
    BattleStatu m_statu = BattleStatu.PREPARE;
    BattleFightStatu m_fightstatu;
    BattleActionStatu m_actionStatu;
    BattleSelfRunCommandStatu m_selfruncommandStatu;
    int m_roundNum = BATTLE_ROUND_START;
    int m_newwaveroundNum = BATTLE_ROUND_START;
    int m_battleTime;

    /// <param name="screen">Shows the battle. Null for a battle without a screen, in which fighters have no figures.</param>
    public BattleCore(BattleData data, BattleType type, BattleManager.ReplayType replay = BattleManager.ReplayType.NULL, UICenterManager? screen = null)
    {
        p_battledata = data;
        m_battletype = type;
        p_replayType = replay;
        p_screen = screen;
        if (GetIsHadActionCommandBattle) (m_actionseqInRound, m_extraactionseqInRound) = ([.. data.GetSkillCommandSeqs()], [.. data.GetCommandExtraArgs()]);
    }

    readonly BattleType m_battletype;

    public BattleRules Rules => field ??= BattleRules.Of(m_battletype);
    public BattleData p_battledata { get; }
    public BattleManager.ReplayType p_replayType { get; }
    public UICenterManager? p_screen { get; }
    /// <summary>Creates a fighter's figure. Null if the battle runs without a screen.</summary>
    public Func<BaseData, GOBaseCreature>? MakeFigure { get; init; }
    /// <summary>Follows the casts with the camera. Null if no camera does.</summary>
    public ICastListener? Casts { get; init; }
    /// <summary>Whether joined beads earn points for a breakthrough.</summary>
    public bool p_isBreakSchemeOpen { get; init; }

    public BattleType BattleType => m_battletype;
    /// <summary>The time that has passed in the battle, in milliseconds. Pauses do not count, nor do animations for which the battle waits.</summary>
    public int BattleTime => m_battleTime;
    /// <summary>The number of the current full round (in which both teams act), counted from 1 since the start of the battle.</summary>
    public int p_roundNum => m_roundNum;
    public int p_currentWaveroundNum => m_roundNum - m_newwaveroundNum + 1;
    public BattleBaseController? p_roundController { get; private set; }
    public BattleBaseController? p_bossController { get; private set; }
    public AttackStatu WinFaction { get; private set; }
    public AttackStatu WaveWinFaction { get; private set; }
    public BattleStatu p_statu => m_statu;
    public bool IsBoosBattle => p_bossController is not null;

    /// <summary>Whether this is a battle against monsters, and not between players.</summary>
    public bool getIsPVEBattle => !Rules.IsDuel;
    /// <summary>Whether all damage increases from a certain round on, so that one side wins.</summary>
    public bool getIsChangeDamageBattle() => !getIsPVEBattle;
    public bool GetIsSelfFirstAttack => getIsPVEBattle;
    public bool getIsCanShowRetray() => getIsPVEBattle && !GetIsHadActionCommandBattle && Rules.CanRestart;
    /// <summary>Whether this is a replay, in which the player's commands are known.</summary>
    public bool GetIsHadActionCommandBattle => p_replayType != BattleManager.ReplayType.NULL;

    // The number of animations for which the battle is waiting. The battle's clock stops until they have ended, so that battles with and without a
    // screen have the same steps.
    int m_shows;

    public bool IsHeld => m_shows > 0;

    readonly Queue<Action> m_unseen = [];

    /// <summary>Shows something immediately, or after the animations that the battle waits for.</summary>
    internal void ShowAfterHold(Action show)
    {
        if (IsHeld) m_unseen.Enqueue(show);
        else show();
    }

    /// <summary>Stops the battle until the caller calls the returned action. Only the first call of this action counts.</summary>
    internal Action Hold()
    {
        m_shows++;
        var isOver = false;
        return () =>
        {
            if (isOver) return;
            isOver = true;
            m_shows--;
            while (!IsHeld && m_unseen.TryDequeue(out var show)) show();
        };
    }

    readonly List<(int Id, Action Show)> m_stuffshowlist = [];

    /// <param name="immediately">Whether to notify the screen now. If false, the caller does so later.</param>
    public void ChangeStuffPoint(int stuffId, short changevalue, bool immediately)
    {
        p_battledata.ChangeStuffPoint(stuffId, changevalue);
        if (immediately) PublishStuffChange(stuffId);
    }

    internal void PublishStuffChange(int stuffId)
    {
        if (p_screen is not null) Event.ON_BATTLE_STUFF_CHANGE.Publish(stuffId);
    }

    /// <summary>
    /// Announces the effect of an item that the player has brought into the battle. Announcements follow one another, and an item that is already
    /// waiting is not added again.
    /// </summary>
    public void addStuffShow(int stuffId)
    {
        if (m_stuffshowlist.Exists(each => each.Id == stuffId)) return;
        Show((screen, done) =>
        {
            m_stuffshowlist.Add((stuffId, () => screen.ShowItemEffectTip(stuffId, () =>
            {
                m_stuffshowlist.RemoveAt(0);
                if (m_stuffshowlist.Count > 0) m_stuffshowlist[0].Show();
                done();
            })));
            if (m_stuffshowlist.Count == 1) m_stuffshowlist[0].Show();
        });
    }

    /// <param name="show">Plays an animation on the given screen. Must call the given action at the end of the animation, since the battle waits for this call.</param>
    public void Show(Action<UICenterManager, Action> show)
    {
        if (p_screen is not null) show(p_screen, Hold());
    }

    BattleStatu m_pauseBackup;

    public void pauseBattle()
    {
        if (m_statu is BattleStatu.GAME_PAUSE or BattleStatu.END) return;
        (m_pauseBackup, m_statu) = (m_statu, BattleStatu.GAME_PAUSE);
        foreach (var figure in Figures) figure.pauseAction();
        if (p_screen is not null) EffectManager.Instance.pause();
    }

    [ForScripts] public void resumeBattle()
    {
        if (m_statu != BattleStatu.GAME_PAUSE) return;
        m_statu = m_pauseBackup;
        foreach (var figure in Figures) figure.resumeAction();
        if (p_screen is not null) EffectManager.Instance.resume();
    }

    List<GOBaseCreature> Figures =>
        [.. m_teams.SelectMany(static team => team.getMembers()).Select(static member => member.p_creature).OfType<GOBaseCreature>().Where(static figure => !figure.isDesTroyed)];

    public void destroyAll()
    {
        foreach (var member in m_teams.SelectMany(static team => team.AllMembers).ToArray()) member.ToDestroy();
        m_dynamicCreating.ForEach(static call => call.p_controller.ToDestroy());
        closeAllActionEffect();
        m_jointshow?.Clear();
        RingTemplate.Release();
        Array.ForEach(AllMarks, static marks => marks.End());
    }

    // Shows the player's fallen heroes one after the other, while the battle waits

    /// <summary>The delay before the first fallen hero is shown, since the same attack may kill more heroes.</summary>
    const int DeathBannerDelay = 5 * BattleDefine.FRAME_TIME;

    readonly Queue<BattleBaseController> m_needdeadshowlist = [];
    int? m_firstdeadTime;
    Action? m_deadshowhold;

    public void addDeadShow(BattleBaseController deadcontroller)
    {
        m_needdeadshowlist.Enqueue(deadcontroller);
        if (m_deadshowhold is null) m_firstdeadTime ??= m_battleTime;
    }

    void UpdateBattleDeadShow()
    {
        if (m_battleTime - m_firstdeadTime is not >= DeathBannerDelay) return;
        m_firstdeadTime = null;
        m_deadshowhold = Hold();
        updateDeadShow();
    }

    void updateDeadShow()
    {
        if (m_needdeadshowlist.TryDequeue(out var dead))
        {
            BattleManager.Instance.OpenPausing(WndNameDefine.BATTLE_HERO_DEAD_WND, [dead.p_data.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID)], dead.setRealDeadAction);
            return;
        }
        CallOnce(ref m_deadshowhold);
    }

    public void onRealDeadActionEnd()
    {
        if (m_deadshowhold is not null) updateDeadShow();
    }
}

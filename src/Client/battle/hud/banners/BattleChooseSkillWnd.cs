/*
 * Clones one cell per offered skill, plays the entrances one after another, and lets the last cell
 * start the automatic part. Depending on the settings, that part is a random choice after a short
 * delay or a countdown. Taps, the countdown and the random choice all end in OnChooseCell, which
 * tells the battle, saves the position and plays the cells out. GiveUp is the way out without a
 * skill. Both methods set m_hadchoosed, so the first one to run decides and later calls do
 * nothing.
 */
namespace Client;

public sealed record BattleChooseSkillWndData(List<int> p_skillIds);

/// <summary>
/// Offers up to three skills. The team has the chosen skill for the rest of the battle. If the player has switched on the automatic choice, the
/// window chooses after a countdown. It takes the skill in the same position as the last choice.
/// </summary>
public sealed partial class BattleChooseSkillWnd : BaseWnd
{
    const float m_totalcountdowntime = 5, RandomChoiceDelay = 1.2f;
    const int On = 1, Off = 2;

    [Argument] BattleChooseSkillWndData m_data;
    [Node("infonode/giveupBtn")] Node m_quitBtn;
    [Node("infonode/actionpos/team3")] Node m_choose3form;
    [Node("infonode/actionpos/autochoosenode")] Node m_autochoosenode;
    [Node("infonode/actionpos/autochoosenode/chooseBtn")] Node m_chooseBtn;
    [Node("infonode/actionpos/autochoosenode/chooseBtn/tagsp")] Node m_choosedtagnode;
    [Node("infonode/actionpos/autochoosenode/tagLb")] UILabel m_tagLb;
    [Node("SkillCell")] Node m_actioncellTemplateGo;

    readonly List<BattleChooseSkillCell> m_skillactioncells = [];

    List<int> skills => m_data.p_skillIds;
    bool m_hadchoosed, m_iscountdowntime;
    float m_gointtime;

    static SettingManager Settings => SettingManager.Instance;

    protected override void OnArguments() => m_hadchoosed = false;

    protected override void init()
    {
        m_actioncellTemplateGo.Active = false;
        m_hadbackfunc = true;
    }

    protected override void registEvent()
    {
        m_quitBtn.OnClick(GiveUp);
        m_chooseBtn.OnClick(OnClickChoose);
    }

    protected override void initWnd()
    {
        m_autochoosenode.Active = false;
        foreach (var (i, skill) in skills.Index())
        {
            var cell = m_actioncellTemplateGo.Clone(Slot(i + 1)).GetOrAdd<BattleChooseSkillCell>();
            cell.p_chooseFunc = OnChooseCell;
            cell.Node.Active = true;
            cell.SetData(skill);
            m_skillactioncells.Add(cell);
            // Entrances start 0.2 seconds apart, so the third cell starts after 0.4 seconds. The
            // callback runs when the last cell appears, not when its animation ends. An empty list
            // therefore starts neither the countdown nor the random choice.
            cell.PlayInAction(i, i == skills.Count - 1 ? OnInActionEnd : null);
        }
    }

    /// <summary>
    /// The node name depends on how many skills are offered: the first of two goes to pos2_1, the
    /// first of three to pos3_1. Numbers start at 1.
    /// </summary>
    Node Slot(int number) => m_choose3form.Child($"pos{skills.Count}_{number}");

    void OnInActionEnd()
    {
        if (!Settings.GetBreakThroughOpen())
        {
            // The result is used as a position from 1 to Count, hence the subtraction. If the
            // player taps a cell during the delay, OnChooseCell ignores this call.
            DelayCall(RandomChoiceDelay, () => OnChooseCell(skills[GameUtils.getRandomCompareBattle(skills.Count) - 1]));
            return;
        }
        var last = Settings.GetBattleChooseSkillIndex();
        // The saved position can come from a window with more skills. If it is 3 and only two
        // skills are offered, the box stays hidden and no countdown starts. InitLeftTime relies on
        // this check when it uses the position as an index.
        m_autochoosenode.Active = last >= 1 && last <= skills.Count;
        if (!m_autochoosenode.Active) return;
        m_autochoosenode.LocalPosition = m_autochoosenode.LocalPosition with { X = Slot(last).LocalPosition.X };
        OnInitCountTime();
    }

    void OnInitCountTime()
    {
        m_iscountdowntime = Settings.GetBattleChooseSkillAutoOpen();
        m_choosedtagnode.Active = m_iscountdowntime;
        // Without the colours, the time next to an empty box would look like a running countdown.
        m_tagLb.Color = m_iscountdowntime ? ColorDefine.NORMALORANGE : ColorDefine.NORMAL_TWO_WHITE;
        // When the player switches the countdown on, it starts from the beginning. When the player switches it off, the remaining time stays visible.
        if (m_iscountdowntime) m_gointtime = 0;
        InitLeftTime();
    }

    void OnClickChoose()
    {
        // Saves the new state first, because OnInitCountTime reads it back from the settings.
        Settings.SaveBattleChooseSkillAuto(Settings.GetBattleChooseSkillAutoOpen() ? Off : On);
        OnInitCountTime();
    }

    protected override void OnUpdate()
    {
        if (!m_iscountdowntime) return;
        m_gointtime += World.Clock.Delta;
        InitLeftTime();
    }

    void InitLeftTime()
    {
        // Rounds up, so that 0 appears only when the time is over: after 4.2 seconds the label
        // still shows 1, after 5 it shows 0 and the choice is made.
        var left = Math.Max(0, (int)MathF.Ceiling(m_totalcountdowntime - m_gointtime));
        m_tagLb.Text = Text("BATTLE_AUTOCHOOSE_TIP", left);
        if (left == 0 && !m_hadchoosed) OnChooseCell(skills[Settings.GetBattleChooseSkillIndex() - 1]);
    }

    void OnChooseCell(int skillId)
    {
        if (m_hadchoosed) return;
        m_hadchoosed = true;
        BattleManager.Instance.p_BattleCore?.AddChooseSkillId(skillId);
        // Saves the position, not the skill, counted from 1. Choosing 12 from [11, 12, 13] saves
        // 2, so the next countdown takes the second skill, whatever it is.
        Settings.SaveBattleChooseSkillIndex(skills.IndexOf(skillId) + 1);
        foreach (var cell in m_skillactioncells)
        {
            // The window hides only after the chosen cell's animation, so the player sees which
            // skill was taken.
            if (cell.GetDataId() is int id && id == skillId) cell.PlayChooseAction(Hide);
            else cell.PlayUnChooseAction(null);
        }
    }

    protected override void onClickBackFunc() => GiveUp();

    /// <summary>
    /// Reports 0 in place of a skill id and leaves the saved position as it was, so giving up
    /// doesn't change what the next countdown takes.
    /// </summary>
    void GiveUp()
    {
        if (m_hadchoosed) return;
        m_hadchoosed = true;
        BattleManager.Instance.p_BattleCore?.AddChooseSkillId(0);
        Hide();
    }
}

[Template("BattleAction/BattleChooseSkillWnd", "SkillCell")]
public sealed partial class BattleChooseSkillCell : QorBaseCell
{
    const float Stagger = 0.2f;
    const string AnimationPrefix = "ExploreCampInfoWnd_team1";

    [Node("pos1_1/choosenode")] Node m_chooseGo;
    [Node("pos1_1/choosenode/skillsp")] UISprite m_skillSp;
    [Node("pos1_1/choosenode/actionLb")] UILabel m_actionLb;
    [Node("pos1_1/choosenode/actiondesLb")] UILabel m_actiondesLb;

    public Action<int>? p_chooseFunc;

    int m_skillId;

    /// <summary>
    /// The data must be a boxed int, since the cast throws on any other type.
    /// </summary>
    public override void SetData(object data)
    {
        m_skillId = (int)data;
        var skill = BaseSkillData.createSkillProtoData(m_skillId, 1);
        m_skillSp.SpriteName = skill.m_skill_icon;
        m_actionLb.Text = skill.m_skillname;
        m_actiondesLb.Text = skill.m_skillEffectDesc;
        m_chooseGo.OnClick(() => p_chooseFunc?.Invoke(m_skillId));
    }

    public override object? GetData() => m_skillId;
    public override object? GetDataId() => m_skillId;

    public void PlayInAction(int index, Action? endcallfunc)
    {
        // Stays hidden until its turn. Otherwise the cell would be visible before its entrance
        // animation.
        m_chooseGo.Active = false;
        DelayCall(Stagger * index, () =>
        {
            m_chooseGo.Active = true;
            Play("");
            endcallfunc?.Invoke();
        });
    }

    public void PlayChooseAction(Action? endCall) => Play("_dianji", endCall);

    /// <summary>
    /// Runs the callback before the node is switched off.
    /// </summary>
    public void PlayUnChooseAction(Action? endCall) => Play("_chu", () =>
    {
        endCall?.Invoke();
        Node.Active = false;
    });

    void Play(string end, Action? fincall = null) => Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset(AnimationPrefix + end, fincall);
}

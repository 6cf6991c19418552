namespace Client;

/// <summary>A gauge that shows how many points the team has earned for a breakthrough (an attack by the whole team).</summary>
[Template("Battle/BattleGauge")]
public sealed partial class BattleCommandBreakSchemeUI : WoxComponent
{
    const int Min = BattleDefine.BATTLE_BREAK_SCHEME_MIN_VALUE, Max = BattleDefine.BATTLE_BREAK_SCHEME_MAX_VALUE;
    const int StartOffsetY = 20;

    [Node("helpSp")] Node helpSp;
    [Node("bgsp")] Node m_bgSp;
    [Node("bgsp/bar")] UIWidget m_progressBarSp;
    [Node("bgsp/bar")] UIProgressBar m_progressBar;
    [Node("bgsp/bar/bareffect")] Node m_bareffect;
    [Node("bgsp/bar/effect")] Node m_effectNode;
    [Node("bgsp/cancasteffect")] Node m_cancasteffectNode;
    [Node("bgsp/minvalueLb")] UILabel m_minvalueLb;
    [Node("bgsp/maxvalueLb")] UILabel m_maxvalueLb;
    [Node("flygo")] Node m_flyCellTemplateGo;

    UIProgressBarTween? m_progressBarTween;
    BattleTeamInfo m_selfTeamInfo = null!;

    public void Init()
    {
        m_selfTeamInfo = BattleManager.Instance.p_BattleCore!.getSelfTeamInfo();
        if (m_progressBarTween is null)
        {
            m_progressBarTween = m_bgSp.GetOrAdd<UIProgressBarTween>();
            m_progressBarTween.SetBarChangeUI(m_progressBar, m_bareffect.GetOrAdd<UIProgressBar>(), null);
            m_flyCellTemplateGo.Active = false;
            helpSp.OnClick(ShowExplanation);
        }
        InitUI();
    }

    public void OnBigRoundIn() => UpdateCanCastBreakScheme();
    public void OnHeroRoundOut() => UpdateCanCastBreakScheme();
    public void onHadTriggerBreakThrough() => InitProgress();
    public void onNewTriggerBreakThrough() => InitProgress();
    public void OnBattleBreakSchemeEnd() => InitUI();

    void InitUI()
    {
        Node.Active = m_selfTeamInfo.GetNeedTriggerBreakThrough() && !m_selfTeamInfo.p_core.GetIsHadActionCommandBattle;
        if (!Node.Active) return;
        (m_minvalueLb.Text, m_maxvalueLb.Text) = ($"{Min}", $"{Max}");
        InitProgress();
        UpdateCanCastBreakScheme();
    }

    void InitProgress()
    {
        var points = m_selfTeamInfo.GetBreakSchemePoint();
        m_progressBarTween!.PlayForwad(points, Max, false, null);
        m_effectNode.Active = points >= Min;
        m_effectNode.LocalScale = new Vector3((float)points / Min, 1, 1);
    }

    void UpdateCanCastBreakScheme() => m_cancasteffectNode.Active = m_selfTeamInfo.GetBreakThroughCondition();

    /// <summary>Animates a new point for a breakthrough. The point flies from the beads that earned it to the gauge.</summary>
    public void AddBreakPoint(int addpoint, Vector3 formpos)
    {
        var points = m_selfTeamInfo.GetBreakSchemePoint();
        var isEnoughNow = points >= Min && points - addpoint < Min;
        var point = m_flyCellTemplateGo.Clone(Node);
        point.Active = true;
        point.LocalPosition = Node.ToLocal(formpos) + new Vector3(0, StartOffsetY, 0);
        var tween = point.GetOrAdd<ReBoundPositionTween>();
        tween.from = point.LocalPosition;
        tween.to = Node.ToLocal(FlyTarget(addpoint));
        tween.duration = 1;
        tween.delay = 0;
        tween.SetOnFinished(() =>
        {
            InitProgress();
            UpdateCanCastBreakScheme();
            point.Destroy();
            if (isEnoughNow) ExplainStart();
        });
        tween.PlayForward();
    }

    /// <summary>The explanation appears at the top of the screen, where the long text covers neither the fight nor a full-screen skill.</summary>
    static void ShowExplanation() => FlyWordManager.Instance.ShowTipsAtTop(Text("BATTLE_GAUGE_TIP_STR", Min));

    /// <summary>
    /// Explains how to start a breakthrough, which is only possible at the start of a round. At that time, <see cref="BattleCommandDragHint"/> also
    /// shows the drag.
    /// </summary>
    void ExplainStart()
    {
        var core = m_selfTeamInfo.p_core;
        if (core is { GetIsNeedAutoChooseAction: false, WaveWinFaction: BattleCore.AttackStatu.FIGHTING } && BattleCommandDragHint.IsBreakThroughNew && !m_selfTeamInfo.GetBreakThroughCondition())
            FlyWordManager.Instance.ShowTipsAtTop(Text("BATTLE_JOINT_NEXT_STR"));
    }

    Vector3 FlyTarget(int addpoint)
    {
        var bar = m_progressBarSp.Node;
        var fraction = (addpoint * 0.5f + m_selfTeamInfo.GetBreakSchemePoint()) / Max;
        return bar.Parent!.ToWorld(bar.LocalPosition + new Vector3(fraction * m_progressBarSp.Width, 0, 0));
    }
}

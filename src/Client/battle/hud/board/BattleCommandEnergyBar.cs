namespace Client;

/// <summary>
/// An energy bar with three segments. Each point of energy flies into the bar and fills a segment. A full bar turns into a card that flies away. Only
/// scripts use this class.
/// </summary>
public sealed class BattleCommandEnergyBar : WoxComponent
{
    const float ENERGY_FLYTIME = 0.5f, ENERGY_INTERTIME = 0.3f, WANNENG_CREATETIME = 0.3f, WANNENG_FLYTIME = 0.5f;
    const float StepSeconds = 0.0666f, RefillTime = 0.3f;
    const int Segments = 3, CardStartOffset = 30, CardEndOffset = 72;

    public Func<Vector3>? P_GetWannengFlyEndPosFunc;
    public Action? P_WannengFlyEndFunc;

    readonly List<Node> m_energylist = [];
    CellPool<UITweenPosition>? points;
    Node m_energyfrom = null!, m_specialcardSp = null!;
    Action? m_showEndCall;
    int m_addenergy, m_flyfinnum, m_createwannengnum, m_autoaddenergyindex;
    float m_autoaddenergydurationtime;
    bool m_isautoaddenergy;

    public void SetData(BattleTeamInfo teaminfo)
    {
        if (points is null) Build();
        InitCurrentEnergy();
    }

    void Build()
    {
        m_energyfrom = Node.Child("energysp");
        for (var i = 1; i <= Segments; i++) m_energylist.Add(m_energyfrom.Child($"energysp{i}"));
        m_specialcardSp = Node.Child("specialcardsp");
        m_specialcardSp.Active = false;
        points = new(m_energyfrom.Child("flygo"), m_energyfrom);
    }

    void InitCurrentEnergy()
    {
        m_isautoaddenergy = false;
        m_energylist.ForEach(static segment => segment.Active = false);
    }

    /// <summary>Adds one point of energy for each of the given positions. The point flies from there into the bar.</summary>
    [ForScripts] public void OnAddEnergy(List<Vector3> formpos, Action? showendcall)
    {
        m_showEndCall = showendcall;
        m_flyfinnum = m_createwannengnum = 0;
        m_addenergy = formpos.Count;
        for (var i = 0; i < formpos.Count; i++)
        {
            var point = points!.Take();
            var to = m_energylist[Math.Min(i, Segments - 1)].LocalPosition;
            Fly(point, m_energyfrom.ToLocal(formpos[i]), to, 0, ENERGY_FLYTIME + ENERGY_INTERTIME * i, () => OnPointArrived(point));
        }
        if (formpos.Count == 0) EndShow();
    }

    static void Fly(UITweenPosition tween, Vector3 from, Vector3 to, float delay, float duration, Action arrived)
    {
        tween.From = from;
        tween.To = to;
        tween.Delay = delay;
        tween.Duration = duration;
        tween.Method = TweenMethod.EaseOut;
        tween.SetFinished(arrived);
        tween.Reset();
        tween.PlayForward();
    }

    void OnPointArrived(UITweenPosition point)
    {
        points!.Return(point);
        if (m_flyfinnum < Segments) m_energylist[m_flyfinnum].Active = true;
        if (++m_flyfinnum < m_addenergy) return;
        if (m_addenergy >= Segments) MakeCard();
        else EndShow();
    }

    void MakeCard()
    {
        InitCurrentEnergy();
        m_createwannengnum++;
        var card = m_specialcardSp.Clone(Node);
        card.Active = true;
        card.LocalPosition = m_specialcardSp.LocalPosition + new Vector3(0, CardStartOffset, 0);
        card.GetOrAdd<QorPlayAnimtion>().Play("specialcardsp");
        var to = Node.ToLocal(P_GetWannengFlyEndPosFunc?.Invoke() ?? card.Position) + new Vector3(0, CardEndOffset, 0);
        Fly(card.GetOrAdd<UITweenPosition>(), card.LocalPosition, to, WANNENG_CREATETIME, WANNENG_FLYTIME, () =>
        {
            card.Destroy();
            P_WannengFlyEndFunc?.Invoke();
            m_isautoaddenergy = true;
            m_autoaddenergydurationtime = 0;
            m_autoaddenergyindex = 0;
        });
    }

    /// <summary>
    /// Fills the bar again after a full bar has been exchanged for a wildcard bead. The points that did not fit into the full bar appear one after
    /// the other.
    /// </summary>
    protected override void OnUpdate()
    {
        if (!m_isautoaddenergy || (m_autoaddenergydurationtime += StepSeconds) <= RefillTime) return;
        m_autoaddenergydurationtime = 0;
        if (m_autoaddenergyindex != Segments && m_addenergy - m_autoaddenergyindex - Segments * m_createwannengnum < 1) EndShow();
        else if (m_autoaddenergyindex >= Segments) MakeCard();
        else m_energylist[m_autoaddenergyindex++].Active = true;
    }

    void EndShow()
    {
        InitCurrentEnergy();
        m_showEndCall?.Invoke();
    }
}

/// <summary>Announces which side acts next. Only scripts use this.</summary>
public sealed class BattleCommandTeamActionTip : WoxComponent
{
    public void SetData(bool isself, Action? endcall)
    {
        Node.Child("actionsp/teamLb").Get<UILabel>()!.Text = Text(isself ? "BATTLE_SELF_ROUND_STR" : "BATTLE_ENERGY_ROUND_STR");
        Node.Active = true;
        BattleTipAnimation.Play(Node, Node, isself ? "TeamActionTip" : "TeamActionTip_hong", endcall);
    }
}

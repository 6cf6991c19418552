namespace Client;

/// <summary>A hero's card. Shows the hero's health and ailments or, during a treatment, the remaining time.</summary>
[Template("BaseHero/BaseHeroSelectCell")]
public sealed partial class BaseHeroSelectCell : QorBaseCell
{
    /// <summary>The seconds between two requests to the servers to confirm that a treatment has ended.</summary>
    const float RetryDelay = 1;

    [Node("chooseBtn")] Node m_choosenode;
    [Node("heronode")] Node m_cellPos;
    [Node("statenode")] Node m_statenode;
    [Node("statenode/TreatNode")] Node m_treatNode;
    [Node("statenode/TreatNode/TimeNode/TimeLb")] UILabel m_treatTimeLb;
    [Node("statenode/TreatNode/QuickNode")] Node m_quickTreatBtn;
    [Node("statenode/TreatNode/CancelNode")] Node m_cancelBtn;
    [Node("statenode/NormalNode")] Node m_NormalNode;
    [Node("statenode/NormalNode/hpform/hpbgsp")] UIProgressBar m_hpbar;
    [Node("statenode/NormalNode/hpform/hpbgsp/hpsp")] UISprite m_hpSp;
    [Node("statenode/NormalNode/hpform/hppercentLb")] UILabel m_hprateLb;
    [Node("statenode/NormalNode/EffectNode")] Node m_EffectNode;

    Template? m_herohalfGo;
    BaseHeroHalfCell? m_basecell;
    BaseData? m_herodata;
    AilmentRow ailments = null!;
    TreatVo? m_treatVo;
    bool m_UpdateTreatTime;
    int shownTime = -1;
    double requestedAt = double.NegativeInfinity;
    bool m_showtreat;
    bool m_shownormal = true;

    BaseHeroHalfCell Card => m_basecell ??= m_herohalfGo!.Create(m_cellPos).Add<BaseHeroHalfCell>();

    /// <summary>Sets the template of the hero's card. Must be called before all other methods.</summary>
    public void setheroCellGo(Template card) => m_herohalfGo = card;

    public void ShowNormalState(bool isshow) => m_shownormal = isshow;

    /// <summary>Sets whether the cell shows the remaining time of a treatment instead of health while the hero is in the infirmary.</summary>
    public void ShowTreatState(bool isshow) => m_showtreat = isshow;

    public override void SetData(object data)
    {
        m_herodata = data as BaseData;
        UpdataUI();
    }

    public void AddHeroData(Action? callback)
    {
        UpdataUI();
        callback?.Invoke();
    }

    public void SetCureVisible(bool isshow) => m_statenode.Active = isshow;

    public void SetClickEvent(Action<BaseHeroHalfCell>? click) => Card.p_clickHandler = click;

    /// <summary>Handles taps on the hero. If null, taps go to the parent node.</summary>
    public Action<BaseData>? p_onClickCellFunc
    {
        get;
        set
        {
            field = value;
            SetTouchable(value is not null);
        }
    }

    public QorLongPressEvent AddLongPressEvent()
    {
        SetTouchable(true);
        return m_choosenode.GetOrAdd<QorLongPressEvent>();
    }

    void SetTouchable(bool takes) => m_choosenode.GetOrAdd<HitBox>().Enabled = takes;

    public UIWidget? GetSpeedUpGuideArea() => m_quickTreatBtn.Get<UIWidget>();

    public void UpdataUI()
    {
        if (m_herodata is null) return;
        Card.SetData(m_herodata);
        m_treatVo = TreatManager.Instance.getTreatVobyHeroID(m_herodata.getValueInt64(ATTR_ID));
        m_UpdateTreatTime = m_showtreat && m_treatVo is not null;
        m_treatNode.Active = m_UpdateTreatTime;
        m_NormalNode.Active = m_shownormal && !m_UpdateTreatTime;
        if (m_NormalNode.Active) ShowHealth(m_herodata);
    }

    protected override void onCreated()
    {
        m_choosenode.OnClick(() =>
        {
            if (m_herodata is not null) p_onClickCellFunc?.Invoke(m_herodata);
        });
        SetTouchable(false);
        m_quickTreatBtn.OnClick(AskToSpeedUp);
        m_cancelBtn.OnClick(() =>
        {
            if (m_treatVo is { } room)
                DialogManager.Instance.AskBeforeLoss(Text("TREAT_GET_UP_ASK_STR"), () => TreatManager.Instance.send_cure_abort_c2s(room.p_buildingid, (byte)room.p_buildindex));
        });
        ailments = new AilmentRow(m_EffectNode);
    }

    protected override void OnUpdate()
    {
        if (!m_UpdateTreatTime || m_treatVo is null) return;
        var left = m_treatVo.getSurplusTime();
        if (left != shownTime) m_treatTimeLb.Text = TimeUtils.formatTime(left);
        shownTime = left;
        // When the time is over, asks the servers for new messages. The hero stays in the infirmary until the servers confirm the end of the
        // treatment.
        if (left > 0 || World.Clock.RealTime < requestedAt + RetryDelay) return;
        requestedAt = World.Clock.RealTime;
        Global.httpClietnMgr.ForceHeartBeat();
        UpdataUI();
    }

    void ShowHealth(BaseData hero)
    {
        var (current, total) = (hero.getCurHp(), hero.getValueInt64(ATTR_HPMAX));
        UIUtils.SetHeroHpPercentShow(current, total, m_hpSp, m_hpbar, null);
        m_hprateLb.Text = Text("COMMON_FENHAO_STR", current, total);
        ailments.Show(hero);
    }

    void AskToSpeedUp()
    {
        if (m_herodata is null || m_treatVo is not { } room) return;
        Action hurry = () => TreatManager.Instance.send_cure_speedup_c2s(room.p_buildingid, (byte)room.p_buildindex);
        PopWindowManager.Instance.open(WndNameDefine.QUICKCURE_WND, [new List<BaseData> { m_herodata }, hurry]);
    }
}

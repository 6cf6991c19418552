namespace Client;

/// <summary>A card on the errand board: its image, conditions, rewards and status.</summary>
public sealed partial class SallyCell : NewQorBaseCell<SallyCellData>
{
    const int StarGap = 52, InfoGap = 57;
    const float TiltDegrees = 1;

    [Node("action")] Node action;
    [Node("action/sallynode")] Node sallynode;
    [Node("action/sallynode/sallysp")] UISprite sallysp;
    [Node("action/sallynode/starnode/starpos")] Node starpos;
    [Node("action/sallynode/starnode/starpos/starsp")] Node starsp;
    [Node("action/sallynode/info")] Node info;
    [Node("action/sallynode/info/specialpos")] Node specialpos;
    [Node("action/sallynode/reward/rewardLb")] UILabel rewardLb;
    [Node("action/sallynode/reward/normal")] Node normal;
    [Node("action/sallynode/reward/extra")] Node extra;
    [Node("action/locknode")] Node locknode;
    [Node("action/locknode/lockLb")] UILabel lockLb;

    readonly IntervalTimer m_secondTimer = new();
    NodePool stars = null!, infos = null!;
    BaseItemCell m_normalItem = null!, m_extraItem = null!;

    const float ResultTime = 1;
    const int GuaranteedRate = 1000, RewardCountWithExtra = 2;

    [Node("action/sallynode/resultnode")] Node resultnode;
    [Node("action/sallynode/resultnode/resultbgsp")] UISprite resultbgsp;
    [Node("action/sallynode/resultnode/resultLb")] UILabel resultLb;
    [Node("action/sallynode/resultnode/extrarate")] Node extrarate;
    [Node("action/sallynode/resultnode/extrarate/extrarateLb")] UILabel extrarateLb;
    [Node("action/sallynode/resultnode/extrarate/conditionSp")] UISprite conditionSp;

    sally_result_s2c m_result = null!;
    bool m_isplayingresult, m_isgathered;
    double m_playingresulttime;

    SallyLevelData? Errand => m_data?.p_sallydata;

    /// <summary>Sets the templates for the cell's parts. Must be called before SetData.</summary>
    public void SetItemTemplateGo(Template item, Template condition)
    {
        (m_normalItem, m_extraItem) = (item.Create(normal).Add<BaseItemCell>(), item.Create(extra).Add<BaseItemCell>());
        stars = new NodePool(() => starsp.Clone(starpos));
        infos = new NodePool(() =>
        {
            var cell = condition.Create(specialpos);
            cell.Add<BaseSallyInfoCell>();
            return cell;
        });
    }

    public override object GetDataId() => m_data.GetSallyId();

    protected override void initCell()
    {
        m_isplayingresult = false;
        Play("SallyCellIdle");
        InitUI();
    }

    /// <summary>
    /// Called when the errand on this card has changed. Hides the card's old contents and shows the new ones, both with an animation.
    /// </summary>
    public void UpdateInfo() => Play("SallyCellDisapear", () =>
    {
        InitUI();
        Play("SallyCellchulai");
    });

    public UIWidget GetGuideArea() => actionBtn;

    protected override void registEvent()
    {
        rewardLb.Text = Text("Common_Reward_Str");
        actionBtn.Node.OnClick(OnClickAction);
        refreshBtn.OnClick(OnClickRefresh);
        undoBtn.OnClick(OnClickUnDo);
    }

    protected override void onDestroyed() => RemoveEffect();

    protected override void OnUpdate()
    {
        if (Errand is not null && m_secondTimer.Tick(World.Clock.Delta)) UpdateTime();
        UpdateResult();
    }

    void Play(string state, Action? end = null) => action.GetOrAdd<QorPlayAnimtion>().PlayAndReset(state, end);

    void InitUI()
    {
        ShowNoResult();
        (sallynode.Active, locknode.Active) = (Errand is not null, Errand is null);
        action.LocalAngles = new Vector3(0, 0, m_data.GetSallyId() % 2 == 0 ? TiltDegrees : -TiltDegrees);
        if (Errand is null)
            lockLb.Text = Text("SALLY_OPEN_TIP_STR", ExploreManager.Instance.GetLevelShowStrWithDiffiCulty(sally_proto.Instance.FindById(m_data.p_sallyId)!.open_level));
        else InitErrand(Errand);
    }

    void InitErrand(SallyLevelData errand)
    {
        var row = sally_data_proto.Instance.FindById(errand.p_protoid);
        sallysp.SpriteName = row?.icon ?? "";
        stars.Show(row?.star ?? 0, static (star, i, _) => star.LocalPosition = new(StarGap * i, 0, 0));
        List<SallyInfoVo> visible = errand.p_infos.FindAll(static condition => !condition.IsHidden);
        infos.Show(visible.Count, (cell, i, total) =>
        {
            cell.LocalPosition = new(UIUtils.GetCellPosByMiddle(InfoGap, i + 1, total), 0, 0);
            cell.Get<BaseSallyInfoCell>()!.SetData(visible[i]);
        });
        info.Active = visible.Count > 0;
        ShowReward(m_normalItem, errand.p_base_rewards);
        ShowReward(m_extraItem, errand.p_extra_rewards);
        InitStatu();
    }

    internal static void ShowReward(BaseItemCell cell, List<rw> rewards)
    {
        cell.Node.Active = rewards.Count > 0;
        if (rewards.Count > 0) cell.SetData(ItemRow.Item(rewards[0].protoid, rewards[0].count));
    }

    bool IsSuccess => m_result.result == 1;

    /// <summary>The chance of the extra reward, in percent.</summary>
    public static int ExtraChance(sally_result_s2c result) => Math.Clamp((result.success_rate - GuaranteedRate) / 10, 0, 100);

    /// <summary>With the extra reward, the list contains at least two rewards.</summary>
    public static bool HasExtraReward(sally_result_s2c result) => result.rewards.Length >= RewardCountWithExtra;

    /// <param name="isGathered">Whether a single popup shows this errand's rewards together with those of other errands.</param>
    public void ShowResultAction(sally_result_s2c msg, bool isGathered)
    {
        m_isgathered = isGathered;
        m_result = msg;
        m_isplayingresult = true;
        m_playingresulttime = 0;
        (statu.Active, resultnode.Active) = (false, true);
        resultnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("resultnode");
        (resultLb.Text, resultLb.Color) = IsSuccess ? (Text("COMMON_RESULT_SUCCESS_STR"), ColorDefine.NORMALORANGE2) : (Text("COMMON_RESULT_FAIL_STR"), ColorDefine.UnFinishConditionColor);
        UIUtils.SetEnabledColor(resultbgsp, IsSuccess);
        (extrarate.Active, conditionSp.Node.Active) = (IsSuccess, false);
        extrarateLb.Text = Text("SALLY_EXTRA_REWARD_STR", ExtraChance(msg));
    }

    void ShowNoResult() => (statu.Active, resultnode.Active) = (true, false);

    void UpdateResult()
    {
        if (!m_isplayingresult) return;
        m_playingresulttime += World.Clock.Delta;
        if (m_playingresulttime >= ResultTime) OnShowResultEnd();
    }

    void OnShowResultEnd()
    {
        m_isplayingresult = false;
        if (!IsSuccess)
        {
            OnResultActionEnd();
            return;
        }
        conditionSp.SpriteName = HasExtraReward(m_result) ? "xuanzeduigou_1" : "cuowu_1";
        conditionSp.Node.Active = true;
        conditionSp.Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("Scale", OnResultActionEnd);
    }

    void OnResultActionEnd()
    {
        if (IsSuccess && !m_isgathered) PopWindowManager.Instance.open(WndNameDefine.SALLY_RESULT_WND, [m_result]);
        ShowNoResult();
        UpdateInfo();
    }
}

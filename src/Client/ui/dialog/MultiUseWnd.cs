namespace Client;

/// <summary>A window in which the player chooses how many of an item to use at once.</summary>
public sealed partial class MultiUseWnd : BaseWnd
{
    /// <summary>
    /// A player can use this many items of one kind in total, including items used earlier. Only applies if <see cref="MultiUseVo.p_type"/> is 0.
    /// </summary>
    const int TotalLimit = 100;
    const int LargeStep = 10;

    [Argument] MultiUseVo m_data = new();
    [Argument] Action<int>? m_finishcb;
    [Argument] Action<int>? m_updatecb;
    [Argument] Action? m_closecb;
    [Node("node")] Node m_node;
    [Node("bgSp")] Node m_bgSp;
    [Node("node/tipssp/tipsLb")] UILabel m_tipsLb;
    [Node("node/totalNumLb")] UILabel m_totalNumLb;
    [Node("node/closebtn")] Node m_closebtn;
    [Node("node/bottom/usebtn")] Node m_usebtn;
    [Node("node/buttonnode/numbgsp/numLb")] UILabel m_numLb;
    [Node("node/buttonnode/addonebtn")] Node m_addonebtn;
    [Node("node/buttonnode/addtenbtn")] Node m_addtenbtn;
    [Node("node/buttonnode/addmaxbtn")] Node m_addmaxbtn;
    [Node("node/buttonnode/reduceonebtn")] Node m_reduceonebtn;
    [Node("node/buttonnode/reducetenbtn")] Node m_reducetenbtn;

    public int m_willUseCount { get; private set; }

    /// <param name="usecb">Receives the chosen number when the player confirms.</param>
    /// <param name="updatecb">Receives the number of items that would be left, whenever the player changes the chosen number.</param>
    public void setData(MultiUseVo? data, Action<int>? usecb, Action<int>? updatecb, Action? closecb) =>
        setData([data, usecb, updatecb, closecb]);

    protected override void init()
    {
        setHeightActionForm(m_bgSp, m_node);
        m_closeBtn = m_closebtn;
        m_reduceonebtn.OnClick(onReduceOne);
        m_reducetenbtn.OnClick(onReduceTen);
        m_addonebtn.OnClick(onAddOne);
        m_addtenbtn.OnClick(onAddTen);
        m_addmaxbtn.OnClick(onAddMax);
        m_usebtn.OnClick(onClickUseBtn);
    }

    protected override void initWnd()
    {
        (m_tipsLb.Text, m_totalNumLb.Text) = (m_data.p_titleStr ?? "", m_data.p_haveNumStr ?? "");
        if (m_data.p_type == 0) m_addmaxbtn.Active = true;
        updateCount(1);
    }

    public int getMaxUseCount() => m_data.p_type != 0 ? m_data.p_useLimitNum : Math.Min(TotalLimit - m_data.p_currentNum, m_data.p_useLimitNum);

    public int getMaxHaveCount() => m_data.p_haveNum;

    void onReduceOne() => updateCount(m_willUseCount - 1);

    void onReduceTen() => updateCount(m_willUseCount - LargeStep);

    void onAddOne() => Add(1);

    void onAddTen() => Add(LargeStep);

    void onAddMax() => updateCount(Math.Min(getMaxHaveCount(), getMaxUseCount()));

    void Add(int step)
    {
        var (limit, owned) = (getMaxUseCount(), getMaxHaveCount());
        if (limit < m_willUseCount + step && limit <= owned) addExtentMax();
        else updateCount(Math.Min(m_willUseCount + step, owned));
    }

    /// <summary>Selects the maximum number of items and shows a notice about the limit.</summary>
    void addExtentMax()
    {
        var isOwnLimit = m_data.p_type != 0 || TotalLimit - m_data.p_currentNum >= m_data.p_useLimitNum;
        FlyWordManager.Instance.showSystemTips(isOwnLimit ? m_data.p_useLimtStr ?? "" : Text("MAX_ADD_POINT_LIMIT_TIPS", TotalLimit));
        onAddMax();
    }

    /// <summary>Updates the chosen number of items. It is at least 1, even if the player has none.</summary>
    void updateCount(int count)
    {
        m_willUseCount = Math.Max(count, 1);
        m_numLb.Text = m_willUseCount.ToString(CultureInfo.InvariantCulture);
        m_updatecb?.Invoke(m_data.p_haveNum - m_willUseCount);
    }

    void onClickUseBtn()
    {
        m_finishcb?.Invoke(m_willUseCount);
        if (m_data.p_willCloseWnd) Hide();
    }

    public override void CloseWnd(bool formclickcloseBtn)
    {
        SoundManager.Instance.playUIEffectSound("back.mp3");
        Hide();
        m_closecb?.Invoke();
    }
}

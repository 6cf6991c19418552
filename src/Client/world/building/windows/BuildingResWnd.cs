/*
 * Keeps a resource building's production timer, stock and durability up to date while the window
 * is open. initWnd draws everything through ShowValues, which the upgrade button calls again after
 * a change. Events and a tick each second then redraw only the parts concerned. When production
 * adds to the stock, the stock bar waits for the flying animation; when the stock is collected,
 * the bar is updated at once and the window hides.
 */
using static Shared.BuildingDefine;

namespace Client;

/// <summary>Shows a resource building: the time until it next adds to its stock, the stock itself, and the building's durability.</summary>
public sealed partial class BuildingResWnd() : BuildingFrameWnd("MainUI_BUILDING_INFO_STR")
{
    const float FlyTime = 0.6f;

    [Argument] BuildingVo building;
    [Node("shownode/buildinginfo/rightinfo/attrnode/timenode")] Node m_timenode;
    [Node("shownode/buildinginfo/rightinfo/attrnode/timenode/bgbgsp/bgsp")] UIProgressBar m_timebar;
    [Node("shownode/buildinginfo/rightinfo/attrnode/timenode/cancollectres/ressp")] Node m_outputSp;
    [Node("shownode/buildinginfo/rightinfo/attrnode/durationnode")] Node m_durationnode;
    [Node("shownode/buildinginfo/rightinfo/attrnode/resnode")] Node m_resnode;
    [Node("shownode/buildinginfo/rightinfo/attrnode/effectnode")] Node m_effectnode;
    [Node("shownode/buildinginfo/rightinfo/levelnode")] Node m_levelnode;

    BuildingVo m_data => building.Current;

    protected override void registEvent()
    {
        Subscribe(Event.BUILDING_STOCK_UPDATE, (ids, kind) =>
        {
            // One event can cover several buildings, so the ids are searched for this one.
            if (ids.Contains(m_data.p_id)) OnStockChange((BuildingStockUpdateType)kind);
        });
        Subscribe(Event.BUILDING_COLLECT_DELAY_UPDATE, id =>
        {
            if (id == m_data.p_id) InitDelayTime();
        });
        Subscribe(Event.BUILDING_COLLECT_START_UPDATE, id =>
        {
            if (id == m_data.p_id) InitLefttime();
        });
        EverySecond(() =>
        {
            // A building with a fault is skipped, so its timer display stays as last drawn until
            // something else refreshes it.
            if (!m_data.GetIsFault()) InitLefttime();
        });
    }

    protected override void initWnd()
    {
        ShowValues();
        m_levelnode.GetOrAdd<BuildingUpgradeButton>().Follow(m_data, ShowValues);
    }

    void ShowValues()
    {
        ShowBuilding(m_data);
        InitLefttime();
        InitDelayTime();
        m_outputSp.GetOrAdd<BaseResTips>().setProtoId(m_data.GetGainResId(), 0, true);
        m_resnode.Child("iconsp").GetOrAdd<BaseResTips>().setProtoId(m_data.GetGainResId(), 0, true);
        Write(m_timenode, "cancollectres/resLb", NumberTexts.Of(m_data.GetResOutputValue()));
        // Hides the durability until zombies are unlocked, because nothing can damage buildings before that.
        m_durationnode.Active = FunctionOpenManager.Instance.getFuncIsopen(FunctionOpenDefine.FUNC_ZOMBIE);
        // Moves the stock into the place of the hidden durability, so that no gap remains.
        if (!m_durationnode.Active) m_resnode.LocalPosition = m_durationnode.LocalPosition;
        ShowValueBar(m_durationnode, m_data.p_endurance, m_data.getEffectValue((int)BuildingEffectType.DURABLE));
        InitCurRes();
    }

    protected override void onDestroyed() => Global.buildingCityMgr?.SetFocusChoosingBuildingBack();

    void InitLefttime()
    {
        // A limit of 0 or less never counts as full. With a limit of 500, a stock of 500 or more
        // fills the bar, shows the full text and skips the countdown.
        if (m_data.GetResLimitValue() is > 0 and var max && m_data.GetStockValue(m_data.GetGainResId()) >= max)
        {
            m_timebar.Value = 1;
            Write(m_timenode, "lefttimeLb", Text("BUILDING_STORE_FULL_STR"));
            return;
        }
        var cycle = BuildingVo.CommonValue(BUILDING_RES_TOTALTIME_KEY);
        var isFull = m_data.GetIsFullCollect();
        // With isFull set, the whole collecting time is shown and the bar stays at 0; otherwise
        // the remaining time is used.
        var left = isFull ? m_data.GetCollectTotalTime() : m_data.GetLeftCollectFullTime();
        // With 30 of 120 seconds left, the bar stands at 1 - 30 / 120 = 0.75. The cast prevents
        // integer division, the test of cycle prevents division by zero, and the clamp gives 0
        // when more than a cycle is left.
        m_timebar.Value = isFull || cycle <= 0 ? 0 : Math.Clamp(1 - left / (float)cycle, 0, 1);
        Write(m_timenode, "lefttimeLb", Text("COMMON_LEFT_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(left)));
    }

    void InitDelayTime()
    {
        var delay = m_data.p_collect_delay_seconds;
        // Writes an empty text when there is no delay, which removes an earlier one.
        Write(m_timenode, "delaytimeLb", delay > 0 ? Text("BUILDING_DELAY_TIME_STR", ServerDataTimeManager.Instance.getHaveDayInfoTime(delay)) : "");
    }

    void InitCurRes() => ShowValueBar(m_resnode, m_data.GetStockValue(m_data.GetGainResId()), m_data.GetResLimitValue());

    void OnStockChange(BuildingStockUpdateType type)
    {
        // The stock bar is left alone here, because DoFlyToStock updates it when the resources
        // arrive.
        if (type == BuildingStockUpdateType.AUTO) DoFlyToStock();
        if (type == BuildingStockUpdateType.COLLECT)
        {
            InitCurRes();
            Hide();
        }
        // The delay and the timer are redrawn for each type of update, not only for the two
        // handled above.
        InitDelayTime();
        InitLefttime();
    }

    /// <summary>Plays an animation in which the produced resources fly to the building's stock.</summary>
    void DoFlyToStock()
    {
        m_effectnode.Active = true;
        // Setting Position and reading LocalPosition back converts a place elsewhere in the window
        // into the effect node's own coordinates, which the tween takes. The start must be read
        // before the node is moved to the target.
        m_effectnode.Position = m_outputSp.Position;
        var from = m_effectnode.LocalPosition;
        m_effectnode.Position = m_resnode.Child("barLbLb").Position;
        addPostionTween(m_effectnode, FlyTime, 0, from, m_effectnode.LocalPosition, () =>
        {
            m_effectnode.Active = false;
            InitCurRes();
        }, TweenMethod.Linear);
    }
}

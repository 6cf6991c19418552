using static Shared.BuildingDefine;
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>Lets the player speed up work on a building or a robot: with Gold, the guild's help or items. Closes when the work is finished.</summary>
public sealed partial class BuildLevelUpWnd : BaseWnd
{
    const float AnimationSeconds = 1;
    const int TipX = -170, TipY = -175;

    [Argument] BuildUpType kind;
    [Argument] object speedUpTarget;
    [Node("Top/RateLb")] UILabel m_rateLb;
    [Node("Top/RateNode")] UIProgressBar m_bar;
    [Node("ContentNode/view/Node")] QorGridList m_grid;

    SpeedUpSubject subject = null!;
    ExpChangebarTween m_tween = null!;
    readonly IntervalTimer m_second = new();
    bool isClosing;

    public override void SetFrame(Template frame) => AddFrame(frame, "BUILDING_SPEEDUP_BTN_STR");

    /// <summary>Returns the area of the button for using several items at once, so that the tutorial can point at it.</summary>
    public UIWidget? GetBatchUseArea() =>
        m_grid.GetAllCells().OfType<BuildLevelUpCell>().FirstOrDefault(cell => cell.Type == BuildLevelType.Item)?.GetBatchUseArea();

    protected override void OnArguments() => subject = SpeedUpSubject.Of(kind, speedUpTarget);

    protected override void init()
    {
        m_tween = m_bar.Node.Add<ExpChangebarTween>();
        m_tween.SetBarUI(m_bar, null, null);
        m_grid.OnCreateCell += static node => node.GetOrAdd<BuildLevelUpCell>();
        m_grid.init();
    }

    protected override void registEvent() => Subscribe(Event.BUILDING_TIME_UPDATE, id =>
    {
        if (subject.Is(id)) UpdateTime();
    });

    protected override void initWnd()
    {
        UpdateTime();
        var hourglasses = Hourglasses();
        // Reduces the height of the rows if there are too many for the list. The last row is then partly visible, which shows the player that the
        // list can be scrolled.
        (m_grid.cellH, m_grid.m_startY) = hourglasses.Length > 1 ? (142, -73) : (156, -84);
        m_grid.SetData(
        [
            new BuildLevelUpVo(BuildLevelType.Money) { m_leftaction = _ => subject.Pay(), m_getCostFunc = () => subject.Price },
            new BuildLevelUpVo(BuildLevelType.Guild) { m_leftaction = _ => RequestGuildHelp(), m_getGuildInfo = getGuildinfo },
            .. hourglasses.Select(ToRow),
        ]);
    }

    BuildLevelUpVo ToRow(ItemVo item)
    {
        var seconds = item_proto.Instance.FindById(item.getValueInt32(ITEM_ATTR_PROTO))?.use_param is [{ list: [var first, ..] }, ..] ? first : 0;
        return new(BuildLevelType.Item) { m_itemdata = item, m_itemaddvalue = seconds, m_leftaction = each => UseItemFunc(each!, 1), m_rightaction = each => UseMany(each!, seconds) };
    }

    protected override void OnUpdate()
    {
        if (m_second.Tick(World.Clock.Delta) && !isClosing) UpdateTime();
    }

    /// <summary>Fills the progress bar, and then closes the window. Does nothing if this has already started.</summary>
    public void CloseFunc(Action? endaction)
    {
        if (isClosing || !Node.ActiveInHierarchy) return;
        isClosing = true;
        m_rateLb.Text = ServerDataTimeManager.Instance.getDateTimeShortestShowStr(0);
        if (m_bar.Value < 1) m_tween.PlayForwad(m_bar.Value, 1, 0, AnimationSeconds, End);
        else End();

        void End()
        {
            CloseWnd(false);
            endaction?.Invoke();
        }
    }

    void UpdateTime()
    {
        if (isClosing) return;
        var (left, total) = (subject.Left, subject.Total);
        if (left == 0)
        {
            CloseFunc(null);
            if (subject is SpeedUpBuilding) GuideManager.Instance.stopGuide();
            return;
        }
        m_rateLb.Text = ServerDataTimeManager.Instance.getDateTimeShortestShowStr(left);
        SetProgress(total > 0 ? Math.Clamp((total - left) / (float)total, 0, 1) : 0);
    }

    /// <summary>Animates large changes, which come from an item, but not the normal progress.</summary>
    void SetProgress(float value)
    {
        const float leap = 0.02f;
        if (m_bar.Value > 0 && value - m_bar.Value > leap) m_tween.PlayForwad(m_bar.Value, value, 0, AnimationSeconds, null);
        else if (!m_tween.IsPlaying) m_bar.Value = value;
    }

    /// <summary>
    /// Returns the player's hourglasses, the items that shorten the time. If the player has none, returns the smallest hourglass with a count of 0.
    /// </summary>
    ItemVo[] Hourglasses()
    {
        var smallest = BuildingVo.CommonValue(subject.ItemKey);
        ItemVo[] owned = [.. HourglassesFrom(smallest).SelectMany(static proto => ItemManager.Instance.getItemDataByProto(proto).Take(1))];
        return owned is [] ? [ItemRow.Item(smallest, 0)] : owned;
    }

    void UseMany(ItemVo item, int seconds)
    {
        var count = item.getValueInt32(ITEM_ATTR_COUNT);
        if (count < 1)
        {
            NotifyError("BUILDUP_ITEMLACK_STR");
            return;
        }
        var needed = seconds == 0 ? 1 : (subject.Left + seconds - 1) / seconds;
        TipsManager.Instance.DirectOpenItemTip(item, Node.Position, TipX, TipY, true, UseItemFunc, Math.Min(count, needed));
    }

    void UseItemFunc(ItemVo item, int count)
    {
        if (subject.Left == 0) return;
        if (item.getValueInt32(ITEM_ATTR_SLOT) >= 1 && item.getValueInt32(ITEM_ATTR_COUNT) >= count) subject.Use(item.getValueInt32(ITEM_ATTR_SLOT), count);
        else NotifyError("BUILDUP_ITEMLACK_STR");
    }

    /// <summary>
    /// Returns whether the player has asked the guild for help, how often it has helped, and how often it can help. Both numbers are 0 if the player
    /// has not asked yet.
    /// </summary>
    (bool HasAsked, int Times, int Most) getGuildinfo() =>
        subject.HasRequestedHelp && GuildManager.Instance.GetLevelRow() is { } level ? (true, subject.Helps, subject.MaxHelps(level)) : default;

    void RequestGuildHelp()
    {
        if (!GuildManager.Instance.isHaveGuild())
        {
            if (FunctionOpenManager.Instance.checkandFlyTip(FunctionOpenDefine.FUNC_GUILD, false)) GuildManager.Instance.DoOpenGuild();
        }
        else if (subject.HasRequestedHelp) Notify("SALLY_HAD_SEND_HELP_TIP");
        else subject.RequestHelp();
    }
}

using static Client.ResourceTypeDefine;

namespace Client;

/// <summary>A window about something that is to be built: what it costs, in things, time and gold, and whether the player has it.</summary>
public abstract partial class BuildingCostWnd(string title) : BuildingFrameWnd(title)
{
    const float CellWidth = 116;

    static readonly int[] resources = [ITEM_PROTO_ID_STONE, ITEM_PROTO_ID_STEEL, ITEM_PROTO_ID_NANO, ELECTOR];

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    BuildingCostLine? cost;
    List<IntegerList> needs = [];

    /// <summary>Where the tutorial points at a line of the cost, from 1.</summary>
    public UIWidget? GetGuideArea(int index) => cost?.AreaOf(index);

    protected override void onInitLoadCompleted()
    {
        cost = new(Right.Child("resnode/respos"), itemCell);
        base.onInitLoadCompleted();
    }

    protected override void registEvent()
    {
        base.registEvent();
        BindOwned();
        FollowOwned(ShowOwned);
    }

    // The cost

    protected void ShowCost(List<IntegerList> things)
    {
        needs = things;
        cost?.Show(things, i => i * CellWidth);
    }

    /// <summary>The time, and what it costs not to wait.</summary>
    protected void ShowTime(Node button, Node immediately, int seconds)
    {
        button.Child("timenode").Active = immediately.Active = seconds != 0;
        Write(button, "timenode/timeLb", ServerDataTimeManager.Instance.getHaveDayInfoTime(seconds));
        ShowPrice(immediately.Child("cost/costLb").Get<UILabel>()!, GOLD, BuildingManager.GetCostGoldByLeftTime(seconds));
    }

    protected void FlashMissing() => cost?.FlashMissing();

    /// <summary>Goes on once the player pays for not having to wait. He is told when he has too little gold.</summary>
    protected void PayFor(int seconds, Action finish)
    {
        var price = BuildingManager.GetCostGoldByLeftTime(seconds);
        var others = string.Join(", ", needs.Select(static need => $"{NumberTexts.Of(need.list[1])} {ItemUtil.getItemName(need.list[0])}"));
        if (ItemUtil.getItemNum(GOLD) < price) UIUtils.ShowResNotEnoughNotice(GOLD);
        else DialogManager.Instance.AskBeforePaying(price, finish, Text(needs.Count == 0 ? "BUIDLING_SPEEDUP_TIP_STR" : "BUIDLING_SPEEDUP_PAID_TIP_STR", price, others));
    }

    // What the player owns of it

    IEnumerable<(Node Slot, int Resource)> Owned() =>
        Node.Find("shownode/resnode") is { } bar ? resources.Select((resource, i) => (bar.Child($"res{i + 1}"), resource)) : [];

    void BindOwned()
    {
        foreach (var (slot, resource) in Owned()) slot.Child("ressp").GetOrAdd<BaseResTips>().setProtoId(resource, 0, true);
        Node.Find("shownode/resnode/res4/addBtn")?.OnClick(() => BuyResonManager.Instance.OpenResonByType(ELECTOR));
    }

    void ShowOwned()
    {
        foreach (var (slot, resource) in Owned()) Write(slot, "resLb", NumberTexts.Of(ItemUtil.getItemNum(resource)));
    }
}

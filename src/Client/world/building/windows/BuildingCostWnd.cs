using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>
/// The base class for the windows in which the player builds, upgrades or repairs a building. Shows the cost in materials, time and Gold, and how
/// much of each material the player has.
/// </summary>
public abstract partial class BuildingCostWnd(string title) : BuildingFrameWnd(title)
{
    const float CellWidth = 116;

    static readonly int[] resources = [ITEM_PROTO_ID_STONE, ITEM_PROTO_ID_STEEL, ITEM_PROTO_ID_NANO, ELECTOR];

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template itemCell;
    BuildingCostLine? cost;
    List<IntegerList> requiredResources = [];

    /// <summary>
    /// Returns the area that shows one of the required resources, so that the tutorial can point at it. The resources are counted from 1.
    /// </summary>
    public UIWidget? GetGuideArea(int index) => cost?.AreaOf(index);

    protected override void onInitLoadCompleted() => cost = new(Right.Child("resnode/respos"), itemCell);

    protected override void registEvent()
    {
        BindOwnedResources();
        RefreshOnChange(ShowOwnedAmounts);
    }

    protected void ShowCost(List<IntegerList> things)
    {
        requiredResources = things;
        cost?.Show(things, i => i * CellWidth);
    }

    /// <summary>Shows the time for the work on the building, and the price in Gold for skipping this time.</summary>
    protected void ShowTime(Node button, Node immediately, int seconds)
    {
        button.Child("timenode").Active = immediately.Active = seconds != 0;
        Write(button, "timenode/timeLb", ServerDataTimeManager.Instance.getHaveDayInfoTime(seconds));
        immediately.Child("cost/costLb").GetOrAdd<PriceLabel>().Show(GOLD, BuildingManager.GetCostGoldByLeftTime(seconds));
    }

    protected void FlashMissingResources() => cost?.FlashMissingResources();

    /// <summary>
    /// Asks whether to pay Gold to skip the waiting time, and calls finish if the player agrees. If the player does not have enough Gold, shows a notice
    /// instead.
    /// </summary>
    protected void AskToSkipTime(int seconds, Action finish)
    {
        var price = BuildingManager.GetCostGoldByLeftTime(seconds);
        var others = StringUtils.JoinNames(requiredResources.Select(static need => $"{NumberTexts.Of(need.list[1])} {ItemUtil.getItemName(need.list[0])}"));
        if (ItemUtil.getItemNum(GOLD) < price) UIUtils.ShowResNotEnoughNotice(GOLD);
        else DialogManager.Instance.AskBeforePaying(price, finish, Text(requiredResources.Count == 0 ? "BUIDLING_SPEEDUP_TIP_STR" : "BUIDLING_SPEEDUP_PAID_TIP_STR", price, others));
    }

    IEnumerable<(Node Slot, int Resource)> OwnedResourceSlots() =>
        Node.Find("shownode/resnode") is { } bar ? resources.Select((resource, i) => (bar.Child($"res{i + 1}"), resource)) : [];

    void BindOwnedResources()
    {
        foreach (var (slot, resource) in OwnedResourceSlots()) slot.Child("ressp").GetOrAdd<BaseResTips>().setProtoId(resource, 0, true);
        Node.Find("shownode/resnode/res4/addBtn")?.OnClick(() => BuyResonManager.Instance.OpenResonByType(ELECTOR));
    }

    void ShowOwnedAmounts()
    {
        foreach (var (slot, resource) in OwnedResourceSlots()) Write(slot, "resLb", NumberTexts.Of(ItemUtil.getItemNum(resource)));
    }
}

using static Shared.BuildingDefine;

namespace Client;

/// <summary>The Snack Bar in the town that is currently shown: its goods, how many are left, and the window in which the player sells food.</summary>
public sealed partial class SnackBarManager : BaseManager<SnackBarManager>
{
    /// <summary>Today's purchases at the player's own bar.</summary>
    readonly List<snake_bought> m_data = [];

    public SnackBarManager()
    {
        regist<SnackRecycleWnd>(WndNameDefine.SNACKBAR_WND);
        regist<SnackInfoWnd>(WndNameDefine.SNACKINFO_WND);
        MallManager.Instance.RegisterShop(MallType.FoodShop, ResourceTypeDefine.DROP_TYPE_COIN, 0, static () => snack_proto.Instance._table.Select(static row => new MallVo(row)),
            Event.SNACK_BYSUC, Event.SNACK_OTHER_UPDATE);
    }

    /// <summary>Whether the player's own Snack Bar is used, and not the one in a visited town. Also true if no town is shown.</summary>
    static bool IsAtHome => BuildingCityManager.Instance is not { P_IsInBuildingScene: true, P_IsInSelfBuildingScene: false };

    /// <summary>The level of the Snack Bar. 0 if it is a ruin or does not exist.</summary>
    static int Level =>
        (IsAtHome ? BuildingManager.Instance.GetCanUseBuilding((int)BuildingType.SNACKBAR) : BuildingCityManager.Instance.GetCanUseBuilding((int)BuildingType.SNACKBAR))?.p_level ?? 0;

    List<snake_bought> Purchases => IsAtHome ? m_data : BuildingInfoManager.Instance.GetSnakeBoughts();

    static int? DailyLimitOf(int mallId) => snack_proto.Instance.FindById(mallId) is { } row ? SnackRules.DailyLimitAt(row, Level) : 0;

    /// <summary>Returns how often the item can still be bought today, although the method's name suggests the opposite.</summary>
    public int GetHadBoughtTimes(int mallId) => DailyLimitOf(mallId) is { } allowance ? allowance - PurchasesToday(mallId) : int.MaxValue;

    internal int PurchasesToday(int mallId) => Purchases.Find(bought => bought.id == mallId)?.bought_times ?? 0;

    public int getLimitTimes(int mallId) => DailyLimitOf(mallId) ?? 0;

    /// <summary>Returns the lowest level of the Snack Bar at which the item is sold. 0 if the item's row sets no limits.</summary>
    public int getEntracneStr(string id) => (snack_proto.Instance.Find(id)?.pricetimes.FindIndex(static times => times > 0) ?? -1) + 1;

    public bool GetIsLocked(int mallId) => DailyLimitOf(mallId) < 1;

    internal void Buy(int id, int count)
    {
        if (IsAtHome) send_snake_buy_c2s(id, count);
        else send_snake_buy_other_c2s(BuildingInfoManager.Instance.GetVisitRoleId(), id, count);
    }

    public void recv_snake_init_s2c(snake_init_s2c msg) => Replace(msg.bought_list);
    public void recv_snake_add_bought_s2c(snake_add_bought_s2c msg) => Update(msg.data);
    public void recv_snake_update_bought_s2c(snake_update_bought_s2c msg) => Update(msg.data);
    public void recv_snake_clear_bought_s2c(snake_clear_bought_s2c msg) => Replace([]);
    public void recv_snake_buy_success_s2c(snake_buy_success_s2c msg) => Show(msg.rewards);
    public void recv_snake_buy_other_success_s2c(snake_buy_other_success_s2c msg) => Show(msg.rewards);

    void Replace(snake_bought[] bought)
    {
        m_data.Refill(bought);
        PublishShopChange();
    }

    void Update(snake_bought bought)
    {
        m_data.RemoveAll(old => old.id == bought.id);
        m_data.Add(bought);
        PublishShopChange();
    }

    static void Show(rw[] rewards)
    {
        ItemManager.Instance.ShowRewards(rewards);
        PublishShopChange();
    }

    static void PublishShopChange() => Event.SNACK_BYSUC.Publish();
}

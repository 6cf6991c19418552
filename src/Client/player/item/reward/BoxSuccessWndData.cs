namespace Client;

public sealed class BoxSuccessWndData
{
    /// <param name="type">A <see cref="RewardGetDefine.RewardGetType"/>.</param>
    public BoxSuccessWndData(int type, rw[]? rewards)
    {
        p_type = type;
        foreach (var reward in rewards ?? []) p_rewarddatas.Add(new BoxSucCellVo(ItemManager.DisplayItemOf(reward)));
    }

    public int p_type;
    public List<BoxSucCellVo> p_rewarddatas = [];

    public void AddItemList(List<ItemVo> itemlist) => p_rewarddatas.AddRange(itemlist.Select(item => new BoxSucCellVo(item)));

    public void AddHeroList(List<BaseData> herolist) => p_rewarddatas.AddRange(herolist.Select(hero => new BoxSucCellVo(hero)));
}

public sealed class BoxSucCellVo
{
    const int MinValuableGold = 100, MinValuableQuality = 4;

    public BoxSucCellVo(ItemVo item) => p_itemdata = item;

    public BoxSucCellVo(BaseData hero) => p_herodata = hero;

    public ItemVo? p_itemdata { get; }

    public BaseData? p_herodata { get; }

    bool IsCircuit => p_itemdata?.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.ITEM_CLASS_IC;

    /// <summary>Whether the reward is an item other than a chip. Chips are shown in a different kind of cell.</summary>
    public bool GetIsItemData() => p_itemdata is not null && !IsCircuit;

    /// <summary>Whether the reward is valuable enough to be celebrated. A few coins are not.</summary>
    public bool IsValuable => !GetIsItemData() || (p_itemdata!.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.RES
        ? p_itemdata.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO) == ResourceTypeDefine.GOLD && p_itemdata.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT) >= MinValuableGold
        : p_itemdata.getValueInt32(ItemAttrKey.ITEM_ATTR_QUALITY) >= MinValuableQuality);

    public bool GetIsHeroData() => p_herodata is not null;

    public bool GetIsCircuitData() => IsCircuit;
}

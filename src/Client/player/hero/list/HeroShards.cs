namespace Client;

/// <summary>The heroes that shards can be combined into, and the numbers needed.</summary>
static class HeroShards
{
    public static servant_hero_protoItem? HeroOf(ItemVo shards)
    {
        var item = item_proto.Instance.FindById(shards.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO));
        return servant_hero_proto.Instance.FindById(item?.use_param.FirstOrDefault()?.list.FirstOrDefault() ?? 0);
    }

    public static int NeededFor(servant_hero_protoItem? hero) =>
        hero is null ? int.MaxValue : common_data_proto.Instance.Find(HeroInfoManager.Instance.getStarCommon(hero.star))?.value[0] ?? int.MaxValue;

    /// <summary>Returns how many of an item the player has. For shards, adds how many are needed.</summary>
    public static string Owned(ItemVo item)
    {
        var owned = NumberTexts.Of(ItemUtil.getItemNum(item.getValueInt32(ItemAttrKey.ITEM_ATTR_PROTO)));
        return item.getValueInt32(ItemAttrKey.ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.HERO_CHIP ? Text("COMMON_FENHAO_STR", owned, NeededFor(HeroOf(item))) : owned;
    }

    public static int Surplus(ItemVo shards) => shards.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT) - NeededFor(HeroOf(shards));

    public static int Compare(ItemVo a, ItemVo b)
    {
        var bySurplus = Surplus(b).CompareTo(Surplus(a));
        return bySurplus != 0 ? bySurplus : (HeroOf(b)?.star ?? 0).CompareTo(HeroOf(a)?.star ?? 0);
    }
}

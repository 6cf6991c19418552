using static Shared.ItemAttrKey;

namespace Client;

public sealed partial class ItemManager
{
    public ItemManager()
    {
        regist<ItemWnd>(WndNameDefine.ITEM_WND);
        regist<ChooseItemBoxWnd>(WndNameDefine.ITEMCHOOSE_WND);
        regist<ResDetailWnd>(WndNameDefine.RES_DETAIL_WND);
        regist<RobotWnd>(WndNameDefine.ITEM_ROBOT_WND);
        regist<RobotRankWnd>(WndNameDefine.ITEM_ROBOTRANK_WND);
        regist<CommonBoxRewardWnd>(WndNameDefine.COMMON_BOX_REWARD_WND_NAME);
        PopWindowManager.Instance.registFunc(WndNameDefine.COMMON_BOX_REWARD_WND_WITH_RANDOM_NAME, OpenCommonBoxRewardRandomWnd, static _ => { });
    }

    /// <summary>
    /// Returns the hero who wears an item, and the slot (1 or 2) in which the hero wears it. Returns null if no hero wears the item, or if the item
    /// is only displayed and has no slot.
    /// </summary>
    public BaseData? FindHerosinByEquip(ItemVo? equip, out int index)
    {
        index = 0;
        var slot = equip?.getValueInt32(ITEM_ATTR_SLOT) ?? 0;
        if (slot < ItemDefine.EQUIP_SLOT_INDEX) return null;
        foreach (var hero in HeroListManager.Instance.getAllHeroData())
        {
            index = hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_1) == slot ? 1 : hero.getValueInt32(AttrKeyDefine.ATTR_SELF_EQUIP_SLOT_2) == slot ? 2 : 0;
            if (index > 0) return hero;
        }
        return null;
    }

    public void openAmuletInfo()
    {
        if (getItemListByType((int)ItemDefine.ItemType.AMULET) is [var first, ..]) PopWindowManager.Instance.open(WndNameDefine.AMULET_INFO_WND, [first]);
    }

    public void OpenSpecialWnd(List<ItemVo> chooselist) => PopWindowManager.Instance.open(WndNameDefine.BUILDCOMPLETE_WND, [chooselist, true]);

    /// <param name="list">The type of box, and an array of parameters for its script.</param>
    static CommonBoxRewardWithRandomWnd OpenCommonBoxRewardRandomWnd(Template[] templates, object?[]? list)
    {
        var window = templates[0].Create(UIManager.Instance.wndLayer).Add<CommonBoxRewardWithRandomWnd>();
        window.SetData(templates[1], list is [int type, ..] ? type : 0, list is [_, object?[] parameters, ..] ? parameters : []);
        return window;
    }
}

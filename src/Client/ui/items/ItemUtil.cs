namespace Client;

/// <summary>Returns names, icons and frames of items and resources by their ID, or an empty text if there is no table row for the ID.</summary>
public static partial class ItemUtil
{
    const string EmptyText = "";

    public static string getIconPath(int protoid) => IsResource(protoid) ? Resource(protoid)?.icon ?? EmptyText : Item(protoid)?.icon ?? EmptyText;

    /// <summary>Returns the small icon of an item or resource, for amounts and costs.</summary>
    public static string getSmallIconPath(int protoid)
    {
        if (IsResource(protoid)) return Resource(protoid)?.smallicon ?? EmptyText;
        return ResourceTypeDefine.ITEM_TO_RES_ICON.GetValueOrDefault(protoid) ?? getIconPath(protoid);
    }

    public static string getRespath(int protoid) => getSmallIconPath(protoid);

    public static string getItemName(int protoid) =>
        Text(IsResource(protoid) ? Resource(protoid)?.name : Item(protoid)?.name);

    /// <summary>Returns an item's name in the colour of its quality.</summary>
    [ForScripts] public static string getItemNameWithHtml(int protoid) =>
        HtmlUtils.getUIColorText(getItemName(protoid), ColorDefine.getQualityColor(Math.Clamp(getItemQuality(protoid), 1, ColorDefine.QUALTYS.Length)));

    public static int getItemQuality(int protoid) => (IsResource(protoid) ? Resource(protoid)?.quality : Item(protoid)?.quality) ?? 0;

    /// <summary>Returns the key of the text that describes a purchase of the resource, such as "Stamina +50".</summary>
    public static string getBuyResKey(int type) => Resource(type)?.buyresstr ?? EmptyText;

    public static void setItemBgSp(UISprite itembgsp, int protoId) =>
        itembgsp.SpriteName = ItemDefine.getQualityKuang((IsResource(protoId) ? Resource(protoId)?.quality : Item(protoId)?.starlevel) ?? 0);

    public static void setItemNameLb(UILabel nameLb, ItemVo itemvo)
    {
        nameLb.Text = itemvo.getValueString(ItemAttrKey.ITEM_ATTR_NAME) ?? EmptyText;
        setEquipQualityCorol(nameLb, itemvo.getValueInt32(ItemAttrKey.ITEM_ATTR_QUALITY));
    }

    public static void setEquipQualityCorol(UILabel label, int quality) => label.Color = quality switch
    {
        2 => ColorDefine.GREEN,
        3 => ColorDefine.BLUE,
        4 => ColorDefine.PURPUSE,
        5 => ColorDefine.ORANGE,
        _ => ColorDefine.WHITE,
    };

    public static void setHeroBgSp(UISprite herobgSp, int start) => herobgSp.SpriteName = start switch
    {
        1 or 2 => "touxiangkuang_erxing",
        4 => "touxiangkuang_sixing",
        5 => "touxiangkuang_wuxing",
        _ => "touxiangkuang_sanxing",
    };

    public static void setHeroChspBgSp(UISprite herobgSp, int start) => herobgSp.SpriteName = "suipian";

    public static string getRobotbgStr(int star) => star switch
    {
        3 => "jiugongge_lan",
        4 => "jiugongge_zi",
        5 => "jiugongge_cheng",
        _ => "jiugongge_lv",
    };

    public static string getCircuitSp(int m_color) => m_color switch
    {
        1 => "hexin_hongsedi",
        3 => "hexin_lansedi",
        _ => "hexin_lvsedi",
    };

    /// <summary>Returns the name of the sprite for an empty slot that takes chips of the given colour. Null if there are no such chips.</summary>
    [ForScripts] public static string? getIcportaddSp(int color) => color switch
    {
        1 => "hexintianjia_hongse",
        2 => "hexintianjia_lvse",
        3 => "hexintianjia_lanse",
        _ => null,
    };

    public static bool getIsResProto(int protoId) => protoId <= ResourceTypeDefine.MAXVALUE;

    public static bool CheckItemType(int protoid, int type) => !getIsResProto(protoid) && Item(protoid)?.type == type;

    /// <summary>Whether the item is a card that can be turned into a hero.</summary>
    public static bool CheckIsHeroProto(int protoid) => CheckItemType(protoid, (int)ItemDefine.ItemType.HERO);

    public static bool getIsNeedOpenWnd(int protoId) => Item(protoId)?.type == (int)ItemDefine.ItemType.EQUIP;

    public static bool getIsNeedOpenPropoWnd(int protoId) => Item(protoId)?.type == (int)ItemDefine.ItemType.COST;

    [ForScripts] public static bool getIsAttrAddItem(int protoId) => getIsNeedOpenPropoWnd(protoId);

    static bool IsResource(int protoid) => protoid < ResourceTypeDefine.MAXVALUE;

    static res_type_protoItem? Resource(int id) => res_type_proto.Instance.FindById(id);

    static item_protoItem? Item(int id) => item_proto.Instance.FindById(id);
}

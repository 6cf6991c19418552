namespace Shared;

/// <summary>
/// The keys of the attributes in an <see cref="ItemVo"/>. In the data of heroes and players, some of the same numbers stand for different attributes.
/// </summary>
public static class ItemAttrKey
{
    public const int ITEM_ATTR_ID = 1000;
    public const int ITEM_ATTR_GRADE = 1001;
    public const int ITEM_ATTR_DES = 1002;
    public const int ITEM_ATTR_TYPE = 1003;
    public const int ITEM_ATTR_DETAILTYPE = 1004;
    public const int ITEM_ATTR_QUALITY = 1005;
    public const int ITEM_ATTR_PROTO = 1006;
    public const int ITEM_ATTR_USELEVEL = 1007;
    public const int ITEM_ATTR_MAXPILE = 1008;
    public const int ITEM_ATTR_EQUIPSLOT = 1009;
    public const int ITEM_ATTR_HEROTYPE = 1010;
    public const int ITEM_ATTR_PRICE = 1011;
    public const int ITEM_ATTR_CANUSE = 1012;
    public const int ITEM_ATTR_CANDESTROY = 1013;
    public const int ITEM_ATTR_SIMPLEDES = 1014;
    public const int ITEM_ATTR_ICON = 1015;
    public const int ITEM_ATTR_GROWTH = 1016;
    public const int ITEM_ATTR_NEWADD = 1017;
    public const int ITEM_ATTR_STARLEVEL = 1018;
    public const int ITEM_ATTR_BASEATTRTYPE = 1021;
    public const int ITEM_ATTR_BASEATTRVALUE = 1022;
    public const int ITEM_ATTR_CANBATCHUSE = 1023;
    public const int ITEM_ATTR_RAND_NO = 1025;
    public const int ITEM_ATTR_EFFECT = 1026;
    public const int ITEM_ATTR_PORT = 1207;
    public const int ITEM_ATTR_ICLIST = 1208;
    public const int ITEM_ATTR_GAINFROM = 1210;
    public const int ITEM_ATTR_SELL = 1211;
    public const int ITEM_ATTR_NAME = 1212;
    public const int ITEM_ATTR_ADD_ATTRS = 2001;
    public const int ITEM_ATTR_COUNT = 3001;
    public const int ITEM_ATTR_SLOT = 3002;
    public const int ITEM_ATTR_LEVEL = 3003;
    public const int ITEM_ATTR_EXP = 3004;
    public const int ITEM_ATTR_MINOR_SKILLIDS = 9001;
    public const int ITEM_ATTR_TBD_SKILLIDS = 9002;
}

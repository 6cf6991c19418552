using System.Globalization;

namespace Client;

/// <summary>Names, pictures and amounts of resources and items, by their ids.</summary>
public static class ItemUtil
{
    public static string getIconPath(int protoid) =>
        IsResource(protoid) ? Resource(protoid)?.icon ?? "" : Item(protoid)?.icon ?? "";

    public static string getSmallIconPath(int protoid)
    {
        if (IsResource(protoid) && Resource(protoid) is { } resource) return resource.smallicon;
        return ResourceTypeDefine.ITEM_TO_RES_ICON.GetValueOrDefault(protoid) ?? getIconPath(protoid);
    }

    public static string getItemName(int protoid) =>
        LanguageManager.Instance.getLanStr((IsResource(protoid) ? Resource(protoid)?.name : Item(protoid)?.name) ?? "");

    /// <summary>How much of it the player has.</summary>
    public static long getItemNum(int protoid) => IsResource(protoid)
        ? MainCharManager.Instance.getAttrValueInt64(ResourceTypeDefine.getTabType(protoid))
        : ItemManager.Instance.getItemNumByProto(protoid);

    static bool IsResource(int protoid) => protoid < ResourceTypeDefine.MAXVALUE;

    static res_type_protoItem? Resource(int id) => res_type_proto.Instance.Find(id.ToString(CultureInfo.InvariantCulture));

    static item_protoItem? Item(int id) => item_proto.Instance.Find(id.ToString(CultureInfo.InvariantCulture));
}

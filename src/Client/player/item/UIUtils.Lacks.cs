namespace Client;

// Messages that appear when the player does not have enough of an item or resource.
public static partial class UIUtils
{
    const int MaxSources = 2;

    /// <summary>
    /// Returns a text about the resource or item that is missing, and where to get more. Null if the error is not about a resource or an item.
    /// </summary>
    public static string? ShortageTextOf(int error)
    {
        var isItem = error > ResourceTypeDefine.ITEM_NOT_ENOUGH;
        var missing = error - (isItem ? ResourceTypeDefine.ITEM_NOT_ENOUGH : ResourceTypeDefine.SOME_NOT_ENOUGH);
        var lack = isItem ? NameMissingItem(missing) : NameMissingResource(missing);
        if (lack is null) return null;
        string[] ways = [.. ItemSources.Of(ItemRow.Item(missing, 1)).Select(TaskManager.Instance.DestinationName).Where(static name => name.Length > 0).Distinct().Take(MaxSources)];
        return ways.Length == 0 ? lack : $"{lack} · {Text("COMMON_MAOHAO_STR", Text("ITEM_GOTO_STR"))} {StringUtils.JoinNames(ways)}";
    }

    static string? NameMissingItem(int item) => item_proto.Instance.FindById(item) is { } row ? Text("ITEM_NOT_ENOUGH_STR", Text(row.name)) : null;

    static string? NameMissingResource(int resource) => res_type_proto.Instance.FindById(resource) is null ? null : Text($"RES_NOT_ENPUGH_{resource}");
}

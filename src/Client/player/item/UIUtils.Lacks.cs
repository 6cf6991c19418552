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
        var (missing, lack) = error > ResourceTypeDefine.ITEM_NOT_ENOUGH ? NameMissingItem(error - ResourceTypeDefine.ITEM_NOT_ENOUGH)
            : NameMissingResource(error - ResourceTypeDefine.SOME_NOT_ENOUGH);
        if (lack is null) return null;
        string[] ways = [.. ItemSources.Of(ItemRow.Item(missing, 1)).Select(TaskManager.Instance.DestinationName).Where(static way => way.Length > 0).Distinct().Take(MaxSources)];
        return ways.Length == 0 ? lack : $"{lack} · {Text("COMMON_MAOHAO_STR", Text("ITEM_GOTO_STR"))} {StringUtils.JoinNames(ways)}";
    }

    static (int Id, string? Text) NameMissingItem(int item) => (item, item_proto.Instance.FindById(item) is { } row ? Text("ITEM_NOT_ENOUGH_STR", Text(row.name)) : null);

    static (int Id, string? Text) NameMissingResource(int resource) => (resource, res_type_proto.Instance.FindById(resource) is null ? null : Text($"RES_NOT_ENPUGH_{resource}"));
}

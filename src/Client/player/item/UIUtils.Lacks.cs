namespace Client;

// Messages that appear when the player does not have enough of an item or resource.
public static partial class UIUtils
{
    const int MaxSources = 2;

    /// <summary>Returns a text about the missing resource and where to get more. Null if there is no such resource.</summary>
    public static string? ShortageTextOf(int resource)
    {
        if (res_type_proto.Instance.FindById(resource) is null) return null;
        string[] ways = [.. ItemSources.Of(ItemRow.Item(resource, 1)).Select(TaskManager.Instance.DestinationName).Where(static way => way.Length > 0).Distinct().Take(MaxSources)];
        var lack = Text($"RES_NOT_ENPUGH_{resource}");
        return ways.Length == 0 ? lack : $"{lack} · {Text("COMMON_MAOHAO_STR", Text("ITEM_GOTO_STR"))} {StringUtils.JoinNames(ways)}";
    }
}

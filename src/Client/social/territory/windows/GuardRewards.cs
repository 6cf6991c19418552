/*
 * Works out the rewards that guarding a plot can bring, one for each row of the output table, and
 * prepares the lists that show them.
 */
namespace Client;

public static class GuardRewards
{
    public static List<BaseItemWithDesCellData> Of(GuildTerritoryVo plot)
    {
        var prosperity = GuildManager.Instance.getData().p_prosperity;
        return [.. guild_territory_output_proto.Instance._table.Select(row =>
        {
            var thing = row.Number;
            // The result depends on the plot's bonuses and on the guild's prosperity at the time
            // of the call.
            var (count, percent) = GuardRules.Find(plot.GetBonusValueByType, prosperity, thing, row.count, row.rate);
            return new BaseItemWithDesCellData(ItemRow.Item(thing, count), Text("COMMON_PERCENT_STR", percent));
        })];
    }

    /// <summary>Creates a horizontal list of rewards, with arrows for scrolling.</summary>
    internal static void MakeList(QorGridList list, Template cell, Template thing, QorGridRow arrows) =>
        CellList.Make(list, cell, node =>
        {
            // A node that already has its cell keeps it, so a repeated call adds no second one.
            if (node.Get<BaseItemWithDesCell>() is null) node.Add<BaseItemWithDesCell>().SetBaseItemTemplate(thing);
        }, arrows);
}

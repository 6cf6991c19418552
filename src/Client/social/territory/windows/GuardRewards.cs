using static Client.GuildTerritoryDefine;

namespace Client;

public static class GuardRewards
{
    const int GuaranteedRate = 1000;

    public static List<BaseItemWithDesCellData> Of(GuildTerritoryVo plot)
    {
        var prosperity = GuildManager.Instance.getData().p_prosperity;
        return [.. guild_territory_output_proto.Instance._table.Select(row =>
        {
            var thing = row.Number;
            var (count, percent) = Find(plot, prosperity, thing, row.count, row.rate);
            return new BaseItemWithDesCellData(ItemRow.Item(thing, count), Text("COMMON_PERCENT_STR", percent));
        })];
    }

    /// <summary>Returns how many of an item a player can find while guarding a plot, and the probability in percent.</summary>
    /// <param name="prosperity">The guild's prosperity. If it is 0, the inspiration bonus has no effect.</param>
    /// <param name="rate">The probability without any bonuses, in thousandths.</param>
    public static (int Count, int Percent) Find(GuildTerritoryVo plot, int prosperity, int thing, int count, int rate)
    {
        var gain = (1 + 0.2f * plot.GetBonusValueByType(GuildTerritoryBonusType_InSpire, 0)) * (prosperity / 1000f) + 1;
        var found = (int)MathF.Round(gain * count * (plot.GetBonusValueByType(GuildTerritoryBonusType_Income, thing) / 1000f + 1));
        if (rate == GuaranteedRate) return (found, 100);
        return (found, Math.Min(GuaranteedRate, (int)(gain * rate + plot.GetBonusValueByType(GuildTerritoryBonusType_Rate, thing))) / 10);
    }

    /// <summary>Creates a horizontal list of rewards, with arrows for scrolling.</summary>
    internal static void MakeList(QorGridList list, Template cell, Template thing, QorGridRow arrows) =>
        CellList.Make(list, cell, node =>
        {
            if (node.Get<BaseItemWithDesCell>() is null) node.Add<BaseItemWithDesCell>().SetBaseItemTemplate(thing);
        }, arrows);
}

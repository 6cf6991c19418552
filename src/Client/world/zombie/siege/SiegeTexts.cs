namespace Client;

/// <summary>Texts about a zombie attack. They change from day to day, and depend on whether the town is damaged.</summary>
public static class SiegeTexts
{
    /// <summary>
    /// The number of alternative texts for each occasion. Bosses have one text fewer. The first text has the base key, and the others have the base
    /// key with _2, _3 and so on.
    /// </summary>
    public const int TextsPerOccasion = 3;

    static readonly DateTime firstDay = new(2020, 1, 1);

    public static string Alarm => DailyText("ZOMBIETIDE_ALERT_TIP_STR", TextsPerOccasion);
    public static string Coming => DailyText("ZOMBIETIDE_COMING_TIP_STR", TextsPerOccasion);
    public static string BreakOut => DailyText("ZOMBIETIDE_REGIST_TIP_STR", TextsPerOccasion);
    public static string Boss => IsTownDamaged ? DailyText("ZOMBIETIDE_BOSSCOMING_HURT_STR", TextsPerOccasion - 1) : DailyText("ZOMBIETIDE_BOSSCOMING_TIP_STR", TextsPerOccasion - 1);
    public static string AfterAttack => Text(IsTownDamaged ? "ZOMBIERESIST_SUC_HURT_TIP" : "ZOMBIERESIST_SUC_PER_TIP");

    /// <summary>A text about the damage in the town: the types of damaged buildings, and the cost of their repair.</summary>
    public static string Losses
    {
        get
        {
            var hurt = DamagedBuildings;
            if (hurt.Count == 0) return Text("ZOMBIETIDE_WHOLE_STR");
            var names = Text("ZOMBIETIDE_BROKEN_STR", StringUtils.JoinNames(hurt.Select(static building => Text(building.p_protodata.namekey)).Distinct()));
            string[] costs = [.. hurt.SelectMany(static building => building.RepairCosts).GroupBy(static cost => cost.Id)
                .Select(static same => Cost(same.Key, same.Sum(static cost => cost.Count)))];
            return costs.Length == 0 ? names : $"{names}\n{Text("BUILDING_REPAIR_RES_TITLE_STR")}: {StringUtils.JoinNames(costs)}\n{Text("ZOMBIETIDE_BROKEN_WHY_STR")}";
        }
    }

    internal static List<BuildingVo> DamagedBuildings =>
        BuildingManager.Instance.GetAllBuildings().FindAll(static building => building.GetIsFault() || building.GetIsNeedRepair());

    static bool IsTownDamaged => DamagedBuildings.Count > 0;

    /// <summary>Returns the cost in one resource as text. Adds the owned amount if the player has too little.</summary>
    static string Cost(int thing, int count)
    {
        var (text, owned) = ($"{NumberTexts.Of(count)} {ItemUtil.getItemName(thing)}", ItemUtil.getItemNum(thing));
        return owned >= count ? text : HtmlUtils.getUIColorText($"{text} ({Text("SNACK_OWNED_STR", owned)})", ColorDefine.NEW_YELLOW_HTML);
    }

    static string DailyText(string key, int sets)
    {
        var set = (ServerDataTimeManager.Instance.getCurrentDateTime() - firstDay).Days % sets;
        return Text(set == 0 ? key : $"{key}_{set + 1}");
    }
}

namespace Client;

/// <summary>What is said in a night: not the same on two days that follow each other, and not the same of a whole town as of a damaged one.</summary>
public static class SiegeTexts
{
    /// <summary>Each moment has so many sets of words: the key itself, and the same with _2 and so on.</summary>
    public const int Sets = 3;

    static readonly DateTime firstDay = new(2020, 1, 1);

    public static string Alarm => OfToday("ZOMBIETIDE_ALERT_TIP_STR", Sets);
    public static string Coming => OfToday("ZOMBIETIDE_COMING_TIP_STR", Sets);
    public static string BreakOut => OfToday("ZOMBIETIDE_REGIST_TIP_STR", Sets);
    public static string Boss => IsTownDamaged ? OfToday("ZOMBIETIDE_BOSSCOMING_HURT_STR", Sets - 1) : OfToday("ZOMBIETIDE_BOSSCOMING_TIP_STR", Sets - 1);
    public static string Morning => Text(IsTownDamaged ? "ZOMBIERESIST_SUC_HURT_TIP" : "ZOMBIERESIST_SUC_PER_TIP");

    /// <summary>What a night has cost: the buildings that have suffered, each kind once, and what it takes to mend them.</summary>
    public static string Losses
    {
        get
        {
            var hurt = Hurt;
            if (hurt.Count == 0) return Text("ZOMBIETIDE_WHOLE_STR");
            var names = Text("ZOMBIETIDE_BROKEN_STR", string.Join(", ", hurt.Select(static building => Text(building.p_protodata.namekey)).Distinct()));
            string[] costs = [.. hurt.SelectMany(static building => building.RepairCosts).GroupBy(static cost => cost.Id)
                .Select(static same => Cost(same.Key, same.Sum(static cost => cost.Count)))];
            return costs.Length == 0 ? names : $"{names}\n{Text("BUILDING_REPAIR_RES_TITLE_STR")}: {string.Join(", ", costs)}\n{Text("ZOMBIETIDE_BROKEN_WHY_STR")}";
        }
    }

    /// <summary>The buildings that a night has damaged.</summary>
    internal static List<BuildingVo> Hurt => BuildingManager.Instance.GetAllBuildings().FindAll(static building => building.GetIsFault() || building.GetIsNeedRepair());

    static bool IsTownDamaged => Hurt.Count > 0;

    /// <summary>Where there is too little, it says how much there is.</summary>
    static string Cost(int thing, int count)
    {
        var (text, owned) = ($"{NumberTexts.Of(count)} {ItemUtil.getItemName(thing)}", ItemUtil.getItemNum(thing));
        return owned >= count ? text : HtmlUtils.getUIColorText($"{text} ({Text("SNACK_OWNED_STR", owned)})", ColorDefine.NEW_YELLOW_HTML);
    }

    static string OfToday(string key, int sets)
    {
        var set = (ServerDataTimeManager.Instance.getCurrentDateTime() - firstDay).Days % sets;
        return Text(set == 0 ? key : $"{key}_{set + 1}");
    }
}

namespace Client;

/// <param name="MaxExp">The experience that the next level needs. 0 at the last level.</param>
public readonly record struct HeroLevels(int Level, int MaxLevel, int BreakThroughs, int MaxBreakThroughs, int Awakenings, int Exp, int MaxExp)
{
    public static HeroLevels Of(BaseData hero)
    {
        var level = hero.getValueInt32(ATTR_LEVEL);
        var breaks = hero.getValueInt32(ATTR_BREAK_TIMES);
        var awakenings = hero.getValueInt32(ATTR_WEAK_TIMES);
        var last = hero_break_limit_proto.Instance.Last()!;
        var maxBreaks = int.Parse(last.id, CultureInfo.InvariantCulture);
        var added = HeroUtil.getbreaklevel(awakenings);
        return new(level, (hero_break_limit_proto.Instance.FindById(Math.Min(breaks + 1, maxBreaks))?.maxlevel ?? 0) + added, breaks, maxBreaks, awakenings,
            hero.getValueInt32(ATTR_SELF_EXP), level < last.maxlevel + added ? level_proto.Instance.FindById(level - added)?.hero_exp ?? 0 : 0);
    }

    /// <summary>The highest level that heroes can reach by training, which depends on the Training Yard. 0 without a Training Yard.</summary>
    public static int TrainingCap => BuildingManager.Instance.GetBuildingTotalEffectValue((int)BuildingDefine.BuildingEffectType.TRAIN_MAXLEVEL);

    public bool CanLevelUp => Level < MaxLevel;

    public bool CanBreakThrough => Level == MaxLevel && BreakThroughs < MaxBreakThroughs;

    /// <summary>From 0 to 1.</summary>
    public float LevelProgress => MaxExp == 0 ? 1 : Exp / (float)MaxExp;

    public string ExpText => MaxExp == 0 ? Text("FOSTER_MAXLEVEL_STR") : Text("COMMON_FENHAO_STR", Exp, MaxExp);

    public int Missing => Math.Max(0, MaxExp - Exp);
}

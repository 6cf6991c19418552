using System.Globalization;

namespace Client;

/// <summary>The player's buildings. There are none yet, so no hero is on guard and every limit is the one of an empty town.</summary>
public sealed partial class BuildingManager : BaseManager<BuildingManager>
{
    /// <summary>The first building of a type.</summary>
    public BuildingVo? GetCanUseBuilding(int buildingType) => null;

    /// <summary>The first building of a type that has been finished.</summary>
    public BuildingVo? GetCanUseAndHadFuncBuilding(int type) => GetCanUseBuilding(type) is { p_level: > 0 } building ? building : null;

    /// <summary>What all buildings together give of an effect.</summary>
    public int GetBuildingTotalEffectValue(int effect) =>
        effect == (int)BuildingDefine.BuildingEffectType.TRAIN_MAXLEVEL ? common_data_proto.Instance.Find("3")?.value[0] ?? 0 : 0;

    /// <summary>What a type of building gives of an effect before its first level.</summary>
    public int GetBuildingOrigionEffectValue(int buildingType, int effect)
    {
        var effects = building_level_proto.Instance.Find(string.Create(CultureInfo.InvariantCulture, $"{buildingType}_0"))?.effects;
        return effects?.Find(pair => pair?.list is [var type, _, ..] && type == effect)?.list[1] ?? 0;
    }

    public bool GetHeroIsGarrison(long heroId) => false;
}

/// <summary>One of the player's buildings.</summary>
public sealed class BuildingVo
{
    public int p_id;
    public int p_level;

    /// <summary>What the building gives of an effect; 0 when it has none.</summary>
    public int getEffectValue(int effect) => 0;
}

public static class BuildingDefine
{
    public enum BuildingType
    {
        MAIN_BASE = 101,
        TRAINING = 103,
        FACTORY = 104,
        TREATMENT = 105,
    }

    public enum BuildingEffectType
    {
        ELECTRICITY_LIMIT = 3,
        /// <summary>The most essence.</summary>
        TRAIN_LIMIT = 5,
        /// <summary>The most stamina.</summary>
        FUEL_LIMIT = 11,
        /// <summary>The highest level of heroes.</summary>
        TRAIN_MAXLEVEL = 17,
        /// <summary>Places for heroes.</summary>
        HERO_PACKAGE_EXPAND = 27,
    }
}

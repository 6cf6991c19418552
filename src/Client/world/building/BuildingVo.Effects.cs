using static Shared.BuildingDefine;

namespace Client;

// The building's effects, such as the production of a resource, and the resources that it has in stock.
public sealed partial class BuildingVo
{
    /// <summary>The value of each of the building's effects, including all bonuses.</summary>
    public Dictionary<int, int> p_effectsDict { get; private set; } = [];

    // The bonuses to the building's effects from surrounding tiles and from guards, in thousandths (100 means 10 %).
    public int p_grid_efficiency { get; private set; }
    public int p_garrison_efficiency { get; private set; }

    /// <summary>The produced resources that the player can collect from the building.</summary>
    public List<rw> p_stocks { get; private set; } = [];
    public int p_collect_delay_seconds { get; private set; }
    /// <summary>The time at which the current interval of production began. 0 if the stock is full.</summary>
    public int p_collect_start_timestamp { get; private set; }

    public void InitEffects(ik[] effects)
    {
        p_effectsDict = [];
        UpdateBuildingEffect(effects);
    }

    public void init(int key, int value) => p_effectsDict[key] = value;

    public void UpdateBuildingEffect(ik[] changeeffects)
    {
        foreach (var effect in changeeffects) init(effect.key, effect.value);
    }

    public void UpdateBuildingStock(rw[] stocks, int collect_delay_seconds, int collect_start_timestamp)
    {
        p_stocks = [.. stocks];
        p_collect_delay_seconds = collect_delay_seconds;
        p_collect_start_timestamp = collect_start_timestamp;
    }

    public void UpdateCollectDelaySeconds(int seconds) => p_collect_delay_seconds = seconds;
    public void UpdateCollectStartTimestamp(int timestamp) => p_collect_start_timestamp = timestamp;

    /// <summary>
    /// Returns the value of one of the building's effects, including all bonuses. Returns 0 if the building does not have the effect.
    /// </summary>
    public int getEffectValue(int effect) => p_effectsDict.GetValueOrDefault(effect);
    [ForScripts] public bool getHadEffect(int effect) => p_effectsDict.ContainsKey(effect);
    public int GetTotalEfficiency() => p_grid_efficiency + p_garrison_efficiency;

    public int getEffectWithOutEfficiencyValue(int effect)
    {
        var efficiency = GetIsOnlyEfficiencyByGarrison(effect) ? p_garrison_efficiency : GetTotalEfficiency();
        return (int)MathF.Floor(getEffectValue(effect) / (efficiency / (float)Units.PerMille + 1));
    }

    /// <summary>Returns the value of one of the building's effects without bonuses.</summary>
    public int GetOnlyLevelProtoEffect(int effect) => ValueIn(LevelRow(p_level), effect);

    public int GetMaxGarrisonNum() => getEffectValue((int)BuildingEffectType.ZHUZHA_LIMIT);

    /// <summary>Whether the building gets a bonus from the free tiles around it. Always false, unless a script replaces this method.</summary>
    public bool GetHaveEfficiency() => false;
    public bool GetIsIgnoreEfficiency() => !GetHaveEfficiency();

    public int GetGainResId() => GetBuildingResTypeFormBuildingType(p_type);
    public int GetResOutputValue() => getEffectValue(GetEffectOutputFormResType(GetGainResId()));
    public int GetResLimitValue() => getEffectValue(GetEffectLimitTypeFormResType(GetGainResId()));
    public int GetStockValue(int restype) => p_stocks.Find(stock => stock.protoid == restype)?.count ?? 0;
    [ForScripts] public bool GetIsHaveStocks() => p_stocks.Exists(stock => stock.count > 0);

    /// <summary>
    /// How full the stock must be, in thousandths, before the building shows that its resources can be collected. Depends on the player's level.
    /// </summary>
    public int GetResShowPerecnt() =>
        level_proto.Instance.FindById(MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL))?.rescollect_percent ?? 0;

    public bool GetIsShowCollect() => GetIsHaveFunc() && p_stocks.Exists(IsWorthFetching);
    public bool GetIsOnlyCanCollect() => p_stocks.Exists(stock => IsWorthFetching(stock) && !ItemUtil.GetResIsFull(stock.protoid));

    public int GetCollectTotalTime() => CommonValue(BUILDING_RES_TOTALTIME_KEY) + p_collect_delay_seconds;
    public int GetLeftCollectFullTime() => Math.Max(0, GetCollectTotalTime() + p_collect_start_timestamp - ServerDataTimeManager.Instance.getCurrentTimeStamp());
    public bool GetIsFullCollect() => p_collect_start_timestamp == 0;

    /// <summary>Returns the value of an effect in the table row for a level. 0 if the row does not contain the effect.</summary>
    internal static int ValueIn(building_level_protoItem? row, int effect)
    {
        foreach (var pair in row?.effects ?? [])
        {
            if (pair?.list is [var type, var value, ..] && type == effect) return value;
        }
        return 0;
    }

    internal static int CommonValue(string key) => building_common_proto.Instance.Find(key)?.value ?? 0;

    bool IsWorthFetching(rw stock) =>
        stock.count > 0 && stock.count >= getEffectValue(GetEffectLimitTypeFormResType(stock.protoid)) * GetResShowPerecnt() / 1000;
}

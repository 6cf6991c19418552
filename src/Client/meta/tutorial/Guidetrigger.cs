using static Shared.GuideDefine.GuideTriggerType;

namespace Client;

/// <summary>Finds the lessons that a game event can start.</summary>
public sealed class Guidetrigger
{
    public guide_trigger_configItem? trigger(GuideTriggerType type, object?[] param) => guide_trigger_config.Instance.Find(Key(type, param));

    /// <summary>Returns the event's key in guide_trigger_config: the event's type, followed by the parameters that matter for this type.</summary>
    static string Key(GuideTriggerType type, object?[] param)
    {
        var count = type switch
        {
            LevelEvent or BuingingLevelUp or BattleNewWaveStart => 2,
            GuideTriggerType.OpenWnd => Math.Min(2, param.Length),
            BattleNewRoundStart => 3,
            GuideTriggerType.CloseWnd when param.Length == 2 => 2,
            _ => 1,
        };
        return string.Join('_', param.Take(count).Prepend((int)type).Select(static part => FormattableString.Invariant($"{part}")));
    }
}

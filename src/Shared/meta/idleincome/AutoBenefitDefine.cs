namespace Shared;

/// <summary>Constants for the Barge's crew, which earns income even while the player is away.</summary>
public static class AutoBenefitDefine
{
    /// <summary>The reason why the income of the Barge's crew has changed.</summary>
    public enum AUTO_BENEFIT_COLLECT_UPDATE_TYPE
    {
        /// <summary>A boat has brought goods. They are shown once they have been unloaded.</summary>
        REFRESH_TIME = 1,
        REFRESH_SELF = 2,
        /// <summary>The goods of a boat have arrived in the boathouse.</summary>
        REFRESH_MOVEEND = 3,
    }

    // The durations of the turn and of the landing, as fractions of the time that a boat takes to arrive.
    public const float AUTOBENEFIT_FLY_TURN_TIME_PERCENT = 0.15f, AUTOBENEFIT_FLY_TURN_LANDING_PERCENT = 0.05f;

    /// <summary>The number of crew slots on the screen, including locked ones.</summary>
    public const int AUTOBENEFIT_SHOW_MAX_VALUE = 4;

    // The IDs of rows in auto_benefit_common_proto. The comments in auto_benefit_common_proto.json explain these rows.
    public const string AUTOBENEFIT_COMMAN_DROP_KEY = "2", AUTOBENEFIT_COMMAN_FLYINTIME_KEY = "3", AUTOBENEFIT_COMMAN_FLYSTAYTIME_KEY = "4",
        AUTOBENEFIT_COMMAN_PHY_BASE_KEY = "6", AUTOBENEFIT_COMMAN_PROP_BASE_KEY = "7";

    public static int NumberOf(string key) =>
        auto_benefit_common_proto.Instance.Find(key)?.value ?? throw new InvalidDataException($"auto_benefit_common_proto has no row {key}");

    /// <summary>Returns a fraction of the time that a boat takes to arrive, rounded up to whole seconds.</summary>
    public static int PartOfArrivalTime(float fraction) => (int)MathF.Ceiling(NumberOf(AUTOBENEFIT_COMMAN_FLYINTIME_KEY) * fraction);
}

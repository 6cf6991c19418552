namespace Client;

/// <summary>The words of the crew's tables and messages.</summary>
public static class AutoBenefitDefine
{
    /// <summary>Why the income has changed.</summary>
    public enum AUTO_BENEFIT_COLLECT_UPDATE_TYPE
    {
        /// <summary>A boat has brought something: it counts once it has been unloaded.</summary>
        REFRESH_TIME = 1,
        REFRESH_SELF = 2,
        /// <summary>It has been unloaded.</summary>
        REFRESH_MOVEEND = 3,
    }

    // Parts of the time that a boat takes to come in.
    public const float AUTOBENEFIT_FLY_TURN_TIME_PERCENT = 0.15f, AUTOBENEFIT_FLY_TURN_LANDING_PERCENT = 0.05f;

    /// <summary>Places in view, whether they are open or not.</summary>
    public const int AUTOBENEFIT_SHOW_MAX_VALUE = 4;

    // Rows of auto_benefit_common_proto: the resource that stands for found things; seconds of coming in and of staying; stamina and found things of the daily extra.
    public const string AUTOBENEFIT_COMMAN_DROP_KEY = "2", AUTOBENEFIT_COMMAN_FLYINTIME_KEY = "3", AUTOBENEFIT_COMMAN_FLYSTAYTIME_KEY = "4",
        AUTOBENEFIT_COMMAN_PHY_BASE_KEY = "6", AUTOBENEFIT_COMMAN_PROP_BASE_KEY = "7";

    /// <summary>A number of the crew's settings.</summary>
    public static int NumberOf(string key) =>
        auto_benefit_common_proto.Instance.Find(key)?.value ?? throw new InvalidDataException($"auto_benefit_common_proto has no row {key}");

    /// <summary>A part of the time of coming in, in whole seconds.</summary>
    public static int PartOfComing(float part) => (int)MathF.Ceiling(NumberOf(AUTOBENEFIT_COMMAN_FLYINTIME_KEY) * part);
}

namespace Shared;

public static class CampInteractiveDefine
{
    public const string TRIGGER_ONEC_RANDOM_TIMES = "2", TRIGGER_INTERVAL_TIME = "3", TRIGGER_MAX_TIMES_ONEDAY = "5";

    public enum RefreshType { ACTIVE = 1, BEACTIVE = 2 }
}

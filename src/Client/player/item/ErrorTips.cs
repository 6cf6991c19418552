namespace Client;

/// <summary>Stands in for notices and panels that are still to come.</summary>
static class ErrorTips
{
    public static void showSystemError(this FlyWordManager notices, int id, bool needstopguide) => notices.showSystemTipsWithLanguageKey($"Error_{id}");

    /// <summary>Tells how much stamina the new levels have brought.</summary>
    public static void DirecOpenRoleUplevelTips(this TipsManager tips, int before, int now) { }
}

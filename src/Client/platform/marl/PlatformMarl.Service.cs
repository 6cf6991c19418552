/*
 * Opens the windows for customer service and terms of use, composes the mails to customer service,
 * and reports when a player completes the first steps.
 */
namespace Client;

// Customer service and terms of use.
public sealed partial class PlatformMarl
{
    const int FirstStepsEnd = 1;

    public override void levelup(int lastlevel, int newLevel)
    {
        // Reports only the step across level 1, even if levels are skipped: 1 to 2 and 1 to 4
        // count, but 2 to 3 does not.
        if (lastlevel <= FirstStepsEnd && newLevel > FirstStepsEnd) MarlSDK.track_event("af_tutorial_completion", "");
    }

    public override bool HasService => true;

    /// <summary>
    /// Lists each value of CustomerType, so a new value appears in the window by itself and needs a
    /// text whose key ends in its number.
    /// </summary>
    public override void showCS() => PopWindowManager.Instance.open(WndNameDefine.CUSTOMERSERVER_WND,
        [Enum.GetValues<CustomerType>().Select(type => new CustomerData(type, $"CUSTOMSERVER_TYPE_STR_{(int)type}")).ToList()]);

    public override void showFourm() => PopWindowManager.Instance.open(WndNameDefine.TERMINFO_WND, [Text("SETTING_SERVICE_STR"), Text("SERVERTERMINFO_INFO_STR")]);

    public override void showPrivacy() => PopWindowManager.Instance.open(WndNameDefine.TERMTABINFO_WND,
        ["SETTING_PROVISION_STR", new[] { "SETTING_SERVICE_STR", "SETTING_PRIVACY_STR" }, new[] { "SERVERTERMINFO_INFO_STR", "PERVATETERMINFO_INFO_STR" }]);

    /// <summary>Writes a mail to the customer service, which the SDK sends.</summary>
    public override void SubmitCustomerServer(int type, DateTime? time, string des)
    {
        var when = time is { } moment ? ServerDataTimeManager.Instance.formatTime("MM/dd HH:mm", TimeUtils.getUnixTimeInt(moment)) : "";
        // An unknown type gives an empty body, so the mail then holds only the details of the
        // device and player.
        var body = type switch
        {
            1 => Text("CUSTOM_INFO_STR_1", when),
            2 or 4 or 5 => Text($"CUSTOM_INFO_STR_{type}"),
            3 => Text("CUSTOM_INFO_STR_3", des, when),
            _ => "",
        };
        var device = Text("CUSTOM_PHONE_STR", VersionManagerV2.Instance.GetCurLocalVersion(), $"{SettingManager.Instance.getUserId()}", RoleName, $"{ServerId}",
            SystemInfo.DeviceName, "Android", Environment.OSVersion.VersionString);
        // The tip appears both if the SDK lacks the method and if it reports a failure.
        if (!MarlSDK.sendMail(Text($"CUSTOMSERVER_MALLTYPE_STR_{type}"), $"{body}\r\n{device}")) Tip(Text("FUNCTION_IS_NOT_OPEN"));
    }
}

namespace Client;

public enum NotifyType
{
    E_CureFinish = 1,
    E_EqiupCreateFinish = 2,
    E_ExpeditionFinish = 3,
    E_BuildingResFinish = 4,
    E_PhyFinish = 5,
    E_BuildingCreateFinish = 6,
    E_BuildFinish = 7,
    E_ThreeChickIn = 8,
    E_Recruit = 9,
    E_SallyFinish = 10,
    E_SevenCheckIn = 11,
    E_GainPhysical = 12,
    E_NEXT = 13,
}

public enum NotifyRepeatType { E_Once = 0, E_EveryDay = 1, E_EveryWeek = 2 }

/// <summary>Reminders that the phone shows while the game is in the background, and the device's registration for push messages.</summary>
public sealed class NotificationManager
{
    public const int ONCE_MIN_NOTIFY_TIME_SEC = 0;
    public const int TypeFirebase = 1;

    const float RequestTimeoutSeconds = 10;

    static NotificationManager? m_instance;

    public static NotificationManager Instance => m_instance ??= new NotificationManager();

    /// <summary>The service where devices register for push messages. Only used if the configuration does not name a different one.</summary>
    public static string DefaultUrl { get; set; } = AllowedServices.Push;

    /// <summary>Whether the device can show reminders while the game is in the background. A desktop cannot.</summary>
    public static bool CanShowReminders { get; set; } = OperatingSystem.IsAndroid() || OperatingSystem.IsIOS();

    public bool isEnable = true;

    /// <summary>Whether this device has registered for push messages.</summary>
    public bool isSendToken;

    public void ApplicationPauseHook(bool pause)
    {
        if (!isEnable || Global.gameState != GameState.GAMING) return;
        if (pause) setNotify();
        else clearAll();
    }

    public void InitRoleCompleteHook()
    {
        if (isEnable) setNotify();
    }

    public void ApplicationExitHook()
    {
        if (isEnable && Global.gameState == GameState.GAMING) setNotify();
    }

    /// <summary>Replaces all reminders with those of the timers that are running now.</summary>
    public void setNotify()
    {
        if (Global.settingMgr is null || Global.languageMgr is null) return;
        clearAll();
        foreach (var reminder in (Global.m_managerList ?? []).OfType<IReminder>().Where(IsAllowed).OrderBy(each => each.Kind).ToArray())
            reminder.updateNotifycation();
    }

    public void clearAll() => Call("reset_notify");

    public void AddNotification(NotifyType type, NotifyRepeatType repeatType, string message, int timeSec)
    {
        if (repeatType != NotifyRepeatType.E_Once || timeSec >= ONCE_MIN_NOTIFY_TIME_SEC) Call("add_notify", (int)type, message, timeSec, (int)repeatType);
    }

    /// <summary>Returns the text without preparing Arabic for display, because the phone does that itself.</summary>
    public string getLanStr(string keyName) => LanguageManager.Instance.getLanStrNoProcArabic(keyName);

    /// <summary>Registers this device for push messages. Does nothing before there is an account.</summary>
    [ForScripts] public void sendToken(string token, int type)
    {
        if (LoginData.Instance.getCurAccountData()?.account is not { } account) return;
        isSendToken = true;
        var time = $"{TimeUtils.GetTime()}";
        var service = Setting(AppConfig.CONFIG_OF_PUSH_SERVER_URL) is { Length: > 0 } url ? url : DefaultUrl;
        WebLoader.Instance.loadText($"{service}/regist/index?account={Uri.EscapeDataString(account)}&token={Uri.EscapeDataString(token)}&type={type}&time={time}"
            + $"&sign={make_sign([account, token, $"{type}", time])}&channel={Uri.EscapeDataString(Setting(AppConfig.CONFIG_OF_CHANNEL_NAME))}",
            null, _ => isSendToken = false, RequestTimeoutSeconds);
    }

    /// <summary>Empty unless a script replaces it.</summary>
    [ForScripts] public void trySendToken() { }

    public string make_sign(string[] prams) => HttpUtils.make_sign(prams);

    /// <summary>
    /// Whether the player's settings allow the reminders of a feature. Features that are not listed here either check the settings themselves or have
    /// no setting.
    /// </summary>
    static bool IsAllowed(IReminder reminder) => reminder.Kind switch
    {
        Reminders.Treatment => IsOn(SettingDefine.NotifKey.TREAT),
        Reminders.Robots => IsOn(SettingDefine.NotifKey.ROBOT),
        Reminders.Sallies => IsOn(SettingDefine.NotifKey.SALLY),
        _ => true,
    };

    static bool IsOn(SettingDefine.NotifKey key) => SettingManager.Instance.getNotifType(key) == 1;

    static void Call(string method, params object?[] arguments)
    {
        if (!JavaBridge.TryCall(method, out _, arguments)) LoggerHelper.Error($"this device does not support {method}");
    }
}

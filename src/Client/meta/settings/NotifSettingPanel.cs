/*
 * Gives each NotifKey value a row with two options, and stores the choices through SettingManager.
 * init binds the rows and loads them; picking an option changes only the row's SettingChoice, and
 * SaveSettingData or destroying the panel writes what has changed.
 */
using static Client.SettingDefine;

namespace Client;

[Template("Setting/SettingWnd", "shownode/Notifnode")]
public sealed partial class NotifSettingPanel : BaseWnd, ISettingPage
{
    readonly List<NotifBtnCell> m_list = [];

    protected override void init()
    {
        foreach (var kind in Enum.GetValues<NotifKey>())
        {
            // Rows are named by the key's number, so a new NotifKey needs a child node of that
            // name.
            var row = Node.Child($"{(int)kind}");
            var cell = row.GetOrAdd<NotifBtnCell>();
            cell.setData(kind);
            m_list.Add(cell);
            if (kind == NotifKey.API_PUSH) row.Active = GetIsNeedShowAPIPush();
        }
    }

    public static bool GetIsNeedShowAPIPush() => PlatformManager.Instance.CurPlatform.ChannelType is PlatformChannelType.Brindle or PlatformChannelType.Test;

    public void SaveSettingData() => m_list.ForEach(static cell => cell.SaveSettingData());

    protected override void onDestroyed()
    {
        SaveSettingData();
        // Resumes the game, which may have been paused while the settings were open.
        Global.schedulerMgr?.resumeGame();
    }
}

[Template("Setting/SettingWnd", "shownode/Notifnode/1")]
public sealed partial class NotifBtnCell : WoxComponent
{
    [Node("strLb")] UILabel m_titleLb;

    SettingChoice? choice;

    public NotifKey Key { get; private set; }

    public void setData(NotifKey kind)
    {
        Key = kind;
        m_titleLb.Text = Text(SettingManager.getNotifKeyString(kind));
        // Created only once, because a SettingChoice registers its own save at quit. Both
        // functions read Key when called, so they follow a later setData.
        choice ??= new SettingChoice(Node, () => SettingManager.Instance.getNotifType(Key), value => SettingManager.Instance.setNotifType(Key, value),
            ("high", 1, "SETTING_NOTIF_STR"), ("middle", 2, "SETTING_NOTIFCLOSE_STR"));
        choice.Load();
    }

    public void SaveSettingData() => choice?.Save();
}

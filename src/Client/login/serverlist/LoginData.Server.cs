/*
 * Gives scripts the stored server name, or else the newest server's name.
 */
namespace Client;

public sealed partial class LoginData
{
    [ForScripts] public string getTempServerName() =>
        Preferences.Has(serverNameKey) ? Preferences.GetString(serverNameKey) : ServerListManager.Instance.getZoneVoByName(null)?.serverName ?? "";
}

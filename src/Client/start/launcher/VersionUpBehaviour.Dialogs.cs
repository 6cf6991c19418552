namespace Client;

public sealed partial class VersionUpBehaviour
{
    const float StoreWait = 0.1f;

    [ForScripts] public void showAlertDialog(string title, string message, string strOk, string strCancel, Action? okFunc, Action? cancelFunc) =>
        Launcher.showAlert(message, strOk, strCancel, okFunc, cancelFunc);

    public void showAlertDialogSingleBtn(string title, string message, string strOk, string strCancel, Action? okFunc, Action? cancelFunc) =>
        Launcher.showAlertOneBtn(message, strOk, strCancel, okFunc, cancelFunc);

    /// <summary>Does nothing. Scripts can replace this method.</summary>
    [ForScripts] public void showNotWifiDownloadDialog() { }

    void AskForNewApp() => Tell(AppConfig.VERSION_MSG_UPDATE_GAME_DIALOG_MESSAGE, AppConfig.VERSION_MSG_UPDATE_GAME_DIALOG_BUTTON_OK, () =>
    {
        DelayCall(StoreWait, Manager.downloadNewPacket);
        // Also repeats the version check, so that the question returns as long as the program is too old.
        DelayCall(RestartWait, Manager.retryGetRemoteVersion);
    });

    void AskForRestart() => Tell(AppConfig.CONFIG_OF_EXIT_GAME_RESTART_GAME_DIALOG_MESSAGE, AppConfig.VERSION_MSG_RESTART_GAME, App.Restart);

    void ShowFailure() => Tell(Manager.Error switch
    {
        VersionError.NETWORK_ERROR => AppConfig.VERSION_MSG_VERSION_LOADING_RETRY,
        VersionError.SDCARD_FULL => AppConfig.VERSION_MSG_VERSION_FILE_NO_SAVE,
        _ => AppConfig.VERSION_MSG_VERSION_FILE_FAIL,
    }, AppConfig.VERSION_MSG_UPDATE_GAME_DIALOG_BUTTON_OK, ReUpdate);

    /// <summary>Shows a message with one button. Closing the message has the same effect as the button.</summary>
    void Tell(string message, string button, Action action) =>
        showAlertDialogSingleBtn("", Message(message), Message(button), "", action, action);
}

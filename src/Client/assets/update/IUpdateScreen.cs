namespace Client;

/// <summary>The steps of an update that are reported to analytics.</summary>
public enum UpdateStep
{
    ReleaseInternalRes,
    DownloadStart,
    DownloadEnd,
}

/// <summary>Shows the progress of an update or a large download, and asks the player questions. Implemented by the launcher's screen.</summary>
public interface IUpdateScreen
{
    /// <summary>Whether the player must agree before anything is downloaded. Some publishers' editions of the game require this.</summary>
    bool ShouldConfirmDownload { get; }

    void Report(UpdateStep step);

    void setLoadText(string text);
    void setLoadPercent(float percent);
    float getLoadPercent();

    void showAlert(string info, string okBtnTxt, string cancelBtnTxt, Action? okFunc, Action? cancelFunc);
    void showAlertOneBtn(string info, string okBtnTxt, string cancelBtnTxt, Action? okFunc, Action? cancelFunc);
    bool isAlertShow();
}

public static partial class GameInterface
{
    public static IUpdateScreen? updateScreen;
}

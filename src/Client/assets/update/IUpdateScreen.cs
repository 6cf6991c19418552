namespace Client;

/// <summary>What analytics want to know of an update.</summary>
public enum UpdateStep
{
    ReleaseInternalRes,
    DownloadStart,
    DownloadEnd,
}

/// <summary>Where an update or a large download shows how far it is and asks the player: the launcher's screen.</summary>
public interface IUpdateScreen
{
    /// <summary>Some editions ask before they download anything.</summary>
    bool AsksBeforeDownload { get; }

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

namespace Client;

// The differences between editions during an update.
public sealed partial class GameLauncher : IUpdateScreen
{
    const string StartToken = "resbeg", EndToken = "resend";

    bool IUpdateScreen.AsksBeforeDownload => platformName == BrindleSDK.EditionName;

    void IUpdateScreen.Report(UpdateStep step)
    {
        switch (step)
        {
            case UpdateStep.ReleaseInternalRes: LuviaSDKLog.LogOnce("releaseInternalRes"); break;
            case UpdateStep.DownloadStart: BrindleSDK.adjust_track_event(StartToken); break;
            case UpdateStep.DownloadEnd:
                BrindleSDK.adjust_track_event(EndToken);
                BrindleSDK.tapjoy_track_event("resources");
                break;
        }
    }
}

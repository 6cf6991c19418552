namespace Client;

// What the editions do while the game updates itself.
public sealed partial class GameLauncher : IUpdateScreen
{
    const string StartEvent = "res_update_start", EndEvent = "res_update_end";

    bool IUpdateScreen.AsksBeforeDownload => platformName == BrindleSDK.EditionName;

    void IUpdateScreen.Report(UpdateStep step)
    {
        switch (step)
        {
            case UpdateStep.ReleaseInternalRes: LuviaSDKLog.LogOnce(nameof(UpdateStep.ReleaseInternalRes)); break;
            case UpdateStep.DownloadStart: BrindleSDK.adjust_track_event(StartEvent); break;
            case UpdateStep.DownloadEnd:
                BrindleSDK.adjust_track_event(EndEvent);
                BrindleSDK.tapjoy_track_event(EndEvent);
                break;
        }
    }
}

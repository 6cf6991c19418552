namespace Client;

/// <summary>The steps from the splash screen to the running game.</summary>
public enum LauncherState
{
    WaitInit = -2,
    PlayMovie = -1,
    EIdle = 0,
    ECfgFileParser = 1,
    EWaitCfgParser = 2,
    EWaitReviewCheck = 3,
    EWaitBundleDownloadCheck = 4,
    ESdkInit = 5,
    EWaitSdk = 6,
    ECheckVersion = 7,
    EVersionUpdate = 8,
    ELoadAssembly = 9,
    EWaitLoadAssembly = 10,
    EGameStart = 11,
    EGameRestart = 12,
    ELauncherErr = 13,
    EGameRunning = 14,
    /// <summary>The game checks for new content after a restart.</summary>
    EGameVersionUpdateInternal = 15,
}

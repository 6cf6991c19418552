using System.Net;

namespace Client;

/// <summary>What the servers answer when they cannot store anything.</summary>
[NotForScripts]
static class FullDisk
{
    /// <summary>What the player reads: where there is no room, or nobody may write. None when the answer says something else.</summary>
    public static string? TextIn(WebCall answer) => (HttpStatusCode)answer.Status switch
    {
        HttpStatusCode.InsufficientStorage => ProgramTexts.Of(AppConfig.VERSION_MSG_DISK_FULL, answer.Text),
        HttpStatusCode.Locked => ProgramTexts.Of(AppConfig.VERSION_MSG_NO_ACCESS, answer.Text),
        _ => null,
    };
}

using System.Net;

namespace Client;

/// <summary>What the servers answer when they cannot store anything.</summary>
[NotForScripts]
static class FullDisk
{
    /// <summary>What the player reads: where there is no room. None when the answer says something else.</summary>
    public static string? TextIn(WebCall answer) =>
        answer.Status == (int)HttpStatusCode.InsufficientStorage ? ProgramTexts.Of(AppConfig.VERSION_MSG_DISK_FULL, answer.Text) : null;
}

using System.Net;

namespace Client;

/// <summary>The servers' answers when they cannot store anything.</summary>
[NotForScripts]
static class FullDisk
{
    /// <summary>Returns the text for the player if the disk is full or cannot be written to. Null for all other answers.</summary>
    public static string? TextIn(WebCall answer) => (HttpStatusCode)answer.Status switch
    {
        HttpStatusCode.InsufficientStorage => ProgramTexts.Of(AppConfig.VERSION_MSG_DISK_FULL, answer.Text),
        HttpStatusCode.Locked => ProgramTexts.Of(AppConfig.VERSION_MSG_NO_ACCESS, answer.Text),
        _ => null,
    };
}

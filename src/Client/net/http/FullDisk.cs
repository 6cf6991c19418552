using System.Net;

namespace Client;

/// <summary>Recognizes responses in which a server reports that it cannot store anything.</summary>
[NotForScripts]
static class FullDisk
{
    /// <summary>
    /// Returns a message for the player if the server's disk is full or cannot be written to. Returns null for all other responses.
    /// </summary>
    public static string? ErrorTextOf(WebCall answer) => (HttpStatusCode)answer.Status switch
    {
        HttpStatusCode.InsufficientStorage or HttpStatusCode.Locked when !IsOnThisComputer(answer.Text) =>
            ProgramTexts.Of(AppConfig.VERSION_MSG_HOST_CANNOT_SAVE, answer.Text),
        HttpStatusCode.InsufficientStorage => ProgramTexts.Of(AppConfig.VERSION_MSG_DISK_FULL, answer.Text),
        HttpStatusCode.Locked => ProgramTexts.Of(AppConfig.VERSION_MSG_NO_ACCESS, answer.Text),
        _ => null,
    };

    /// <summary>
    /// Whether the servers' folder is on this computer. The servers write the configuration file to this folder, and friends of the host have a copy
    /// in another one.
    /// </summary>
    static bool IsOnThisComputer(string serverFolder) => Path.GetDirectoryName(FileUtils.getConfigPath()) == serverFolder;
}

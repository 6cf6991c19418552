/*
 * Answers the server's request for a client log. The requested path goes from the message handler
 * to pushLogToServer, which resolves it, logs a warning and stops if it is not an existing file
 * under the log folder, and otherwise posts the file. Pack builds the zip in memory, so the whole
 * archive is held there until it is sent.
 */
using System.IO.Compression;

namespace Client;

public sealed partial class WorldManager
{
    const double UploadTimeoutSeconds = 60;

    public void recv_client_log_fetch_s2c(client_log_fetch_s2c msg) => pushLogToServer(msg.data);

    /// <summary>
    /// Uploads a log file. The path is relative to the data folder. Refuses files outside the log folder, so that a server cannot read the player's
    /// other files.
    /// </summary>
    [NotForScripts]
    public void pushLogToServer(string tag)
    {
        var address = Setting(AppConfig.CONFIG_OF_LOG_FILE_UPLOAD_URL) is { Length: > 0 } named ? named : AllowedServices.Log;
        var file = Path.GetFullPath(Path.Join(App.DataFolder, tag));
        // The separator at the end limits the prefix match to the folder's contents: "log/a.txt"
        // passes, but "log2/a.txt" does not. Dots are already resolved, so "log/../a.txt" fails
        // too.
        var logs = Path.GetFullPath(Path.Join(App.DataFolder, "log")) + Path.DirectorySeparatorChar;
        if (!file.StartsWith(logs, StringComparison.Ordinal) || !Disk.Exists(file))
        {
            LoggerHelper.Warning($"The server requested \"{tag}\", which is not an existing log file");
            return;
        }
        LoggerHelper.Flush();
        var role = MainCharManager.Instance.getAttrValue(AttrKeyDefine.ATTR_ID)?.ToString() ?? "";
        var time = $"{TimeUtils.GetTime()}";
        WebCall.PostForm(address, ("roleid", role), ("filename", tag), ("time", time), ("sign", HttpUtils.make_sign([role, time])))
            .AddFile("data", "log.zip", Pack(file)).SetTimeout(UploadTimeoutSeconds).Send();
    }

    static byte[] Pack(string file)
    {
        using var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
        using (var entry = archive.CreateEntry("log.txt").Open())
        using (var log = Disk.Read(file))
            log.CopyTo(entry);
        // The archive must be disposed before this line, because ZipArchive writes its central
        // directory only then.
        return packed.ToArray();
    }
}

using System.Text.RegularExpressions;

namespace StandIn;

/// <summary>Receives reports from clients: their devices, and log files after errors.</summary>
public sealed partial class Reports(Game game) : IFeature
{
    /// <summary>Older files are deleted, since they are not worth the disk space.</summary>
    const int MaxLogFiles = 20;

    public void Register(Routes on)
    {
        on.Web("/device", _ => "ok");
        on.Web("/log", SaveLog);
    }

    object? SaveLog(WebRequest ask)
    {
        if (!ask.IsOwn("roleid", "time") || ask.File("data") is not { } log || !RoleId().IsMatch(ask["roleid"])) return null;
        var folder = Path.Combine(game.Folder, "logs");
        Engine.SafeFile.Write(Path.Combine(folder, $"{ask["roleid"]}-{game.Now}.zip"), file => file.Write(log));
        foreach (var old in new DirectoryInfo(folder).GetFiles().OrderByDescending(static file => file.LastWriteTimeUtc).Skip(MaxLogFiles)) old.Delete();
        return "ok";
    }

    /// <summary>Only accepts digits, since the role's ID becomes part of a file name.</summary>
    [GeneratedRegex(@"\A\d{0,19}\z")]
    private static partial Regex RoleId();
}

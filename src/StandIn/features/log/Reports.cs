using System.Text.RegularExpressions;

namespace StandIn;

/// <summary>Takes what clients report of themselves: their devices, and log files when something went wrong.</summary>
public sealed partial class Reports(Game game) : IFeature
{
    public void Register(Routes on)
    {
        on.Web("/device", _ => "ok");
        on.Web("/log", Keep);
    }

    object? Keep(WebRequest ask)
    {
        if (ask.File("data") is not { } log || !RoleId().IsMatch(ask["roleid"])) return null;
        var folder = Directory.CreateDirectory(Path.Combine(game.Folder, "logs")).FullName;
        File.WriteAllBytes(Path.Combine(folder, $"{ask["roleid"]}-{game.Now}.zip"), log);
        return "ok";
    }

    /// <summary>It becomes part of a file's name.</summary>
    [GeneratedRegex(@"\A\d{0,19}\z")]
    private static partial Regex RoleId();
}
